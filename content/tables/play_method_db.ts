/*
 * Lists the ways to play that open along the road, with the stage that opens each, its pictures,
 * its text and the target it belongs to. opens builds every row, and byId keys them by id.
 */
import type { PLAY_METHOD } from '@/config/kinds';
import type { Rows } from '@/config/tables/list';
import type { PlayMethodRow } from '@/config/tables/progress';
import { byId, stagePassed, unlockText } from './rules/rows';
import { WING_UNLOCK_STAGE } from './rules/wings';

/**
 * afterStage feeds both the condition and the text shown for it, so the two agree. The id also
 * names the lettering picture, so a new entry needs art under that name.
 */
function opens(
  id: PLAY_METHOD,
  name: string,
  afterStage: number,
  icon: string,
  target: PlayMethodRow['target'],
  desc: string,
): PlayMethodRow {
  return {
    id,
    name,
    unlockCondition: stagePassed(afterStage),
    unlockDesc: unlockText(afterStage),
    icon,
    nameIcon: `art/lettering/${id}`,
    target,
    desc,
  };
}

export default byId([
  opens('RUNE', '符石', 2, 'art/common/tab-rune', 'imageRune', '升级符石，印记的招式会越来越强。'),
  opens('RELIC', '遗物', 3, 'art/common/tab-relic', 'imageRelic', '古物能增强符石，核心遗物还会落雷。'),
  opens('CLOSET', '衣坊', 4, 'art/unlocks/camp-wardrobe', 'imageCamp', '每件衣裳都有加成，不穿也算。'),
  opens('GEMSTONE', '宝石', 6, 'art/common/tab-gemstone', 'nodeGemstoneFlyPos', '镶上宝石，吸血、暴击样样来。'),
  opens('SHOP', '商铺', 8, 'art/unlocks/camp-shop', 'imageCamp', '掌柜支起了凉棚，每天都会补货。'),
  opens('PET', '宠物', 10, 'art/items/item-pet-whelp', 'nodePetFlyPos', '孵化宠物蛋，让小伙伴陪你闯关。'),
  opens('PVP', '擂台', 14, 'art/unlocks/camp-arena', 'imageCamp', '和别的少侠比一场，赢取擂台币。'),
  opens('WING', '羽阁', WING_UNLOCK_STAGE, 'art/unlocks/camp-wings', 'imageCamp', '展开羽翼，打得更疼，伤得更轻。'),
]) satisfies Rows<'play_method_db'>;
