import { expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import type { Feature } from '@/host/Host';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrItems } from '@/systems/mgrItems';
import { amountOf, DAY, HOUR, startManagers } from './startManagers';

test('keeps up while no frame is drawn, and ignores a device date that is set back', () => {
  const { world } = startManagers();
  const start = mgrGameTimer.getRealWorldTime();
  world.clock.skip(HOUR * 1000);
  world.clock.setDate(world.clock.now() - DAY * 1000);
  expect(mgrGameTimer.getRealWorldTime() - start).toBeCloseTo(HOUR, 2);
});

test('lets the host undo a device date that is set forward, and keeps the offset', () => {
  const serverTime = new Date(2030, 0, 1).getTime();
  const { world } = startManagers({ host: { commands: { '/c/checkTimeChange': () => ({ code: 1, serverTime }) } } });
  mgrGameTimer.addServerTime(HOUR);
  world.clock.setDate(serverTime + 9 * DAY * 1000);
  world.advance(0.9);
  expect(Math.floor(mgrGameTimer.getRealWorldTime())).toBe(serverTime / 1000 + HOUR);
});

const TICKET = ITEM_ID.PVP_CHALLENGE_ITEM;
const silent: Feature = { commands: { '/c/checkTimeChange': () => undefined } };

/** A player without tickets, at a host that tells the time only when the test has it answer. */
function startWithSlowHost() {
  const game = startManagers({ host: silent });
  const { clock } = game.world;
  const start = clock.now() - clock.elapsed();
  const answer = (serverTime: unknown = start + clock.elapsed()) => {
    game.host.tell('/c/checkTimeChangeResult', { serverTime });
    game.world.advance(0.6);
  };
  answer();
  mgrItems.addItemAmount(TICKET, -amountOf(TICKET));
  const leapADay = () => clock.setDate(clock.now() + DAY * 1000);
  const daysGone = () => Math.round((mgrGameTimer.getRealWorldTime() - start / 1000) / DAY);
  return { ...game, answer, leapADay, daysGone, tomorrow: start + DAY * 1000 };
}

test.each(['while the game runs', 'before a launch'])('a date that is set forward %s refills nothing', moment => {
  const game = startWithSlowHost();
  game.leapADay();
  if (moment === 'before a launch') game.restart();
  game.world.advance(3);
  game.answer();
  expect([amountOf(TICKET), game.daysGone()]).toEqual([0, 0]);
});

test('a phone that slept catches up with the answer, and asks until it has one', () => {
  const game = startWithSlowHost();
  const questions = () => game.sent('/c/checkTimeChange').length;
  const before = questions();
  game.leapADay();
  game.world.advance(15);
  for (const junk of [null, 0, '', {}, 1e300]) game.answer(junk);
  expect([game.daysGone(), questions() - before]).toEqual([0, 2]);

  game.answer(game.tomorrow);
  game.world.advance(30);
  expect([game.daysGone(), amountOf(TICKET), questions() - before]).toEqual([1, 5, 2]);
});

test('an answer from before the sleep is not the last word', () => {
  const game = startWithSlowHost();
  const before = game.sent('/c/checkTimeChange').length;
  game.leapADay();
  game.answer();
  expect(game.sent('/c/checkTimeChange')).toHaveLength(before + 1);
});

test.each<[string, Feature]>([
  ['has only the device to ask', {}],
  ['never tells the time', silent],
])('a phone that slept catches up where the host %s', (_, host) => {
  const { world } = startManagers({ host });
  world.advance(11);
  mgrItems.addItemAmount(TICKET, -amountOf(TICKET));
  world.clock.setDate(world.clock.now() + DAY * 1000);
  world.advance(1.1);
  expect(amountOf(TICKET)).toBe(5);
});
