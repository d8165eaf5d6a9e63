/*
 * Lets two players meet on one local service, and compares what their pages show with what the
 * database holds. The service runs in the test's own process, so the tests can move its clock
 * through `now` and hold back its answers through the two delays. The helpers drive a page by
 * waiting for a path, asking where it is drawn and tapping there. Both phones and the database
 * live through the whole suite, so scores, coins and page scripts carry over from test to test.
 */
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { Hono } from 'hono';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { ARENA, PVP_RANK_ID, RANK_LIST_LENGTH } from '@/contract/rankings';
import { type Database, openDatabase } from '../../server/database';
import { Board } from '../../server/ranks/Board';
import type { GamePage } from '../../tools/browser/GamePage';
import { Site } from '../../tools/browser/Site';
import { deleteDatabases } from '../../tools/headless/deleteDatabases';
import { localService } from '../../tools/headless/localService';
import type * as servicePage from './pages/service';

type Phone = GamePage<typeof servicePage>;

const DAY_MS = 86_400_000;
/**
 * A spot in the corner of the window, beside the settlement panel. A tap on it closes that panel.
 */
const SHADE = { x: 4, y: 4 };

const folder = mkdtempSync(join(tmpdir(), 'vesqora-phones-'));
/**
 * Noon, so the duels before the change of day stay well away from midnight.
 */
let now = new Date(2027, 0, 15, 12).getTime();
/**
 * Both delays are in milliseconds and are read at each request, so a test can change them while
 * the service runs.
 */
let sessionDelay = 0;
let saveDelay = 0;
let database: Database;
let site: Site<typeof servicePage>;
let strong: Phone;
let weak: Phone;

/**
 * Made anew for each question, because the board is given the time as a plain number and would not
 * follow `now`.
 */
const ladder = () => new Board(database, PVP_RANK_ID, now);
const uidOf = async (phone: Phone) => (await phone.call('player')).uid;
const coinsOf = async (phone: Phone) => (await phone.call('player')).arenaCoins;
/**
 * NaN for a player who is not on the ladder, which equals no expected score.
 */
const scoreOf = async (phone: Phone) => Number((await ladder().entryOf(await uidOf(phone)))?.score);

async function newPlayer(attack: number): Promise<Phone> {
  const phone = await site.visit({ size: [360, 640] });
  await phone.call('finishLoading');
  await phone.call('grow', attack);
  return phone;
}

async function restart(phone: Phone): Promise<void> {
  await phone.reload();
  await phone.call('finishLoading');
}

/**
 * A position is asked for only once the object is shown, since a panel that is still opening may
 * yet move it.
 */
async function press(phone: Phone, path: string): Promise<void> {
  await phone.call('waitFor', path);
  await phone.tap(await phone.call('spotOf', path));
}

async function enterArena(phone: Phone): Promise<void> {
  await phone.call('openMain', 'CAMP');
  await press(phone, 'CustomMainCampPage/CC_buttonRank');
  await phone.call('waitFor', 'PanelPvp/CC_listRank');
}

/** Opens the opponent list and draws anew until it holds that player. Answers the path of his row. */
async function findOpponent(phone: Phone, uid: string): Promise<string> {
  await press(phone, 'PanelPvp/CC_buttonChallenge');
  // Draws are random, so the number of tries is bounded. Five game seconds pass before each new
  // draw.
  for (let draw = 0; draw < 20; draw++) {
    await phone.call('waitFor', 'CC_listOpponents/0');
    const row = (await phone.call('opponents')).indexOf(uid);
    // The index doubles as the row's name: a player found at index 2 is at `CC_listOpponents/2`.
    if (row >= 0) return `CC_listOpponents/${row}`;
    await phone.call('wait', 5);
    await press(phone, 'CC_buttonRefresh');
  }
  throw new Error(`${uid} was never offered.`);
}

/**
 * Starts on the opponent list and ends on the ladder, so a caller can read the new score or start
 * another duel right away.
 */
async function duel(phone: Phone, row: string): Promise<void> {
  await press(phone, `${row}/CC_buttonChallenge`);
  await phone.call('waitFor', 'PanelPvpSettlement/CC_labelMyScore');
  await phone.tap(SHADE);
  await phone.call('waitFor', 'PanelPvp/CC_listRank');
}

beforeAll(async () => {
  database = await openDatabase(`file:${join(folder, 'service.db')}`);
  const service = new Hono()
    .use('/session', async (_context, next) => {
      // The delay comes after the handler: the session already exists, and just the answer is
      // late.
      await next();
      await setTimeout(sessionDelay);
    })
    .use('/c/:direction{[gs]etUserCloudStorage}', async (_context, next) => {
      await setTimeout(saveDelay);
      await next();
    })
    .route('/', await localService(() => now, database));
  // The clock went in as a function, so the service sees each change of `now`.
  site = await Site.open({ script: 'tests/browser/pages/service.ts', service });
  // 50,000 points of attack against none on top settle beforehand who wins the duel between the
  // two.
  strong = await newPlayer(50_000);
  weak = await newPlayer(0);
});

afterAll(async () => {
  // The pages go before the database they ask, and the folder goes last, when its file is closed.
  await site?.close();
  database?.close();
  deleteDatabases(folder);
});

