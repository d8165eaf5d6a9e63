/*
 * Pins down the foundation helpers by worked examples: texts, dates, comparison of data, chance,
 * plane geometry, touch and jump handling, and web requests. The pure helpers are called directly
 * through `Tools` and `CTools`. Tests that need random draws, time, touches or requests call
 * `launchFoundation` first and then steer the `game` it returns, by replacing its `random` or
 * `http` or by calling `advance` and `touch`. Time moves in those tests through `advance`, so a
 * timeout of half a second costs no real waiting.
 */
import { describe, expect, test } from 'vitest';
import { director } from '@/engine/director';
import { Layers } from '@/engine/Layers';
import { Node } from '@/engine/Node';
import { CTools } from '@/foundation/CTools';
import { Tools } from '@/foundation/Tools';
import { launchFoundation } from '@/foundation/testing/launchFoundation';

const at = (x: number, y: number) => ({ x, y });

describe('texts', () => {
  // Too few values give null, not a half-filled text. An empty string still counts as a value,
  // `%d` cuts 45.6 to 45, and -0.5 becomes `0` without a sign. The width counts the sign or the
  // space in front, so `% 05d` of 5 is ` 0005`. A pattern such as `%.10f` comes back untouched.
  test.each<[string, unknown[], string | null]>([
    ['100%', [], '100%'],
    ['%d %d', [1], null],
    ['%s%d%%', ['', 45.6], '45%'],
    ['%X %+x %b %c', [255, 255, 5, 65], 'FF +ff 101 A'],
    ['%-5d|%5d|%05d|% 05d', [-42, -42, -42, 5], '-42  |  -42|-0042| 0005'],
    ['%.2s %05s', ['hello', 'ab'], 'he 000ab'],
    ['%08.3f %.1f %f', [3.1234, 2.25, -0.5], '0003.123 2.3 -0.500000'],
    ['%d %d %d', [-0.5, '12abc', 'x'], '0 12 NaN'],
    ['%.10f', [1], '%.10f'],
  ])('format(%j, %j)', (pattern, values, text) => {
    expect(Tools.format(pattern, ...values)).toBe(text);
  });

  test('large numbers', () => {
    // The number of decimals is chosen before rounding: 99999 is 9.9999万, still below ten, so it
    // keeps two decimals and reads 10.00万. Likewise 9999.7 gets no unit although it rounds to
    // 10000. Negative amounts are only rounded.
    const chinese = [9999, 9999.7, 15000, 99999, 123456, 12345678, 1e8, -12345.6].map(CTools.formatSigal2Chinese);
    expect(chinese).toEqual(['9999', '10000', '1.50万', '10.00万', '12.3万', '1235万', '1.00亿', '-12346']);
    // 999999 stays in thousands and reads 1000.0k, because the unit is picked before rounding. The
    // arrow function keeps the index that `map` passes along from arriving as a second argument.
    expect([999, 1250, 999999, 4e12].map(amount => CTools.formatSigal2Number(amount))).toEqual([
      '999',
      '1.3k',
      '1000.0k',
      '4kkm',
    ]);
    expect([100000001, -54321, 0].map(amount => CTools.formatNumber2Chinese(amount, 2))).toEqual([
      '1亿0万1',
      '-5万4321',
      '0',
    ]);
    // Digits are cut here, not rounded: 1239 gives 1.23k, where rounding would give 1.24k.
    expect([12.34, 1239, 2e6].map(Tools.formatNumToStr)).toEqual(['12.3', '1.23k', '2m']);
  });

  test('durations and dates', () => {
    const date = new Date(2025, 2, 5, 9, 7, 2);
    // 90125.7 seconds are 25 hours, 2 minutes and 5 seconds. Hours run on past 24, and only the
    // first `%M` is filled in.
    expect(Tools.formatTime(90125.7, '%h %H:%M:%S %M')).toBe('25 25:02:05 %M');
    // Only the two largest units are told: 90061 seconds are 1 day, 1 hour, 1 minute and 1 second,
    // and the last two are dropped.
    expect([90061, 3725, 125].map(CTools.calcTimeInDayHourMinute)).toEqual(['1天1小时', '1小时2分', '2分5秒']);
    expect(Tools.formatDate(date, 'yy/M/dd hh:mm:ss q')).toBe('25/3/05 09:07:02 1');
    // Here `%M` is the month and `%TM` the minute, unlike in `formatTime`. Day and second are not
    // padded.
    expect(Tools.formatFullTime(date.getTime(), '%y-%M-%d %H:%TM:%s')).toBe('2025-03-5 09:07:2');
  });
});

