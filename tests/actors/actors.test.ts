/*
 * Exercises battle actors in a simulated yard whose clock moves only when the test ticks or runs
 * it. An actor is added first, its content arrives asynchronously through `show` or `settle`, and
 * battle time is then advanced before the results are read. What an actor was told (place,
 * animation, facing) has to survive the times when it has no content. Content is borrowed and
 * given back, so several tests watch which render node ends up with whom. Effects, blood bars and
 * bubbles are checked for how they follow a fighter and when they end.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Actor } from '@/battle/actor/Actor';
import { EffSpine } from '@/battle/actor/effects/EffSpine';
import { ActorSpritePool } from '@/battle/actor/pools/ActorSpritePool';
import { BloodBarActor } from '@/battle/actor/spare/BloodBarActor';
import { BubbleActor } from '@/battle/actor/spare/BubbleActor';
import { ACTOR_COMPONENT_TYPE, LIFE_EFFECT_MODE } from '@/config/Const';
import type { ActorResData } from '@/config/maps/ActorResData';
import { Node } from '@/engine/Node';
import { Label } from '@/engine/text/Label';
import { MONSTER, placeOf, Yard } from './Yard';

const PINE = 'art/props-forest/pine';
const EFFECT = 'game/fx/hit/blunt';
const made = (...components: ActorResData['components']): ActorResData => ({
  name: 'figure',
  prefabUrl: '',
  components,
});
/**
 * Each row runs the whole borrowing suite below, so a prefab, a sprite and a skeleton are held to
 * the same rules for loading, sharing and giving back.
 */
const CONTENTS: [string, string | ActorResData][] = [
  ['prefab', MONSTER],
  ['sprite', made({ type: ACTOR_COMPONENT_TYPE.SPRITE, data: { url: PINE } })],
  [
    'skeleton',
    made({ type: ACTOR_COMPONENT_TYPE.SKELETON, data: { url: 'skeletons/monster-bamboo', animation: 'idle' } }),
  ],
];

let yard: Yard;
beforeEach(() => {
  yard = new Yard();
});

describe('an actor', () => {
  test('has an id of its own, in a rush and when the clock goes back', () => {
    // The clock stands still while these ids are drawn, so the time alone cannot tell them apart.
    // The first two are the time with 0 and 1 written behind it.
    const ids = Array.from({ length: 25_000 }, () => Actor.newUUID());
    expect(ids.slice(0, 2)).toEqual([0, 1].map(index => Number(`${yard.world.clock.now()}${index}`)));
    // Going back 5 ms and then forward through 40 ms passes again through times that may already
    // have given ids. Joining digits is ambiguous too: time 17 with index 10 and time 171 with
    // index 0 both read 1710.
    yard.world.clock.skip(-5);
    for (let millisecond = 0; millisecond < 40; millisecond++) {
      ids.push(Actor.newUUID(), Actor.newUUID());
      yard.world.clock.skip(1);
    }
    expect(new Set(ids).size).toBe(ids.length);
    // Beyond 2^53 neighbouring integers fall together as numbers. A time of 13 digits leaves room
    // for about three more, so a counter that simply ran on to 25,000 would break this.
    expect(ids.every(Number.isSafeInteger)).toBe(true);
  });

  test('is updated once for each battle time, and lazily only in its slot', () => {
    const figure = yard.figure();
    const steps = vi.spyOn(figure, 'update');
    // With this id the lazy update is refused for 6 and runs for 7. The refusal uses up no time,
    // so the second call still passes the full 1, doubled by the time scale to 2. `tryUpdate(1)`
    // is refused because time 1 was already handled, and 1.5 passes the remaining 0.5 × 2 = 1.
    figure.uuid = 47;
    figure.timeScale = 2;
    const ran = [figure.tryUpdateLazy(1, 6), figure.tryUpdateLazy(1, 7), figure.tryUpdate(1), figure.tryUpdate(1.5)];
    expect(ran).toEqual([false, true, false, true]);
    expect(steps.mock.calls).toEqual([[2], [1]]);
  });

  test('keeps its transform while culled, and sees moves that were made on its node', async () => {
    const figure = yard.figure();
    // Everything is set before there is content, and must show on the node afterwards. A facing of
    // -3 is reduced to -1, and 0 keeps the last facing. Opacity 300 is capped at 255 and halved to
    // 127.5. The z-index is (2000 - 100.7) × 2 cut to a whole number, so a lower figure gets a
    // higher one.
    figure.setPosition(30, 100.7);
    figure.category = 'BULLET';
    figure.forward = -3;
    figure.forward = 0;
    figure.opacity = 300;
    figure.opacityScale = 0.5;
    yard.tick(1);
    await yard.show(figure);
    expect(figure.resNode).toMatchObject({ x: 30, y: 100.7, scaleX: -1, opacity: 127.5, zIndex: 3798 });

    // The node is moved by 50 behind the actor's back. `x` and `runTimeRect` see it at once, while
    // `rect` still holds the old place because no tick has passed.
    const { x, width } = figure.runTimeRect;
    figure.resNode?.setPosition(80, 100.7);
    expect([figure.x, figure.rect.x, figure.runTimeRect.x]).toEqual([80, x, x + 50]);
    expect(width).toBe(figure.resNode?.renderNode?.width);
  });

  test('becomes invalid when the scene takes its node away', async () => {
    const figure = await yard.show(yard.figure());
    yard.root.destroy();
    expect(figure.bCallerValid).toBe(false);
  });
});

