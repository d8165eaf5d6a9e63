/*
 * Small layouts are built with the UI kit, mounted in a headless world and checked for where
 * objects stand, what is drawn or hit, and how they move. Each test mounts its own root of 720 by
 * 1280, and the expected coordinates follow from that size. A test then changes sizes, pages or
 * values on the live view, or lets time pass with world.advance, and compares the state
 * afterwards. Positions are those of the parent's coordinates unless a test converts them to
 * global ones.
 */
import { expect, test } from 'vitest';
import { GLabel } from '@/toolkit/components/GLabel';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiMovieClip } from '@/toolkit/components/UiMovieClip';
import { GEvent } from '@/toolkit/input/GEvent';
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiObject } from '@/toolkit/objects/UiObject';
import { UiText } from '@/toolkit/text/UiText';
import { FOREVER, float, glide, transition } from '../../content/ui/kit/motion';
import * as kit from '../../content/ui/kit/objects';
import type { Options } from '../../content/ui/kit/options';
import { mount } from './mount';

const { panel, widget, component, graph, group, text, row, instance } = kit;

/**
 * The lookup also reaches into nested components, which the dialog test relies on, yet x and y
 * stay relative to the object's own parent.
 */
function boxOf(view: UiComponent, name: string) {
  const { x, y, width, height } = view.child(name, UiObject);
  return [x, y, width, height];
}

// Each row gives the placing, then x, y, width and height on 720 by 1280 and on 960 by 1680. With
// right 10 and a width of 100, x is 720 - 10 - 100 = 610, later 850. Left and right together
// stretch the width, 720 - 60 = 660, later 900. The midY and center values are fixed points, so
// they do not move with the screen.
test.each<[Options, number[], number[]]>([
  [{ at: [10, 20] }, [10, 20, 100, 50], [10, 20, 100, 50]],
  [{ right: 10, bottom: 20 }, [610, 1210, 100, 50], [850, 1610, 100, 50]],
  [{ centerX: 5, midY: 100 }, [315, 75, 100, 50], [435, 75, 100, 50]],
  [{ left: 20, right: 40, centerY: 0 }, [20, 615, 660, 50], [20, 815, 900, 50]],
  [{ center: [200, 300], anchor: true }, [200, 300, 100, 50], [200, 300, 100, 50]],
])('an object placed %o keeps its ties when the screen grows', (placing, before, after) => {
  const { view } = mount(panel({}, [graph('box', { size: [100, 50], ...placing })]));
  expect(boxOf(view, 'box')).toEqual(before);
  view.setSize(960, 1680);
  expect(boxOf(view, 'box')).toEqual(after);
});

// One line of text is 29 high. Two lines add 29 to the dialog's 200, and centring puts it at (1280
// - 229) / 2 = 525.5. Twenty lines stop at maxHeight 116, which adds 87 and gives 287. The object
// "last" stands before "next" in the layout although it depends on it, so the chain must not rest
// on the order of declaration.
test('a dialog grows with its text up to a limit, down a whole chain, and shrinks back', () => {
  const dialog = widget({ size: [400, 200], heightWith: 'words' }, [
    graph('last', { at: [0, 90], size: 10, below: 'next' }),
    graph('next', { at: [0, 60], size: 10, below: 'words' }),
    text('words', '一\n二', { width: 300, height: 29, autoSize: 'height', maxHeight: 116 }),
    graph('foot', { bottom: 0, size: 10 }),
  ]);
  const { view } = mount(panel({}, [instance('dialog', 'ui://test/Dialog', { centerY: 0 })]), { Dialog: dialog });
  const state = () => [
    boxOf(view, 'dialog')[1],
    boxOf(view, 'dialog')[3],
    boxOf(view, 'last')[1],
    boxOf(view, 'foot')[1],
  ];
  expect(state()).toEqual([525.5, 229, 119, 219]);
  view.child('words', UiText).text = '行\n'.repeat(20);
  expect(state()).toEqual([496.5, 287, 177, 277]);
  view.child('words', UiText).text = '一';
  expect(state()).toEqual([540, 200, 90, 190]);
});

// Parent and child each follow the other's width, and the fill of 10 keeps them 20 apart. Setting
// 150 outside gives 130 inside, and setting 30 inside gives 50 outside; without a stop the two
// would push each other on forever.
test('relations that feed each other come to rest', () => {
  const { view } = mount(widget({ size: 100, widthWith: 'child' }, [graph('child', { fill: 10 })]));
  view.width = 150;
  expect([view.width, boxOf(view, 'child')[2]]).toEqual([150, 130]);
  view.child('child', UiObject).width = 30;
  expect([view.width, boxOf(view, 'child')[2]]).toEqual([50, 30]);
});