test('days turn at local midnight and weeks on Monday', () => {
  const july = (day: number, hour = 0, second = 0) => CTools.getTimeByParam(2025, 7, day, hour, 0, second);
  // July 13, 2025 is a Sunday, so one o'clock is six days and an hour into the week: 6 · 86400 +
  // 3600 = 522000.
  expect(Tools.calcTimeInWeek(july(13, 1))).toBe(522000);
  // Day 40 of July is August 9, which catches a comparison by day of the month alone.
  expect([july(9, 23), july(10), july(40)].map(stamp => Tools.isOneDay(july(9), stamp))).toEqual([true, false, false]);
  // The closing midnight still belongs to the week: Monday the 14th at 0:00:00 counts, one second
  // later does not.
  const others = [july(6, 23), july(7), july(14), july(14, 0, 1)];
  expect(others.map(stamp => Tools.isOneWeek(july(9, 12), stamp))).toEqual([false, true, true, false]);
});

describe('plain data', () => {
  test('a walk takes whole numbers first, passes over empty values and can stop', () => {
    const keys: string[] = [];
    // `push` returns the new length, so the callback answers true at the third key and `c` is not
    // reached. `a` is passed over because it holds null.
    Tools.forEachMap({ a: null, b: 1, 10: 2, c: 4, 2: 3 }, key => keys.push(key) === 3);
    expect(keys).toEqual(['2', '10', 'b']);
  });

  test('a scene node equals only itself', () => {
    const node = new Node();
    expect([Tools.equal([node], [node]), Tools.equal(node, new Node()), Tools.contain(node, new Node())]).toEqual([
      true,
      false,
      false,
    ]);
  });

  test('equality minds the order of keys, containment does not', () => {
    expect([Tools.equal({ a: [1], b: 2 }, { a: [1], b: 2 }), Tools.equal({ a: 1, b: 2 }, { b: 2, a: 1 })]).toEqual([
      true,
      false,
    ]);
    // Containment lets an object have more keys, but an array must not be longer, and 1 does not
    // match '1'.
    expect([Tools.contain({ a: 1, b: 2 }, { b: 2 }), Tools.contain([1, 2], [1]), Tools.contain(1, '1')]).toEqual([
      true,
      false,
      false,
    ]);
  });

  test('a deep copy shares only scene nodes', () => {
    const source = { list: [{ level: 1 }], node: new Node() };
    const copy = Tools.deepClone(source);
    copy.list[0].level = 2;
    expect([source.list[0].level, copy.node === source.node]).toEqual([1, true]);
  });

  test('sorting by fields is stable and leaves the source alone', () => {
    const heroes = [
      { name: 'a', alive: false, score: 9 },
      { name: 'b', alive: true, score: 2 },
      { name: 'c', alive: true, score: 1 },
      { name: 'd', alive: true, score: 2 },
    ];
    // The minus puts true before false, so `a` comes last whatever its score. `b` and `d` tie on 2
    // and keep their order.
    expect(Tools.sortArrayByField(heroes, ['-alive', 'score']).map(hero => hero.name)).toEqual([...'cbda']);
    expect(heroes[0].name).toBe('a');
  });

  test('logic lists fold from the left', () => {
    launchFoundation();
    // The fold starts from true, which is why the empty list and `['or', false]` both hold.
    const lists = [[], [false], ['or', false], ['not', [false], 'and', true], [true, 'and', false, 'or', true]];
    expect(lists.map(Tools.parseLogicExpressionArray)).toEqual([true, false, true, true, true]);
  });
});

describe('chance', () => {
  // The weights 0, 1, 3 and 0 add up to 4. A draw of 0.24 lands at 0.96, inside `b`; 0.26 lands at
  // 1.04, inside `c`. The draws 0 and 0.999 probe the weightless `a` and `d` at the edges.
  test.each([
    [0, 'b'],
    [0.24, 'b'],
    [0.26, 'c'],
    [0.999, 'c'],
  ])('a draw of %f picks %s, never an entry without weight', (draw, name) => {
    Object.assign(launchFoundation().game, { random: () => draw });
    const entries = [0, 1, 3, 0].map((weight, index) => ({ weight, name: 'abcd'[index] }));
    expect(Tools.RoundTableProbability(entries, 'weight')?.name).toBe(name);
    expect(Tools.calcWheelTarget(entries, 'weight')?.name).toBe(name);
    expect(Tools.calcWheelTarget([entries[0]], 'weight')).toBeNull();
  });

  test('whole draws reach both bounds, and draws without replacement repeat nothing', () => {
    launchFoundation();
    const seen = (draw: () => number) => [...new Set(Array.from({ length: 200 }, draw))].sort();
    expect([seen(() => Tools.random(3)), seen(() => Tools.random(0, 2))]).toEqual([
      [1, 2, 3],
      [0, 1, 2],
    ]);

    const source = [1, 2, 3, 4];
    expect(Tools.randomGotArrayDatas(source, 9).sort()).toEqual(source);
    // With `true` the drawn entries leave the source, so the three taken and the one left make up
    // the old list.
    const taken = Tools.randomGotArrayDatas(source, 3, true);
    expect([...taken, ...source].sort()).toEqual([1, 2, 3, 4]);
  });

  test('a cached draw holds for as long as its seed', () => {
    launchFoundation();
    // The range up to 1e9 makes it very unlikely that a new draw equals the old one by chance.
    const [first, again, next] = [1, 1, 2].map(seed => CTools.grandom(seed, 1, 1e9));
    expect([again === first, next === first]).toEqual([true, false]);
  });
});