describe('animations', () => {
  test('last real seconds, and call back when they have played once', async () => {
    yard.timeScale = 2;
    const figure = await yard.show(yard.figure());
    const onEnd = vi.fn();
    // The answer is in real seconds: at a yard time scale of 2 the animation takes half of its own
    // duration. Stopping 0.05 short of that shows that the callback does not come early.
    const seconds = figure.setAnimation('die', true, 1, false, onEnd);
    expect(seconds).toBe((figure.skeleton?.durationOf('die') ?? 0) / 2);
    yard.run(seconds - 0.05);
    expect(onEnd).not.toHaveBeenCalled();
    yard.run(0.5);
    expect(onEnd).toHaveBeenCalledOnce();

    // The same animation is asked for again with the second argument false. It is not replayed, so
    // it lasts 0 and the callback comes within the call, without a tick.
    expect(figure.setAnimation('die', false, 1, false, onEnd)).toBe(0);
    expect(onEnd).toHaveBeenCalledTimes(2);
  });

  test('wait for the skeleton, and go on after the actor was culled', async () => {
    yard.timeScale = 2;
    const figure = yard.figure();
    // There is no skeleton yet and so no duration to report. The request is kept and applied once
    // the content is there, with the yard's time scale.
    expect(figure.setAnimation('move')).toBe(0);
    await yard.show(figure);
    yard.tick(0.1);
    expect(figure.skeleton).toMatchObject({ animation: 'move', timeScale: 2 });

    figure.active = false;
    expect(figure.skeleton).toBeNull();
    // A second figure plays 'die' without looping and gives its skeleton back. Whichever skeleton
    // the first one then borrows, it must show the first one's own 'move' and loop, with nothing
    // left over from the last user.
    const other = await yard.show(yard.figure());
    other.setAnimation('die', true, 1, false);
    other.destory();
    figure.active = true;
    expect(figure.skeleton).toMatchObject({ animation: 'move', loop: true });
  });
});