// Both squares and the gap take 220, so the row begins at 250 and "b" at 370. With "a" hidden
// neither its width nor the gap counts, and "b" alone is centred at 310.
test('a centred row closes up round what is hidden', () => {
  const members = [graph('a', { size: 100 }), graph('b', { size: 100 })];
  const { view } = mount(panel({}, [row('', { centerX: 0, gap: 20 }, members)]));
  expect(view.child('b', UiObject).localToGlobal().x).toBe(370);
  view.child('a', UiObject).visible = false;
  expect(view.child('b', UiObject).localToGlobal().x).toBe(310);
});

// Turned and mirrored at two levels, so that a wrong order of rotation, scale and anchor shows. UI
// y runs down while node y runs up, hence the -9 and the 1280 - global.y.
test('global coordinates agree with where the nodes are drawn', () => {
  const inner = graph('inner', { at: [30, 40], size: [80, 20], rotation: 30, scale: [-2, 3], anchor: true });
  const { view } = mount(panel({}, [group('', { at: [100, 200], size: 300, rotation: 90, scale: 0.5 }, [inner])]));
  const object = view.child('inner', UiObject);
  const global = object.localToGlobal(7, 9);
  const drawn = object.node.convertToWorldSpace({ x: 7, y: -9 });
  expect([global.x, 1280 - global.y]).toEqual([expect.closeTo(drawn.x), expect.closeTo(drawn.y)]);
  expect(object.globalToLocal(global.x, global.y)).toMatchObject({ x: expect.closeTo(7), y: expect.closeTo(9) });
});

// The drawing order runs from low to high sortingOrder, and equals keep the order in which they
// were added. So "d", added last with the default, comes after "b" but still below "a". All four
// lie at the same corner, where the hit goes to the one drawn last.
test('sorting order decides drawing and hitting', () => {
  const { view, root } = mount(
    panel(
      {},
      ['a', 'b', 'c'].map(name => component(name, { size: 50 })),
    ),
  );
  view.child('a', UiObject).sortingOrder = 5;
  view.child('c', UiObject).sortingOrder = -1;
  view.addChild(new UiComponent()).name = 'd';
  expect(view.container.children.map(node => node.name)).toEqual(['c', 'b', 'd', 'a']);
  expect(root.hitTest(1, 1)?.name).toBe('a');
});

// No time has passed since mounting when the first page is set, so the knob is at 100 without
// sliding. Later slides ease out and cover three quarters of the way in half the time: from 100 to
// 25, then from 25 towards 100, which gives 81.
test('a sliding object starts on its first page at once, and turns back from where it is', () => {
  const pages = { side: { right: { dx: 100 } } };
  const { view, world } = mount(
    panel({ controllers: { side: ['left', 'right'] } }, [graph('knob', { at: [0, 0], size: 10, pages, slide: 1 })]),
  );
  const knob = view.child('knob', UiObject);
  // The calls share one knob and run in the order of the array below, each going on from where the
  // one before left off.
  const placeAfter = (page: string, seconds: number) => {
    view.setPage('side', page);
    world.advance(seconds);
    return Math.round(knob.x);
  };
  expect([placeAfter('right', 0.1), placeAfter('left', 0.5), placeAfter('right', 0.5), placeAfter('right', 1)]).toEqual(
    [100, 25, 81, 100],
  );
});

// The text set by code while "open" is shown belongs to that page's state: "done" covers it and
// going back restores it. An unknown page changes nothing. The dx of 30 comes on top of the right
// tie: at a width of 820, x is 720 + 30 = 750, and 720 again once the page is left. The mark needs
// both of its conditions at once.
test('pages show and restyle objects, keep what code sets, and add to relations', () => {
  const pages = { state: { done: { text: '完成', color: '#00ff00', dx: 30 } } };
  const { view } = mount(
    panel({ controllers: { state: ['open', 'done'], ready: kit.FLAG } }, [
      group('', {}, [text('label', '开始', { right: 0, size: [100, 30], pages })]),
      graph('mark', { size: 10, show: { state: 'done', ready: true } }),
    ]),
  );
  const label = view.child('label', UiText);
  const mark = view.child('mark', UiObject);
  label.text = '3 天';
  view.setPage('state', 'done');
  view.setPage('state', 'no such page');
  view.width = 820;
  expect([label.text, label.color.toHex(), label.x, mark.node.active]).toEqual(['完成', '#00ff00', 750, false]);
  view.setPage('ready', true);
  expect(mark.node.active).toBe(true);
  view.setPage('state', 'open');
  expect([label.text, label.color.toHex(), label.x, mark.node.active]).toEqual(['3 天', '#4a2f3a', 720, false]);
});

