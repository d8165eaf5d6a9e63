/*
 * Writes the script of the tutorial: which node the player is to tap, what the spirit says, and
 * which event ends a step. GUIDES holds the lessons, RETIRED keeps old ids alive, and ENDS offers
 * the last part of some lessons again under ids of their own. All three are joined into ALL, and
 * each step is then expanded by `on` into a row with its number, its screen and an analytics id.
 * Those ids depend on the order of ALL and on the identity of the step objects, so moving or
 * copying steps has consequences.
 */
import { STATISTICAL_SID } from '@/config/ids/analytics';
import { GUIDE_END_ID, GUIDE_ID } from '@/config/ids/guides';
import type { Rows } from '@/config/tables/list';
import { coach, type GuideStepDesign, on, say, tap } from './rules/guideSteps';

const PLAYER = 'CustomMainPlayerPage';
/**
 * A list, since `about` takes several nodes; one step spreads it together with another node.
 */
const HERO = [`${PLAYER}/nodeSpine`];
const VICTORY = ['PanelGameSettlement/nodeWin', 'PanelGameSettlement/listItems/0'];
const NEW_LEVEL = ['PanelRoleLevelUp/labelLastLevel', 'PanelRoleLevelUp/labelCurLevel'];
/**
 * The three labels that change when a rune stone gains a level. Both lessons that raise a stone
 * point to them.
 */
const STONE_GAIN = ['labelAttriDesc1', 'labelSkillDesc1', 'labelMaterialHave'].map(
  name => `PanelRuneStoneInfoDialog/${name}`,
);
const PRICE = ['labelUpgradeNext', 'labelHave', 'labelNeed'].map(name => `PanelEquipmentInfo/${name}`);
const RUNE = 'CustomMainRuneStonePage';
const RELIC = 'CustomMainRemainsPage';
const CAMP = 'CustomMainCampPage';
/**
 * A message and its argument. One step sends it with `send`, another with `thenSend`.
 */
const TO_HERO_PAGE = ['MSG_CHANGE_MAIN_PAGE', 'ROLE'];
/**
 * Shared by both taps on a rune stone: the step lasts until the stone's dialog has opened, not
 * just until the tap.
 */
const STONE_OPENS = { until: 'PanelRuneStoneInfoDialog/open', tipBelow: true };
/** What has just been won, gained or put on is seen before the spirit speaks again. */
const VICTORY_SECONDS = 1.3;
const GAIN_SECONDS = 1;
/**
 * Holds a step back until the dialog with the new items is closed. It is used right after the free
 * chest and after the hatching, where that dialog would cover the button.
 */
const GOT_ITEMS = { after: ['PanelGetItemDialog/close'] };

// The ends of some lessons, which also stand alone.
const TO_FIRST_REALM = [
  tap('PanelMain/imageFight', '符石强化石用完了？我知道哪里有。', {
    until: 'PanelMain/doClickFight',
    delay: GAIN_SECONDS,
    about: [`${RUNE}/labelFinalAttack`],
  }),
  tap('CustomSecretRealm/buttonSecretRealm', '「秘境」开了，过一阵就会关上。', { tipBelow: true }),
  tap('PanelSecretRealm/buttonEnter', '打倒首领，强化石就归你！', {
    delay: GAIN_SECONDS,
    about: ['PanelSecretRealm/bgRune/children/0'],
  }),
];
/**
 * Closes the lesson on breaking down gear and also runs alone under `GUIDE_END_ID.STRENGTHEN`.
 * Both uses must hold these very objects, because the analytics ids are found by identity.
 */
const STRENGTHEN = [
  tap(`${PLAYER}/nodePart1`, '点一下身上的武器。', {
    until: 'PanelEquipmentInfo/open',
    tipBelow: true,
    about: HERO,
  }),
  tap('PanelEquipmentInfo/buttonUpgrade', '「强化」跟着部位走，换了装备也还在。', { about: PRICE }),
];
/**
 * Starts inside the gemstone panel. The full lesson is already there at this point, while the
 * entry in ENDS first puts a tap that opens the panel.
 */
const SET_STONE = [
  tap('PanelGemstone/slot1', '每种宝石都有自己的位置。', { until: 'PanelGemstone/onClickSlot', tipBelow: true }),
  tap('PanelGemstone/listGemstone/0', '镶上它，出剑就能「吸血」。', { until: 'PanelGemstone/onClickGemstone' }),
];
/**
 * Optional, unlike the steps before it in the lesson on pets. In ENDS a tap on the pet button
 * leads up to it.
 */
const FOLLOW = [tap('PanelPet/buttonFollow', '让它「跟随」你，它会自己出招。', { optional: true })];

/**
 * `endOf` is given only in ENDS and names the lesson whose last part the guide repeats.
 */
type GuideDesign = [id: number, desc: string, steps: GuideStepDesign[], endOf?: number];