describe('geometry', () => {
  test.each([
    ['cross', at(5, -5), at(5, 5), true, true],
    ['touch', at(5, 0), at(5, 5), false, true],
    ['overlap', at(5, 0), at(15, 0), false, true],
    ['miss', at(11, -5), at(12, 5), false, false],
  ])('segments that %s', (_, from, to, crosses, meets) => {
    expect(CTools.isSegmentIntersect(at(0, 0), at(10, 0), from, to)).toBe(crosses);
    expect(Tools.isIntersectLineWithLine(at(0, 0), at(10, 0), from, to)).toBe(meets);
  });

  test('crossing points', () => {
    const box = { xMin: 0, yMin: 0, xMax: 4, yMax: 4 };
    // The lines meet at (2, 2), beyond the end of both pairs of points: this helper extends them.
    expect(CTools.calcIntersectPointForLine(at(0, 0), at(1, 1), at(0, 4), at(1, 3))).toMatchObject(at(2, 2));
    // The segment enters at (0, 1) and leaves at (4, 1). The right side is tested after the left,
    // so its crossing is the one returned.
    expect(Tools.getIntersectPointLineWithRect(at(-2, 1), at(6, 1), box)).toMatchObject(at(4, 1));
    expect(Tools.getIntersectPointLineWithRect(at(-2, 5), at(6, 5), box)).toBeNull();
  });

  test('angles', () => {
    // `at(x, y)` has to be a fresh point on each call, since the helper overwrites it with the
    // direction.
    const fromRight = (x: number, y: number) => CTools.getAngleBetweenDirectionAndDown(at(1, 1), at(x, y), at(1, 0));
    expect([fromRight(1, 5), fromRight(1, -5), fromRight(-5, 1), fromRight(1, 1)]).toEqual([90, -90, -180, 0]);
    expect([Tools.angleDelta(10, 350), Tools.angleDelta(-30, 20)]).toEqual([20, -50]);

    const quarterTurn = Tools.calcLookAtWorldRotation({ x: 1, y: 0, z: 0 }, { x: 0, y: 0, z: 0 }, { x: 0, y: 1, z: 0 });
    expect(quarterTurn.y).toBeCloseTo(Math.SQRT1_2);
    // Halfway between a quarter turn and no turn is 45 degrees, whose quaternion holds the sine of
    // half that angle.
    expect(Tools.calcQuatSavg([quarterTurn, { x: 0, y: 0, z: 0, w: 1 }]).y).toBeCloseTo(Math.sin(Math.PI / 8));
  });
});

describe('nodes', () => {
  test('a touch handler follows one finger at a time', () => {
    const { game } = launchFoundation();
    const pad = new Node();
    pad.setContentSize(400, 400);
    pad.layer = Layers.UI_2D;
    director.scene.addChild(pad);
    const events: string[] = [];
    Tools.registerTouchHandler(pad, event => events.push(`${event.name} ${event.id}`));

    for (const phase of ['start', 'move', 'end'] as const) {
      for (const finger of [1, 2]) game.touch(phase, at(50, 50), finger);
    }
    // Finger 1 has been lifted, so the handler is free to take up a new finger.
    game.touch('start', at(50, 50), 3);
    expect(events).toEqual(['began 1', 'moved 1', 'ended 1', 'began 3']);
  });

  test('a jump peaks halfway and lands on its goal', () => {
    const { game } = launchFoundation();
    const node = new Node();
    Tools.jumpTo(node, 1, 100, 20, 50, 1).start();
    game.advance(0.5);
    // Halfway the straight path is at height 10, and the jump adds its full 50.
    expect(node.y).toBeCloseTo(60, 0);

    game.advance(1);
    expect([node.x, node.y]).toEqual([100, 20]);
  });
});

test('a request ends in exactly one answer', () => {
  const http = ({ url }: { url: string }) => ({ status: Number(url), bytes: new TextEncoder().encode('好') });
  const { game } = launchFoundation({ http });
  const answers: string[] = [];
  const note = (text: string) => answers.push(text);
  for (const url of ['200', '404']) Tools.httpGet({ url, timeoutMillisecond: 500, success: note, fail: note });
  // This request never answers, so only the timeout can end it. The returned function is the
  // abort, noted before the failure.
  game.http = () => () => note('aborted');
  Tools.httpPost({ url: 'silent', timeoutMillisecond: 500, success: note, fail: note });
  game.advance(2);

  expect(answers).toEqual(['好', '404', 'aborted', 'timeout']);
});
