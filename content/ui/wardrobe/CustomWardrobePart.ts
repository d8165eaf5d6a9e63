/*
 * A tab for one kind of clothing, built as two complete looks of which `CC_bSelectCtrl` shows one.
 */
import { FLAG, group, image, text, widget } from '../kit/objects';
import { mapValues } from '../kit/options';
import { color, common, inked, outlined } from '../kit/style';

const NAMES = { WEAPON: '武器', HEADWEAR: '头饰', TOP: '上衣', BOTTOMS: '下装', BOOTS: '鞋子' };

const look = (isChosen: boolean) =>
  group('', { show: { CC_bSelectCtrl: isChosen } }, [
    image('', common(isChosen ? 'tab-on' : 'tab-off'), { fill: true, outset: [4, 4, 4, 6] }),
    text('', NAMES.WEAPON, {
      ...(isChosen ? inked(27) : outlined(27, color.quiet)),
      centerX: 0,
      centerY: 0,
      pages: { CC_partCtrl: mapValues(NAMES, name => ({ text: name })) },
    }),
  ]);

/**
 * The keys of `NAMES` become the pages in their written order, so reordering them changes what a
 * page's index means.
 */
export default widget({ size: [128, 46], controllers: { CC_partCtrl: Object.keys(NAMES), CC_bSelectCtrl: FLAG } }, [
  look(false),
  look(true),
]);