/** In the order in which a new player meets them. The code starts those whose first step waits for no event. */
const GUIDES: GuideDesign[] = [
  [
    GUIDE_ID.FIRST_VICTORY,
    '结算',
    [tap('PanelGameSettlement/buttonOk', '捡到的都是你的，收好！', { delay: VICTORY_SECONDS, about: VICTORY })],
  ],
  [
    GUIDE_ID.LEVEL_UP,
    '升级',
    [
      tap(`${PLAYER}/buttonLevelUp`, '经验攒够了！给云起「升一级」吧。', { about: HERO }),
      tap('PanelRoleLevelUp/buttonAttri1', '三选一，「第一项」最划算。', { delay: GAIN_SECONDS, about: NEW_LEVEL }),
    ],
  ],
  [
    GUIDE_ID.EQUIPMENT,
    '穿戴装备',
    [
      tap(`${PLAYER}/listEquips/0`, '赤手空拳可不行，看看这把「剑」。', {
        until: 'PanelEquipmentDetail/open',
        delay: GAIN_SECONDS,
        about: HERO,
      }),
      tap('PanelEquipmentDetail/nodeNew/buttonChange', '「穿戴」上它！', {
        until: 'CustomEquipmentDetail/buttonChange/click',
        about: ['PanelEquipmentDetail/nodeNew/labelFightPower'],
        settles: true,
      }),
      say('带箭头的都比身上的好。穿好了，就去「关卡」出发！', {
        delay: GAIN_SECONDS,
        about: [...HERO, `${PLAYER}/listEquips/0`],
      }),
    ],
  ],
  [
    GUIDE_ID.MARKS,
    '印记',
    [tap('PanelGame/mark3', '「印记」亮了！点一下，使出剑招。', { until: 'CustomMark/doClickMark' })],
  ],
  [
    GUIDE_ID.RUNE_STONES,
    '符石',
    [
      say('三块符石都找到了！', { delay: GAIN_SECONDS }),
      tap(`${RUNE}/nodeRuneStoneSlot1/loaderRuneStone`, '先看看红色的这块。', STONE_OPENS),
      tap('PanelRuneStoneInfoDialog/buttonLevelUp', '符石每升一级，云起都会更强。', { about: STONE_GAIN }),
      ...TO_FIRST_REALM,
    ],
  ],
  [
    GUIDE_ID.DOUBLE_LOOT,
    '秘境翻倍',
    [
      tap('PanelGameSettlement/buttonDouble', '这次我请客，奖励「翻倍」！', {
        delay: VICTORY_SECONDS,
        about: VICTORY,
        settles: true,
      }),
      tap('PanelGameSettlement/buttonOk', '满载而归！', { delay: GAIN_SECONDS, about: VICTORY }),
    ],
  ],
  [
    GUIDE_ID.SECOND_STONE,
    '再升符石',
    [
      tap('PanelMain/imageRune', '带着强化石，回去看看「符石」。', { until: 'PanelMain/doClickRune' }),
      tap(`${RUNE}/nodeRuneStoneSlot2/loaderRuneStone`, '这回轮到蓝色的。', STONE_OPENS),
      tap('PanelRuneStoneInfoDialog/buttonLevelUp', '三块轮着升，最划算。', { about: STONE_GAIN }),
    ],
  ],
  [GUIDE_ID.ATTACK_COMBO, '印记相连', [coach(3, '挨着的同色印记会齐发。点掉别的，凑「三枚红印」！')]],
  [
    GUIDE_ID.CORE_RELIC,
    '核心遗物',
    [
      say('宝箱里那盏灯，是件「核心遗物」。', { delay: GAIN_SECONDS }),
      tap(`${RELIC}/buttonChangeCore`, '把它放到正中间。', { tipBelow: true }),
      tap('PanelCoreRemains/listRemains/0', '选中它。', {
        until: 'PanelCoreRemains/clickItem',
        cancelledBy: 'PanelCoreRemains/close',
      }),
      tap('PanelCoreRemains/buttonChange', '从现在起，出剑会带「落雷」！', { settles: true }),
      say('「试炼之塔」里还有更多。先回去理一理装备。', {
        delay: VICTORY_SECONDS,
        thenSend: TO_HERO_PAGE,
        about: [`${RELIC}/loaderRemainCore`, `${RELIC}/loaderRemainCoreName`],
      }),
    ],
  ],
  [
    GUIDE_ID.BREAK_DOWN,
    '分解与强化',
    [
      tap(`${PLAYER}/buttonBreakDown`, '用不上的装备，一键「分解」成装备强化石。', {
        settles: true,
        send: TO_HERO_PAGE,
        cancelledBy: 'PanelUnlockNewPlayMethod/close',
        about: HERO,
      }),
      ...STRENGTHEN,
    ],
  ],
  [
    GUIDE_ID.CLOTHES,
    '衣坊',
    [
      say('营地里开了一家「衣坊」。', { about: [`${CAMP}/buttonWardrobe`] }),
      tap(`${CAMP}/buttonWardrobe`, '进去瞧瞧。'),
      tap('PanelWardrobe/buttonUnlock', '捡到过的样式可以「领取」，不穿也有加成。', {
        delay: GAIN_SECONDS,
        optional: true,
      }),
    ],
  ],
  [
    GUIDE_ID.RELICS,
    '穿戴遗物',
    [
      tap(`${RELIC}/listItems/0`, '塔里带回了「遗物」，看看这件。', { until: 'PanelRemainDetail/open' }),
      tap('PanelRemainDetail/buttonWear', '八个位置都戴满，符石会强很多。'),
    ],
  ],
  [GUIDE_ID.DEFENCE_COMBO, '防御', [coach(5, '石狮在前，「三枚蓝印」能挡！受伤了就点「绿印」。')]],
  [
    GUIDE_ID.GEMSTONES,
    '宝石',
    [
      tap(`${PLAYER}/buttonGemstone`, '老龟驮来了「宝石」。', { tipBelow: true }),
      tap('PanelGemstone/buttonMenuBox', '先去找金蟾。'),
      tap('PanelGemstone/buttonOpenBoxFree', '它每隔一阵就「免费」吐一颗。'),
      tap('PanelGemstone/buttonMenuMain', '拿去「镶嵌」。', GOT_ITEMS),
      ...SET_STONE,
    ],
  ],
  [
    GUIDE_ID.PETS,
    '宠物',
    [
      tap(`${PLAYER}/buttonPet`, '背包里有颗蛋在动！', { tipBelow: true }),
      tap('PanelPet/buttonHatch', '快「孵化」看看。'),
      tap('PanelPet/buttonMenuCultivate', '是雷团！去小院找它。', GOT_ITEMS),
      ...FOLLOW,
    ],
  ],
  [
    GUIDE_ID.WINGS,
    '羽翼',
    [
      say('「羽阁」开门了。', { about: [`${CAMP}/buttonWing`] }),
      tap(`${CAMP}/buttonWing`, '上去吹吹风。', { tipBelow: true }),
      tap('PanelWing/buttonUnlock', '「解锁」第一对羽翼，用羽毛把它养大。', { optional: true }),
    ],
  ],
];

