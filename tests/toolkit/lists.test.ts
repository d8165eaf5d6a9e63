/*
 * Lists are filled, scrolled, dragged and tapped in a headless world, and the cells that result
 * are compared with positions worked out from cell size, gap and padding. Most tests go through
 * mountList, which sets up one list of 340 by 500 and records the cells that its renderer is
 * given. Virtual lists reuse a few cells while plain ones build them all, and the tests cover
 * both, along with nested lists and a combo box.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { UiComboBox } from '@/toolkit/components/UiComboBox';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { instance, type ListOptions, list, panel, text, widget } from '../../content/ui/kit/objects';
import { mount } from './mount';

const CELLS = {
  Cell: widget({ size: 100, kind: 'label' }, [text('title', '')]),
  Heading: widget({ size: [100, 40], kind: 'label' }, [text('title', '')]),
  Shelf: widget({ size: [300, 100] }, [list('inner', { item: 'ui://test/Cell', size: [300, 100], horizontal: true })]),
};

/**
 * Order matters: the list is made virtual and given its renderer before the count is set, because
 * the count is what builds and fills the cells. A test that needs its own provider or renderer
 * passes 0 and sets the count later.
 */
function mountList(options: Partial<ListOptions>, count: number, isVirtual = true) {
  const ui = mount(panel({}, [list('list', { item: 'ui://test/Cell', size: [340, 500], ...options })]), CELLS);
  const items = ui.view.child('list', UiList);
  const pane = items.scrollPane;
  if (!pane) throw new Error('The list does not scroll.');
  if (isVirtual) items.setVirtual();
  // Being a set, it counts a reused cell once, so its size is the number of cells ever made for
  // the renderer.
  const built = new Set();
  items.itemRenderer = (index, cell) => {
    built.add(cell);
    cell.text = `${index}`;
  };
  items.numItems = count;
  return { ...ui, items, pane, built };
}

// The height is 1000 * 100 + 999 * 10 = 109,990. At most six rows can touch a view of 500, so
// seven leaves room for one spare.
test('a virtual list of a thousand rows builds only what is in view', () => {
  const { items, pane, built, root } = mountList({ gap: 10 }, 1000);
  expect(pane.contentHeight).toBe(109_990);
  for (let y = 0; y < 20_000; y += 70) pane.posY = y;
  items.scrollToView(999);
  expect(root.hitTest(5, 499)?.text).toBe('999');
  expect(built.size).toBeLessThanOrEqual(7);

  // Shrinking below the scrolled position must pull the list back to the top, or the remaining
  // cells would be out of view.
  items.numItems = 2;
  expect([pane.posY, items.children.map(cell => cell.text)]).toEqual([0, ['0', '1']]);
  items.numItems = 0;
  expect(items.numChildren).toBe(0);
});

// Runs of random counts and positions are applied to the same list, so that cells left from one
// step can spoil the next.
test('whatever is scrolled and counted, the cells in view are the right ones in the right places', () => {
  const steps = fc.array(fc.tuple(fc.nat(200), fc.nat(9000)), { maxLength: 8 });
  fc.assert(
    fc.property(fc.integer({ min: 1, max: 3 }), steps, (columns, changes) => {
      const { items, pane, root } = mountList({ columns, gap: 10, padding: 5 }, 50);
      for (const [count, position] of changes) {
        items.numItems = count;
        pane.posY = position;
        for (let index = 0; index < count; index += 1) {
          // The centre of a cell is 5 of padding plus half of 100, then 110 per row or column. In
          // three columns, index 4 is centred at 165, 165 before scrolling. The position is read
          // back from the pane, since a value past the end is limited.
          const y = 55 + Math.floor(index / columns) * 110 - pane.posY;
          if (y >= 0 && y < 500) expect(root.hitTest(55 + (index % columns) * 110, y)?.text).toBe(`${index}`);
        }
      }
    }),
    { numRuns: 40 },
  );
});