// These mistakes are logged, not thrown. The callback of a missing transition still runs at once,
// because code that waits for it would otherwise hang.
test('a controller, page or transition that the layout lacks is an error, and nobody waits for it', () => {
  const { view, world } = mount(panel({ controllers: { state: ['open', 'done'] } }, []));
  let isPlayed = false;
  view.setPage('mood', 'open');
  view.setPage('state', 'shut');
  view.playTransition('burst', () => {
    isPlayed = true;
  });
  // Only the core of each message is compared, so the wording around it may change.
  const errors = world.logs
    .filter(({ level }) => level === 'error')
    .map(({ text }) => /has no \w+ "\w+"/.exec(text)?.[0]);
  expect(errors).toEqual(['has no controller "mood"', 'has no page "shut"', 'has no transition "burst"']);
  expect(isPlayed).toBe(true);
});

// Playing again replaces the run in progress, whose callback is then dropped. The first values
// apply at once, 200 - 100 = 100, before any frame.
test('a transition calls back once at its end, and rests while off the stage', () => {
  const slide = transition('slide', { box: glide({ dx: -100, alpha: 0 }, { dx: 0, alpha: 1 }, 1, 0, 'linear') });
  const { view, world } = mount(panel({ transitions: [slide] }, [graph('box', { at: [200, 0], size: 10 })]));
  const box = view.child('box', UiObject);
  const calls: string[] = [];
  view.getTransition('slide')?.play(() => calls.push('replaced'));
  view.getTransition('slide')?.play(() => calls.push('ended'));
  expect([box.x, box.alpha]).toEqual([100, 0]);
  world.advance(0.5);
  // Hidden time does not count: after 5 more seconds the box still stands halfway at 150 and goes
  // on from there when shown.
  view.visible = false;
  world.advance(5);
  expect([box.x, calls]).toEqual([expect.closeTo(150), []]);
  view.visible = true;
  world.advance(1);
  expect([box.x, box.alpha, calls]).toEqual([expect.closeTo(200), 1, ['ended']]);
});

// Neither motion is started by the test. Five seconds are two and a half rounds of the 2-second
// float, which leaves the box at its highest point, 6 above its place. Disposing of the view must
// stop the endless transition too.
test('motions start by themselves and end with their object', () => {
  const idle = transition(
    'idle',
    { '': glide({ rotation: 0 }, { rotation: 10 }, 1) },
    { repeat: FOREVER, autoPlay: true },
  );
  const { view, world } = mount(panel({ transitions: [idle] }, [graph('box', { size: 10, motion: float(6, 2) })]));
  world.advance(5);
  expect(boxOf(view, 'box')[1]).toBeCloseTo(-6);
  expect(view.getTransition('idle')?.playing).toBe(true);
  view.dispose();
  expect(view.getTransition('idle')?.playing).toBe(false);
});

// Two seconds at 10 frames a second make 21 frames, counting both frame 0 and frame 20. Frame 15
// is reached after 1.5 seconds, where alpha is 0.75; the rest of the 3 seconds shows that the clip
// stays there and reports its end once.
test('a movie clip plays a range of frames and rests on the last', () => {
  const tracks = { box: glide({ alpha: 0 }, { alpha: 1 }, 2, 0, 'linear') };
  const options = { framesPerSecond: 10, playing: false };
  const { view, world } = mount(panel({}, [kit.movieClip('clip', options, [graph('box', { size: 10 })], tracks)]));
  const clip = view.child('clip', UiMovieClip);
  let ends = 0;
  clip.playFrames(0, 15, 1, () => ends++);
  world.advance(3);
  expect([clip.frameCount, clip.frame, ends, view.child('box', UiObject).alpha]).toEqual([21, 15, 1, 0.75]);
});

/**
 * The bar part is laid out at full length, 200 wide with 10 free on either side, and this width
 * stands for 100 percent.
 */
function mountBar(options: kit.ProgressOptions) {
  const parts = [graph('bar', { at: [10, 0], size: [200, 20] }), text('title', '')];
  const ui = mount(panel({}, [kit.progressBar('progress', { size: [220, 20], ...options }, parts)]));
  const shown = () => [ui.view.child('title', UiText).text, boxOf(ui.view, 'bar')[0], boxOf(ui.view, 'bar')[2]];
  return { ...ui, progress: ui.view.child('progress', GProgressBar), shown };
}