// One story: each test goes on from where the one before it ended.
describe('two phones on one service', () => {
  test('each gets on the ladder by a duel with a guard', async () => {
    for (const phone of [strong, weak]) {
      await enterArena(phone);
      await duel(phone, await findOpponent(phone, 'guard_45'));
      // The score comes from the database, and the phone has to show the same number.
      await phone.call('waitForText', `${await scoreOf(phone)}`);
    }
    // The two players come on top of the entries the ladder already had.
    expect(await ladder().size()).toBe(RANK_LIST_LENGTH + 2);
  });

  test("each finds the other, and sees the other's hero on his card", async () => {
    for (const [phone, other] of [
      [weak, strong],
      [strong, weak],
    ]) {
      const { uid, snapshot } = await other.call('player');
      await enterArena(phone);
      await press(phone, `${await findOpponent(phone, uid)}/CC_buttonPreview`);
      await phone.call('waitFor', 'PanelRoleInfo/CC_labelUuid');
      // Order and further texts on the card don't matter; these three must be among them.
      expect(await phone.call('texts', 'PanelRoleInfo')).toEqual(
        expect.arrayContaining([`角色UID:${uid}`, `${snapshot.level}`, '30级']),
      );
    }
  });

  test("a duel against the other's snapshot moves both scores", async () => {
    const before = [await scoreOf(strong), await scoreOf(weak)];
    // Just the strong player attacks, yet the weak one loses points too, without taking part.
    const after = [before[0] + ARENA.winScore, before[1] - ARENA.loseScore];
    await enterArena(strong);
    await duel(strong, await findOpponent(strong, await uidOf(weak)));
    // The settlement and the opponent list must both be gone.
    expect(await strong.call('panels')).toEqual(['PanelMain', 'PanelPvp']);
    // Opened after the duel, so the weak phone shows its score as it is now.
    await enterArena(weak);

    expect([await scoreOf(strong), await scoreOf(weak)]).toEqual(after);
    const shown = await Promise.all([strong, weak].map(phone => phone.call('texts', 'CC_labelMyScore')));
    expect(shown.flat().map(Number)).toEqual(after);
  });

  test('after midnight the ladder is new, and the last day pays once', async () => {
    // It takes all of a day's tickets to pass the guards.
    await ladder().moveScore(await uidOf(strong), 300, ARENA.lowestScore);
    // Read before the clock moves, as entering the arena on the new day pays the reward.
    const before = [await coinsOf(strong), await coinsOf(weak)];
    now += DAY_MS;

    await enterArena(strong);
    await enterArena(weak);
    expect(await strong.call('texts', 'CC_labelMyRank')).toEqual(['我的排名: 未上榜']);
    expect([await coinsOf(strong), await coinsOf(weak)]).toEqual([before[0] + 300, before[1] + 30]);
    // A reload makes the phone forget what it has collected in memory, so a second payment would
    // show here.
    await restart(strong);
    await enterArena(strong);
    expect(await coinsOf(strong)).toBe(before[0] + 300);
  });

  test('the cloud copy brings the hero back to a wiped phone', async () => {
    // Holds the id, the arena coins and the ranking snapshot, which all have to come back.
    const uploaded = await strong.call('player');
    await strong.call('openMain', 'ROLE');
    await press(strong, 'CC_buttonManualUpload');
    // A slow line takes its time for the save of months.
    saveDelay = 7000;
    // The seven seconds are real ones. The page's clock rests while the request is under way, so
    // they don't count towards the limit of `waitForText`.
    await press(strong, 'PanelPrompt/cc_button2');
    await strong.call('waitForText', '上传云存档成功，云存档将为您保存30天。');

    // Runs at every later load of this page, so the phone is wiped again in the last test too. The
    // equal id shows that the player is recognised without local storage.
    await strong.page.addInitScript('localStorage.clear()');
    await restart(strong);
    expect(await strong.call('player')).toEqual(uploaded);
    saveDelay = 0;
  });

  test('two tabs that open together on a first visit are one player', async () => {
    // Gives the second tab time to ask before the first has had its answer.
    sessionDelay = 1500;
    // A fresh context has no cookies of the two phones, and its two tabs share whatever they are
    // given.
    const context = await site.browser.newContext();
    const uidIn = async () => {
      const page = await context.newPage();
      // The listener is set up along with the navigation, since the answer may come before `goto`
      // returns.
      const [session] = await Promise.all([page.waitForResponse(/api\/session/), page.goto(site.address)]);
      return (await session.json()).uid;
    };
    const [one, other] = await Promise.all([uidIn(), uidIn()]);
    expect(one).toBe(other);
    sessionDelay = 0;
    await context.close();
  });

  // Stands before the next test, which makes requests fail on purpose.
  test('neither has met an error', () => {
    expect([...strong.errors, ...weak.errors]).toEqual([]);
  });

  test('the wiped phone has its hero also on a line that loses each first request', async () => {
    const before = await strong.call('player');
    const lost = new Set<string>();
    await strong.page.route(/session|getUserCloudStorage/, route => {
      const url = route.request().url();
      // The first request to an address is aborted and a repeated one goes through, so the page
      // gets on only if it asks again.
      const isLost = !lost.has(url);
      lost.add(url);
      return isLost ? route.abort() : route.continue();
    });
    await restart(strong);
    expect(await strong.call('player')).toEqual(before);
    // One address for the session and one for the cloud copy, which shows that both were really
    // lost once.
    expect(lost.size).toBe(2);
  });
});