// Even cells are headings of 40, and odd ones get 50, 150 and 250 in the renderer. Where the
// provider returns undefined, the list's own item is used.
test('cells may be of several kinds and change their height in the renderer', () => {
  const { items, pane } = mountList({}, 0);
  items.itemProvider = index => (index % 2 === 0 ? 'ui://test/Heading' : undefined);
  items.setRenderer(UiComponent, (index, cell) => {
    if (index % 2 === 1) cell.height = index * 50;
  });
  items.numItems = 6;
  expect(items.children.map(cell => cell.y)).toEqual([0, 40, 90, 130, 280, 320]);
  expect(pane.contentHeight).toBe(570);
});

// Two cells and a gap take 220 of 340, which leaves 60 on the left. With four cells the full first
// row fills the width, and the fourth starts at 0 because the block is centred, not each row.
test('a plain list builds all cells at once and centres a short row', () => {
  expect(mountList({}, 30, false).items.numChildren).toBe(30);
  const { items } = mountList({ columns: 3, gap: 20, align: 'center', verticalAlign: 'middle' }, 2, false);
  expect(items.children.map(({ x, y }) => [x, y])).toEqual([
    [60, 200],
    [180, 200],
  ]);
  items.numItems = 4;
  items.resizeToFit();
  expect([items.height, items.children[3].x, items.children[3].y]).toEqual([220, 0, 120]);
});

// Three columns of 100 fit into 370 and leave 35 on each side, though only two cells exist.
test('columns that fit the width stand in its middle, also when only the first have cells', () => {
  const { items } = mountList({ cellWidth: 100, align: 'center', size: [370, 500] }, 2);
  expect(items.children.map(cell => cell.x)).toEqual([35, 135]);
});

// The tap at 250 with the list at 1000 meets 1250, which is item 12. The wheel takes world
// coordinates, so its y counts from the bottom.
test('a drag scrolls, glides, bounces back and clicks nothing; a tap clicks its item', () => {
  const { items, pane, drag, tap, world } = mountList({}, 100);
  const clicked: number[] = [];
  items.onClickItem(index => clicked.push(index));

  drag(50, 100, 50, 140, 4);
  expect(pane.posY).toBeLessThan(0);
  world.advance(2);
  expect(pane.posY).toBe(0);

  drag(50, 400, 50, 200, 10);
  expect(pane.posY).toBe(200);
  world.advance(4);
  expect(pane.posY).toBeGreaterThan(400);
  expect(clicked).toEqual([]);

  pane.posY = 1000;
  tap(50, 250);
  world.wheel({ x: 50, y: 1200 }, -120);
  world.advance(1);
  expect([clicked, pane.posY]).toEqual([[12], 1090]);
});

// The first drag goes 100 sideways and 30 up, so the inner list takes it; the second goes mainly
// up and moves only the outer one.
test('of nested lists the one that lies along the drag scrolls', () => {
  const { items, pane, drag } = mountList({ item: 'ui://test/Shelf' }, 0);
  items.setRenderer(UiComponent, (_index, shelf) => {
    const inner = shelf.child('inner', UiList);
    inner.setVirtual();
    inner.numItems = 20;
  });
  items.numItems = 20;
  const inner = items.child('inner', UiList).scrollPane;
  drag(250, 50, 150, 20, 5);
  expect([inner?.posX, pane.posY]).toEqual([100, 0]);
  drag(250, 90, 240, 30, 5);
  expect([inner?.posX, pane.posY]).toEqual([100, 60]);
});

// Four of the five cells are spare by then and no longer shown, so disposing of the visible
// children alone would leave them behind.
test('a disposed list takes its spare cells along', () => {
  const { items, built } = mountList({}, 5);
  items.numItems = 1;
  items.dispose();
  expect([...built]).toEqual(Array(5).fill(expect.objectContaining({ isDisposed: true })));
});

test('a combo box folds its list out and takes the choice', () => {
  const choices = list('list', { item: 'ui://test/Cell', at: [0, 50], size: [100, 300] });
  const Combo = widget({ size: [100, 50], kind: 'comboBox' }, [text('title', ''), choices]);
  const { view, tap } = mount(panel({}, [instance('combo', 'ui://test/Combo')]), { ...CELLS, Combo });
  const combo = view.child('combo', UiComboBox);
  combo.items = ['甲', '乙'];
  tap(10, 10);
  // The list begins at 50, so 160 falls 110 into it, on the second cell.
  tap(10, 160);
  expect([combo.title, combo.child('list', UiList).visible]).toEqual(['乙', false]);
});