describe.each(CONTENTS)('a borrowed %s', (_, content) => {
  test('is installed once, however often the actor flickers while it loads', async () => {
    const figure = yard.figure(content);
    // The actor is switched on twice before anything has arrived. Both requests can be answered
    // later, yet the node may get just one child.
    for (const active of [true, false, true, false]) figure.active = active;
    await yard.show(figure);
    expect([figure.installs, figure.resNode?.children.length]).toEqual([1, 1]);
  });

  test.each(['hidden', 'destroyed'])('that arrives for a %s actor serves exactly one other', async fate => {
    const gone = yard.figure(content);
    gone.active = true;
    if (fate === 'hidden') gone.active = false;
    else gone.destory();
    await yard.world.settle();
    // The content came for an actor that no longer wants it: it is not installed, and no node is
    // left under the root.
    expect([gone.installs, yard.root.children.length]).toEqual([0, 0]);

    // If the late content had been given back twice, these two figures would share one render
    // node. Hiding the first then frees its node, and the next figure to be shown gets that very
    // one.
    const [first, second] = [await yard.show(yard.figure(content)), await yard.show(yard.figure(content))];
    const borrowed = first.resNode?.renderNode;
    expect(borrowed?.parent).toBe(first.resNode);
    expect(second.resNode?.renderNode).not.toBe(borrowed);
    first.active = false;
    expect((await yard.show(yard.figure(content))).resNode?.renderNode).toBe(borrowed);
  });
});

describe('the display node', () => {
  test('asks again for a prefab that failed, when it is next shown', async () => {
    yard.isOffline = true;
    const figure = await yard.show(yard.figure());
    expect(figure.installs).toBe(0);
    yard.isOffline = false;
    // The failed load left the figure without content. Hiding it makes the following `show` a new
    // request, which now succeeds.
    figure.active = false;
    expect((await yard.show(figure)).installs).toBe(1);
  });

  test('runs a callback as often as its life allows', async () => {
    const figure = yard.figure();
    const once = vi.fn();
    // The 1 is the callback's life, used up by the first install. Hiding and showing installs a
    // second time, within the assignment itself because the content is loaded by now, and the
    // callback stays silent.
    figure.resNode?.registerInstallEndCallback(once, 1);
    await yard.show(figure);
    figure.active = false;
    figure.active = true;
    expect([once.mock.calls.length, figure.installs]).toEqual([1, 2]);
  });

  // Twelve returns cost a pool of 5000 two sprites and a pool of 4095 none. An overfull pool
  // therefore shrinks bit by bit and does not drop whatever comes back.
  test.each([
    [4095, 4095],
    [5000, 4998],
  ])('of %i sprites, %i are left when twelve have come back', async (count, left) => {
    const pool = ActorSpritePool.ins;
    const nodes: (Node | null)[] = [];
    for (let made = 0; made < count; made++) pool.get(undefined, PINE, 1, 1, undefined, node => nodes.push(node));
    await yard.world.settle();
    for (const node of nodes.slice(0, 12)) if (node) pool.put(node);
    expect(pool.totalAmount).toBe(left);
  });
});

