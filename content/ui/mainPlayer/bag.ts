import { CELL } from '../base/cells';
import { tabbedFrame } from '../kit/frames';
import { type Child, type ComponentOptions, graph, group, image, type ListOptions, list } from '../kit/objects';
import { color } from '../kit/style';

/** The panel at the foot of a main page. It keeps its upper edge and grows with the screen. */
export const bagPanel = (children: Child[], options: ComponentOptions = {}) =>
  group('', { left: 10, right: 10, top: 662, bottom: 128, ...options }, [
    tabbedFrame(),
    // Covers the paper's inner line, which the cells would run over.
    graph('', { fill: [21, 65, 21, 21], radius: 6, color: color.paper }),
    image('', 'ui://mainPlayer/watermark', { left: 20, right: 20, bottom: 22, height: 310 }),
    children,
  ]);

/** The cells on the paper of `bagPanel`, in as many columns as fit. */
export const bagList = (name: string, item: string, options: Partial<ListOptions> = {}) =>
  list(name, {
    item,
    fill: [20, 64, 20, 20],
    cellWidth: CELL,
    align: 'center',
    gap: [14, 9],
    padding: [19, 13, 19, 12],
    ...options,
  });
