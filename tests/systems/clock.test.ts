/*
 * Checks which time the game believes when the device date, the time that really passed and the
 * host's answer disagree. The tests leap the date, restart or let the phone sleep, and then look
 * at what a new day would bring back, such as tickets, energy and the free box. A slow host is
 * scripted to stay silent until the test has it answer, so the state before and after an answer
 * can be seen apart.
 */
import { expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { Feature } from '@/host/Host';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrShop } from '@/systems/mgrShop';
import { mgrStartReward } from '@/systems/mgrStartReward';
import { amountOf, DAY, HOUR, present, startManagers } from './startManagers';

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
  // Less than a second passes, so after rounding down the time is exactly the host's plus the hour
  // of offset.
  world.advance(0.9);
  expect(Math.floor(mgrGameTimer.getRealWorldTime())).toBe(serverTime / 1000 + HOUR);
});

const TICKET = ITEM_ID.PVP_CHALLENGE_ITEM;
const silent: Feature = {
  commands: { '/c/checkTimeChange': () => undefined },
  switches: { b_show_start_reward: 'true' },
};
const adGood = () => present(Object.values(db.get_shop_db()).find(row => row.buyGap > 0 && row.buyLimitCount > 1)).id;

/** A player without tickets, at a host that tells the time only when the test has it answer. */
function startWithSlowHost() {
  const game = startManagers({ host: silent });
  const { clock } = game.world;
  const start = clock.now() - clock.elapsed();
  // The default is worked out anew at each call: the true time, made of the start and what has
  // elapsed, and not the date that a leap has set.
  const answer = (serverTime: unknown = start + clock.elapsed()) => {
    game.host.tell('/c/checkTimeChangeResult', { serverTime });
    game.world.advance(0.6);
  };
  answer();
  mgrItems.addItemAmount(TICKET, -amountOf(TICKET));
  const leapADay = (direction = 1) => clock.setDate(clock.now() + direction * DAY * 1000);
  const daysGone = () => Math.round((mgrGameTimer.getRealWorldTime() - start / 1000) / DAY);
  return { ...game, answer, leapADay, daysGone, tomorrow: start + DAY * 1000 };
}

/** Uses up something of all that a new day brings back. Answers a look at what is used. */
function spendTheDay({ host, world }: ReturnType<typeof startManagers>) {
  mgrGameStage.addEnergyUse(600);
  mgrShop.buyShop(adGood());
  mgrGemstone.openBoxFree();
  host.tell('/c/launchRewardResult');
  world.advance(1);
  // Reads the managers anew at each look, so one function serves before and after a restart or an
  // answer.
  return () => ({
    tickets: amountOf(TICKET),
    energy: mgrGameStage.getTodayUsedEnergy(),
    bought: mgrShop.getShopData(adGood()).buyCount,
    freeBox: mgrGemstone.canOpenBoxFree(),
    launchDays: [1, 2, 3].filter(day => mgrStartReward.isCanReceiveReward(day)).length,
  });
}

const SPENT_DAY = { tickets: 0, energy: 600, bought: 1, freeBox: false, launchDays: 1 };
const NEW_DAY = { tickets: 5, energy: 0, bought: 0, freeBox: true, launchDays: 2 };

test.each([
  ['forward', 'while the game runs'],
  ['forward', 'before a launch'],
  ['forward', 'just after a launch'],
  ['back', 'before a launch'],
])('a date that is set %s %s begins no new day', (direction, moment) => {
  const game = startWithSlowHost();
  const look = spendTheDay(game);
  // Restarting before or after the leap decides whether the game meets the false date while it
  // runs or at its launch.
  if (moment === 'just after a launch') game.restart();
  game.leapADay(direction === 'back' ? -1 : 1);
  if (moment === 'before a launch') game.restart();
  game.host.tell('/c/launchRewardResult');
  game.world.advance(3);
  // The leap must not be believed while the host is still silent, and the true time then confirms
  // that no day has gone.
  expect(look()).toEqual(SPENT_DAY);
  game.answer();
  expect([look(), game.daysGone()]).toEqual([SPENT_DAY, 0]);
});

test.each(['answers', 'stays silent'])('a launch on the next day gets all of it, where the host %s', host => {
  const game = startWithSlowHost();
  const look = spendTheDay(game);
  game.leapADay();
  game.restart();
  game.host.tell('/c/launchRewardResult');
  game.world.advance(3);
  if (host === 'answers') game.answer(game.tomorrow);
  // A silent host gets eight seconds, after which the game has to go by the device date.
  game.world.advance(host === 'answers' ? 1 : 8);
  expect(look()).toEqual(NEW_DAY);
});

test('what began on a date that was a year ahead is over once the date is right', () => {
  const game = startManagers();
  const { clock } = game.world;
  const today = clock.now();
  clock.setDate(today + 365 * DAY * 1000);
  game.restart();
  mgrGemstone.openBoxFree();
  mgrSecretRealm.tryTriggerSecretRealm(30, Number(Object.keys(db.get_instance_template_db())[0]));
  game.restart();
  expect([mgrGemstone.canOpenBoxFree(), mgrSecretRealm.getSecretRealm()?.stageId]).toEqual([false, 30]);

  // The box was opened and the realm begun on a date that is now a year ahead. Waiting for that
  // date to pass would keep the box shut for a year.
  clock.setDate(today);
  game.restart();
  expect([mgrGemstone.canOpenBoxFree(), mgrSecretRealm.getSecretRealm()]).toEqual([true, null]);
});

test('a phone that slept catches up with the answer, and asks until it has one', () => {
  const game = startWithSlowHost();
  const questions = () => game.sent('/c/checkTimeChange').length;
  const before = questions();
  game.leapADay();
  game.world.advance(15);
  // None of these may pass for a time in milliseconds; tomorrow divided by 1000 is the right
  // moment, but in seconds. Undefined is not among them, as it would call up the default of
  // answer.
  for (const junk of [null, 0, '', {}, 1e300, game.tomorrow / 1000, '2027-01-15 12:00:00']) game.answer(junk);
  expect([game.daysGone(), questions() - before]).toEqual([0, 2]);

  game.answer(game.tomorrow);
  game.world.advance(30);
  expect([game.daysGone(), amountOf(TICKET), questions() - before]).toEqual([1, 5, 2]);
});

test('an answer from before the sleep is not the last word', () => {
  const game = startWithSlowHost();
  const before = game.sent('/c/checkTimeChange').length;
  game.leapADay();
  // This answer may belong to a question from before the leap, so the game has to ask once more.
  game.answer();
  expect(game.sent('/c/checkTimeChange')).toHaveLength(before + 1);
});

test.each<[string, Feature]>([
  ['has only the device to ask', {}],
  ['never tells the time', silent],
  ['tells it in seconds', { commands: { '/c/checkTimeChange': () => ({ code: 1, serverTime: 1.8e9 }) } }],
])('a phone that slept catches up where the host %s', (_, host) => {
  const { world } = startManagers({ host });
  // Gives the game time to stop waiting for the host, so that the leap of the date is taken over
  // within about a second.
  world.advance(11);
  mgrItems.addItemAmount(TICKET, -amountOf(TICKET));
  world.clock.setDate(world.clock.now() + DAY * 1000);
  world.advance(1.1);
  expect(amountOf(TICKET)).toBe(5);
});