// Captions drop the fraction and show the raw value, while the bar stays between 0 and its full
// width: 150 reads "150" over a bar of 200. In reverse the bar keeps its right end, so a width of
// 60 starts at 210 - 60 = 150. A max of 0 counts as full from value 0 up and as empty below it,
// which avoids a division by zero.
test.each<[kit.ProgressOptions, unknown[]]>([
  [{ value: 33.7 }, ['33%', 10, 67]],
  [{ value: 33.7, caption: 'valueAndMax' }, ['33/100', 10, 67]],
  [{ value: 150, caption: 'value' }, ['150', 10, 200]],
  [{ value: 30, reverse: true }, ['30%', 150, 60]],
  [{ value: 0, max: 0 }, ['100%', 10, 200]],
  [{ value: -1, max: 0 }, ['0%', 10, 0]],
])('a progress bar shows %o', (options, shown) => {
  expect(mountBar(options).shown()).toEqual(shown);
});

// The first tween stands at 50 when the second starts, which halves it to 25, a bar of 50, while
// value already reports the target 0. Setting 80 ends the tween. At a width of 120 the full bar is
// 100 long, hence 80, and it must still be so a second later.
test('a progress tween goes on from where the last one stands, and a value ends it', () => {
  const { progress, world, shown } = mountBar({ value: 0 });
  progress.tweenValue(100, 1);
  world.advance(0.5);
  progress.tweenValue(0, 1);
  world.advance(0.5);
  expect([progress.value, shown()[2]]).toEqual([0, 50]);
  progress.value = 80;
  progress.width = 120;
  world.advance(1);
  expect(shown()).toEqual(['80%', 10, 80]);
});

// Colour and size are read from a plain text title; a rich text title, like a missing one, reports
// white and 0. The label keeps its title itself, so the change event comes even when no part can
// show it.
test('a label passes its title on and reports it, also without a title part', () => {
  const { view } = mount(
    panel({}, [
      kit.label('plain', { title: '甲', titleColor: '#ff0000' }, [text('title', '')]),
      kit.label('rich', { title: '乙', titleFontSize: 50 }, [kit.richText('title', '')]),
      kit.label('bare', {}, []),
    ]),
  );
  const facts = ['plain', 'rich', 'bare'].map(name => {
    const { title, titleColor, titleFontSize } = view.child(name, GLabel);
    return [title, titleColor.toHex(), titleFontSize];
  });
  expect(facts).toEqual([
    ['甲', '#ff0000', 20],
    ['乙', '#ffffff', 0],
    ['', '#ffffff', 0],
  ]);
  const bare = view.child('bare', GLabel);
  const reported: UiObject[] = [];
  bare.on(GEvent.TITLE_CHANGE, label => reported.push(label));
  bare.title = '丙';
  expect(reported).toEqual([bare]);
});

// The point 90, 90 is in the triangle's rectangle but beyond its slanted side, and the panel is
// not opaque, so nothing is hit. The ellipse takes its corner at 199, 99. The hole is 50 wide
// around 100, 300 on the screen.
test('a polygon is hit inside its outline, other shapes on their rectangle, and a hole not at all', () => {
  const { view, root } = mount(
    panel({ opaque: false }, [
      graph('triangle', { size: 100, shape: 'polygon', points: [0, 0, 100, 0, 0, 100], touchable: true }),
      graph('ellipse', { at: [100, 0], size: 100, shape: 'ellipse', touchable: true }),
      component('mask', { at: [0, 200], size: 400, hole: 'hole' }, [
        graph('', { fill: true }),
        graph('hole', { size: 50, center: [100, 100], anchor: true, radius: 10 }),
      ]),
    ]),
  );
  const hit = (x: number, y: number) => root.hitTest(x, y)?.name;
  expect([hit(20, 20), hit(90, 90), hit(199, 99), hit(100, 300)]).toEqual([
    'triangle',
    undefined,
    'ellipse',
    undefined,
  ]);
  // Moving the hole must move the gap in the hit area: its old centre now hits the mask, and 280
  // lies within the new span from 275 to 325.
  view.child('hole', GGraph).setPosition(300, 100);
  expect([hit(100, 300), hit(280, 300)]).toEqual(['mask', undefined]);
});

// The points are worked out again from the size, here a radius of 50 around 50, 50. Distances
// scale the corners in turn and missing ones count as 1, so only the second corner is pulled in,
// to 50, 75.
test('a regular polygon follows its distances, and a graph without area draws nothing', () => {
  const shape = mount(panel({}, [])).view.addChild(new GGraph());
  shape.drawRegularPolygon(0, '#000000', '#ffffff', 4, 0, [1, 0.5]);
  expect(shape.isDrawn).toBe(false);
  shape.setSize(100, 100);
  expect(shape.points.map(Math.round)).toEqual([100, 50, 50, 75, 0, 50, 50, 0]);
});
