/*
 * Checks collision detection, the quad trees and the culling of actors on small scenes placed by
 * hand. A new yard and a new detection system are made before each test. Colliders are built by
 * `shape` under the yard's root and bound to that system, `enemy` also files them under ENEMY, and
 * `hitsOf` asks the system which of those a collider overlaps. The culling tests work on a tree of
 * figures from `treeWith` instead.
 */
import fc from 'fast-check';
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { VexelBoxCollider2D } from '@/battle/actor/collision/VexelBoxCollider2D';
import { VexelCircleCollider2D } from '@/battle/actor/collision/VexelCircleCollider2D';
import { VexelCollider2D } from '@/battle/actor/collision/VexelCollider2D';
import { VexelCollisionDetectionSystem } from '@/battle/actor/collision/VexelCollisionDetectionSystem';
import { VexelPolygonCollider2D } from '@/battle/actor/collision/VexelPolygonCollider2D';
import type { Point } from '@/battle/actor/Point';
import { QuadTreeActors, type SeenMap } from '@/battle/actor/space/QuadTreeActors';
import { QuadTreePoint } from '@/battle/actor/spare/QuadTreePoint';
import { DETECTION_GROUP, DETECTION_MAP } from '@/config/Const';
import { Rect } from '@/engine/math/Rect';
import { Vec3 } from '@/engine/math/Vec3';
import { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import { Prefab } from '@/engine/resources/assets';
import { component, node as prefabNode } from '../../content/prefabs/kit';
import { Yard } from './Yard';

const { ENEMY, ROLE } = DETECTION_GROUP;
let yard: Yard;
let system: VexelCollisionDetectionSystem;

beforeEach(() => {
  yard = new Yard();
  system = new VexelCollisionDetectionSystem();
});

/** A box of 10, a circle of radius 10 or a square of 60, unless the node says otherwise. */
function shape(
  kind: new () => VexelCollider2D,
  placement: Partial<Record<'x' | 'y' | 'angle' | 'scaleX' | 'scaleY', number>> = {},
) {
  const node = Object.assign(new Node(), placement);
  node.parent = yard.root;
  const collider = node.addComponent(kind);
  collider.system = system;
  return collider;
}

/**
 * The group comes last, when the node has its placement and the collider its system, because
 * `setGroup` is what files the collider.
 */
function enemy(...values: Parameters<typeof shape>): VexelCollider2D {
  const collider = shape(...values);
  collider.setGroup(ENEMY);
  return collider;
}

const hitsOf = (collider: VexelCollider2D) => system.detectionWithGroup(collider, ENEMY, []);

describe('hit tests', () => {
  const [Box, Circle, Square] = [VexelBoxCollider2D, VexelCircleCollider2D, VexelPolygonCollider2D];
  // Doubling makes the box 20 wide, so it reaches 10 and meets the plain box's 5 at 15, but not at
  // 15.1. Two doubled circles reach 20 each and touch at 40.
  const doubled = { scaleX: 2, scaleY: 2 };

  // Touching counts as a hit: two squares reach 30 each and meet at 60. The diamonds at 50, 50 are
  // 70.7 apart along the diagonal, where together they reach 60; at 40, 40 it is 56.6. The
  // mirrored circle must keep a radius of 10, as 10 + 5 covers 14. The square's corner is at 30,
  // 30, which is 11.3 from 38, 38 but 8.5 from 36, 36.
  test.each([
    ['squares that touch', Square, {}, Square, { x: 60 }, true],
    ['diamonds whose boxes overlap', Square, { angle: 45 }, Square, { x: 50, y: 50, angle: 45 }, false],
    ['diamonds that overlap', Square, { angle: 45 }, Square, { x: 40, y: 40, angle: 45 }, true],
    ['a scaled box', Box, doubled, Box, { x: 15 }, true],
    ['a scaled box out of reach', Box, doubled, Box, { x: 15.1 }, false],
    ['scaled circles that touch', Circle, doubled, Circle, { x: 40, ...doubled }, true],
    ['circles whose boxes overlap', Circle, {}, Circle, { x: 15, y: 15 }, false],
    ['a mirrored circle', Circle, { scaleX: -1 }, Box, { x: 14 }, true],
    ['a circle off a corner', Circle, { x: 38, y: 38 }, Square, {}, false],
    ['a circle on a corner', Circle, { x: 36, y: 36 }, Square, {}, true],
  ])('%s', (_, kind, placement, otherKind, otherPlacement, expected) => {
    // Both are filed as enemies, so that either can ask for the other and the answer must not
    // depend on who asks.
    const [a, b] = [enemy(kind, placement), enemy(otherKind, otherPlacement)];
    expect([hitsOf(a).includes(b), hitsOf(b).includes(a)]).toEqual([expected, expected]);
  });

  test('refresh the asking shape only', () => {
    const [target, blow] = [enemy(Square), shape(Square, { x: 500 })];
    // Neither move is followed by an update. The asking shape is measured at its new place, while
    // the target is still hit at 0, where the system last knew it, until `update` takes in the
    // move to 500.
    blow.node.x = 0;
    target.node.x = 500;
    expect(hitsOf(blow)).toEqual([target]);
    system.update(0);
    expect(hitsOf(blow)).toEqual([]);
  });

  test('never find a hidden collider, which has to be filed again', () => {
    const [target, blow] = [enemy(Square), shape(Square)];
    target.node.active = false;
    expect(hitsOf(blow)).toEqual([]);
    system.update(0);
    // Once an update has run while the node was hidden, showing it again does not bring the
    // collider back. `setGroup` has to file it anew, even under the same group.
    target.node.active = true;
    expect(hitsOf(blow)).toEqual([]);
    target.setGroup(ENEMY);
    expect(hitsOf(blow)).toEqual([target]);
  });

  test('find a collider only where it was filed last', () => {
    const [target, blow] = [enemy(Square), shape(Square)];
    const found = [ENEMY, ROLE].map(group => {
      // Clearing the flag has `setGroup` file a collider that was filed before. A second filing as
      // ENEMY must still give one hit, and after filing as ROLE the old entry must give none.
      target.bInQudeTree = false;
      target.setGroup(group);
      return hitsOf(blow).length;
    });
    expect(found).toEqual([1, 0]);
  });

  test('agree with testing every pair, wherever the colliders move', () => {
    const place = fc.record({ x: fc.integer({ min: -300, max: 300 }), y: fc.constantFrom(0, 40, -250, 150_000) });
    const property = fc.property(fc.array(fc.tuple(place, place), { minLength: 20, maxLength: 60 }), moves => {
      // The property runs many times within one test, so `beforeEach` does not help here. Without
      // the reset, colliders of earlier runs would be hit too, though `colliders` does not list
      // them.
      system.reset();
      const colliders = moves.map(([from]) => enemy(Box, from));
      for (const [index, [, to]] of moves.entries()) colliders[index].node.position = to;
      system.update(0);
      // A bar of 180 by 60, turned by 20 degrees, lies where the first collider ended up, so there
      // is at least one hit to compare. Sets are compared because the order of the hits does not
      // matter.
      const blow = shape(Square, { ...moves[0][1], scaleX: 3, angle: 20 });
      expect(new Set(hitsOf(blow))).toEqual(
        new Set(colliders.filter(other => system.sophisticatedDetection(blow, other))),
      );
    });
    fc.assert(property, { numRuns: 30 });
  });

  test('a lasting overlap of paired groups is announced once', () => {
    // The map is shared by the whole module, so the pair is taken out again when the test ends,
    // even if it fails.
    DETECTION_MAP.push([ROLE, ENEMY]);
    onTestFinished(() => void DETECTION_MAP.pop());
    const [hero, monster] = [shape(Square), enemy(Square)];
    hero.setGroup(ROLE);
    const [toHero, toMonster] = [hero, monster].map(collider => vi.spyOn(collider, 'onColliderDectected'));
    // The overlap begins at 0 and lasts through 10 and 20, which makes one call. At 500 it ends,
    // and the return to 0 begins a new one, which makes the second.
    for (const x of [0, 10, 20, 500, 0]) {
      monster.node.x = x;
      system.update(0);
    }
    expect(toHero.mock.calls).toEqual([
      [hero, monster],
      [hero, monster],
    ]);
    expect(toMonster).toHaveBeenCalledTimes(2);
  });

  test('a heap on one spot does not split a tree without end', () => {
    const points = new QuadTreePoint(null, new Rect(0, 0, 1000, 1000));
    for (let count = 0; count < 20; count++) {
      // At scale 0 the boxes shrink to one and the same point. No split can part them, so a tree
      // that divided until few were left in a node would recurse without end.
      enemy(Box, { x: 7, y: 7, scaleX: 0, scaleY: 0 });
      points.insert({ x: 7, y: 7 });
    }
    const found: Point[] = [];
    points.retrieve(new Rect(0, 0, 10, 10), found);
    expect([hitsOf(shape(Square)).length, found.length]).toEqual([20, 20]);
  });
});

test('a point is turned about a centre, also into itself', () => {
  const point = new Vec3(13, 21, 5);
  // Source and target are one object, so x must not be overwritten before y is worked out. The
  // offset 3, 1 turns into -1, 3, which gives 9, 23; with the new x of 9 read too early, y would
  // become 19.
  VexelCollider2D.ratatePos(point, { x: 10, y: 20 }, Math.PI / 2, point);
  expect([point.x, point.y, point.z]).toEqual([9, 23, 0]);
});

test.each([
  ['EDITOR_COLLIDER_BOX', 'BoxCollider2D'],
  ['EDITOR_COLLIDER_CIRCLE', 'CircleCollider2D'],
  ['EDITOR_COLLIDER_POLLYGON', 'PolygonCollider2D'],
])('%s in a prefab removes the %s, and itself', (companion, plain) => {
  const others = ['BoxCollider2D', 'CircleCollider2D', 'PolygonCollider2D', 'VexelBoxCollider2D'];
  const parts = [companion, ...others].map(type => component(type));
  const body = instantiate(new Prefab('body', prefabNode('body', {}, parts)));
  yard.root.addChild(body);
  expect(body.components.map(part => part.constructor.name)).toEqual(others.filter(type => type !== plain));
});

describe('culling', () => {
  const everywhere = new Rect(-1000, -1000, 2000, 2000);

  function treeWith(...xs: number[]) {
    const tree = new QuadTreeActors(null, everywhere, yard);
    const figures = xs.map(x => {
      const figure = yard.figure();
      figure.setPosition(x, 100);
      figure.calcRect();
      tree.insert(figure);
      return figure;
    });
    return { tree, figures };
  }

  test('shows what is in the cache area, and only counts as seen what is in the update area', () => {
    const { tree, figures } = treeWith(0, 300, 800);
    const seen: SeenMap = new Map();
    // The update area spans x from -400 to 400, the cache area from -100 to 100. The figure at 300
    // is therefore seen but stays hidden, and the one at 800 is neither.
    tree.tryUpdateDynamic(new Rect(-400, 0, 800, 200), new Rect(-100, 0, 200, 200), true, seen);
    expect(figures.map(figure => [figure.active, seen.has(figure)])).toEqual([
      [true, true],
      [false, true],
      [false, false],
    ]);
  });

  test('splits twice at most, refiles what moved and hands back what was destroyed', () => {
    const { tree, figures } = treeWith(0, ...Array.from({ length: 20 }, () => 100));
    const [straddler, mover, doomed] = figures;
    // The figure at 0 lies across the middle line and stays in the root. The others go down from
    // 2000 to 1000 to 500 and stop there, although 20 of them share the node.
    expect([straddler.quadTreeNode, mover.quadTreeNode?.rect.width]).toEqual([tree, 500]);

    mover.x = -700;
    doomed.destory();
    tree.tryUpdateDynamic(everywhere, everywhere, true, new Map());
    // The search covers x from -750 to 0, so it finds the mover at its new place and the straddler
    // at the edge, but nothing at 100.
    expect(tree.retrieve(new Rect(-750, 50, 750, 100), [])).toEqual([mover, straddler]);
    expect([yard.actors.has(doomed), tree.all().length]).toEqual([false, 20]);
  });

  test('gives lazy updates to hidden actors nearby, and to global ones anywhere', () => {
    const { tree, figures } = treeWith(0, 0, 800, 800);
    // With one uuid for all four, only place, `active` and `bGlobalUpdate` can tell them apart:
    // the second is left out as active, the third as too far away.
    for (const figure of figures) figure.uuid = 3;
    figures[1].active = true;
    figures[3].bGlobalUpdate = true;
    tree.tryUpdateLazy(new Rect(-100, 0, 200, 200), 5, 3);
    expect(figures.map(figure => figure.lastUpdateTime)).toEqual([5, 0, 0, 5]);
  });
});