/** Whoever has completed one of these is spared the guide that took its place, so they must never run. */
const RETIRED = [110, 130, 180, 230].map((id): GuideDesign => [id, '', [say('')]]);

/** Each begins with the way back to where the lesson was broken off. */
const ENDS: GuideDesign[] = [
  [GUIDE_END_ID.STRENGTHEN, '强化', STRENGTHEN, GUIDE_ID.BREAK_DOWN],
  [
    GUIDE_END_ID.SET_GEMSTONE,
    '镶嵌宝石',
    [tap(`${PLAYER}/buttonGemstone`, '那颗「宝石」还没镶上呢。', { tipBelow: true }), ...SET_STONE],
    GUIDE_ID.GEMSTONES,
  ],
  [
    GUIDE_END_ID.PET_FOLLOWS,
    '宠物跟随',
    [tap(`${PLAYER}/buttonPet`, '你的「宠物」还在小院里等着。', { tipBelow: true }), ...FOLLOW],
    GUIDE_ID.PETS,
  ],
  [GUIDE_END_ID.FIRST_REALM, '秘境', TO_FIRST_REALM, GUIDE_ID.RUNE_STONES],
];

/**
 * The order counts, as analytics ids are given by position over all three lists. A step added to a
 * lesson shifts the ids of all new steps behind it, those of RETIRED and ENDS included.
 */
const ALL = [...GUIDES, ...RETIRED, ...ENDS];
/**
 * One flat list of the step objects themselves. Steps shared by a lesson and its end stand in it
 * twice, and `indexOf` finds the first place, so both uses report the same analytics id. An equal
 * copy of a step would get an id of its own.
 */
const STEPS = ALL.flatMap(([, , steps]) => steps);

/** A guide plays in a battle or on the main screen, and in the dialogs over it. */
const screenOf = ([{ nodeUrls }]: GuideStepDesign[]) =>
  nodeUrls.some(url => url.startsWith('view://PanelGame')) ? 'PanelGame' : 'PanelMain';

/** The guides that a new player meets, in that order. */
export const TAUGHT = GUIDES.map(([id]) => id);

export default Object.fromEntries(
  ALL.map(([id, desc, steps, endOf]) => [
    id,
    steps.map((design, index) => ({
      id,
      step: index + 1,
      desc,
      ...(endOf && { endOf }),
      ...on(screenOf(steps), design),
      statistics: STATISTICAL_SID.新手引导步骤统计 + STEPS.indexOf(design),
    })),
  ]),
) satisfies Rows<'guide_db'>;