describe('a timed effect', () => {
  test('ages only while it is shown, and then fades', async () => {
    const effect = await yard.show(
      yard.addEffect({ prefab: EFFECT, mode: LIFE_EFFECT_MODE.FIX_POS, life: 3, bFadeOut: true }),
    );
    // The age is 1 before the effect is hidden, and the 10 seconds out of sight do not count.
    // After 2.25 more it is 3.25, a quarter second past its life and half faded; at 3.55 it is
    // gone.
    yard.run(1);
    effect.active = false;
    yard.run(10);
    effect.active = true;
    yard.run(2.25);
    expect(effect.opacityScale).toBeCloseTo(0.5, 1);
    yard.run(0.3);
    expect(effect.bCallerValid).toBe(false);
  });

  test('follows an actor or its socket, and ends with the actor unless it is endless', async () => {
    const followActor = yard.figure();
    const sokectNode = new Node();
    // The socket's (50, 100) reaches the effect as (-20, 40): scaled to 0.4 and mirrored by the
    // actor's facing. With the actor at (100, 200) this gives (80, 240).
    sokectNode.setPosition(50, 100);
    const follow = { prefab: EFFECT, mode: LIFE_EFFECT_MODE.FOLLOW_ACTOR, followActor };
    const onSocket = yard.addEffect({ ...follow, life: 9, sokectNode });
    const endless = yard.addEffect({ ...follow, life: -1, offsetPos: { x: 0, y: 10 }, category: 'EFFECT_BACK' });
    await yard.world.settle();
    followActor.setPosition(100, 200);
    followActor.forward = -1;
    yard.tick(1);
    expect([placeOf(onSocket), onSocket.zIndex]).toEqual([[80, 240], followActor.zIndex + 1]);
    expect([placeOf(endless), endless.zIndex]).toEqual([[100, 210], (-210 - 2000) * 2]);

    // The effect with a life of 9 still had time left, so it is the actor's end that ends it. The
    // one with life -1 outlasts the actor it followed.
    followActor.destory();
    yard.tick(1);
    expect([onSocket.bCallerValid, endless.bCallerValid]).toEqual([false, true]);
  });

  test('with a skeleton plays what it was told before its content came', async () => {
    const effect = new EffSpine('EffSpine', 'EffSpine', yard.root);
    // A life of -1 means the effect does not end by age. It goes when the animation's callback
    // destroys it, which shows that the callback was kept along with the animation until the
    // content came.
    effect.setParam({ prefab: 'game/fx/hit', mode: LIFE_EFFECT_MODE.FIX_POS, life: -1 });
    yard.add(effect).playAnim('blade', false, 1, () => effect.destory());
    await yard.show(effect);
    yard.run(0.05);
    expect(effect.skeleton?.animation).toBe('blade');
    yard.run(2);
    expect(effect.bCallerValid).toBe(false);
  });
});

test('a blood bar shows its fighter, and goes with him', async () => {
  const figures = { hp: 79.5, HP: 100, DAMAGE_REDUCTION: 0, CUR_EXP: 0, MAX_EXP: 0, LEVEL: 1, getShield: () => 50 };
  const fighter = Object.assign(yard.figure(), figures, { bDead: false, bShowBloodBar: true, bloodHeight: 90 });
  const bar = await yard.show(yard.add(new BloodBarActor(fighter, { x: 5, y: 5 }, yard.root)));
  yard.run(1);
  // The bar stands at the fighter's place plus its offset plus his blood height: 0 + 5 + 90 = 95.
  // Health of 79.5 is shown as a whole number, 80.
  expect(placeOf(bar)).toEqual([5, 95]);
  expect(bar.resNode?.findDescendant('LabelHP')?.getComponent(Label)?.string).toBe('80');
  expect(bar.resNode?.findDescendant('ProgressBarDun')?.x).toBe(47);
  fighter.destory();
  yard.run(0.1);
  expect(bar.bCallerValid).toBe(false);
});

test('a bubble fades in over its fighter, follows him, and fades out when he dies', async () => {
  const fighter = Object.assign(yard.figure(), { bDead: false, bShowBloodBar: true, bloodHeight: 90 });
  const bubble = await yard.show(yard.add(new BubbleActor(fighter, { x: 5, y: 5 }, yard.root)));
  // No time has passed since the bubble was shown, so it is still fully transparent. After a
  // second above the fighter it is nearly opaque, at 200 + 5 + 90 = 295.
  expect([bubble.resNode?.opacity, bubble.label?.string]).toEqual([0, '']);
  fighter.setPosition(100, 200);
  yard.run(1);
  expect([placeOf(bubble), bubble.zIndex]).toEqual([[105, 295], fighter.zIndex + 2]);
  expect(bubble.resNode?.opacity).toBeGreaterThan(250);

  fighter.bDead = true;
  yard.run(1);
  expect(bubble.resNode?.opacity).toBeLessThan(5);
  // Hiding the bubble gives its content back, so it must not hold on to a label that may soon
  // belong to another.
  bubble.active = false;
  expect(bubble.label).toBeNull();
});
