/*
 * Builds the test menu, whose entries change the clock, the record, the player's goods and the
 * battle switches. Some act through the managers or the cheats, some flip flags in `Const` and
 * `battleDebug`, and some open a second menu built from the tables in `db`. Entries made with
 * `entry` close the menu when tapped, and those made with `repeatable` leave it open for another
 * tap.
 */
import { ALL_MAPS, SceneMapEditer } from '@/battle/actor/mapTool/SceneMapEditer';
import { battleDebug } from '@/battle/stage/battleDebug';
import { GameController } from '@/battle/stage/GameController';
import { ATTRIBUTE, Const, GAME_MODE } from '@/config/Const';
import { CopManager } from '@/config/CopManager';
import { db } from '@/config/db';
import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { isMaterialMode } from '@/systems/rules/switches';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import {
  addAllRelics,
  addLevels,
  askToResetRecord,
  clearFollowPetSkills,
  grant,
  setRealmTimeLeft,
  unlockEverything,
} from './cheats';
import { entry, openMenu, repeatable } from './menus';
import type { RecordClipboard } from './RecordClipboard';

/**
 * In seconds: 24 * 60 * 60.
 */
const DAY = 86_400;
/**
 * In seconds: 30 * 60.
 */
const HALF_HOUR = 1800;
const CHEST_AD_CHANCES = '1007';
const REALM_TEMPLATE = 3001;

/**
 * The clipboard is passed in because the import and export entries must use the same one that
 * `mgrDebug` has set listening.
 */
export const testEntries = (clipboard: RecordClipboard) => [
  entry('显示debug', showDebug),
  entry('pejz', askToResetRecord),
  entry('打开战斗日志', flipFightLog),
  entry('导出存档', () => clipboard.exportRecord()),
  entry('导入存档', () => clipboard.requestImport()),
  repeatable('服务器天+1', () => mgrGameTimer.addServerTime(DAY)),
  repeatable('服务器天-1', () => mgrGameTimer.addServerTime(-DAY)),
  repeatable('服务器小时+0.5', () => mgrGameTimer.addServerTime(HALF_HOUR)),
  repeatable('服务器小时-0.5', () => mgrGameTimer.addServerTime(-HALF_HOUR)),
  entry('打开添加物品弹窗', () => ViewManager.openPanel(Panels.PanelPickerAddItem)),
  entry('导出地图寻路配置', pickMap),
  entry('打桩', startTraining),
  entry('怪物攻击和索敌范围可视化', () => flip('bCanDrawMonsterRange')),
  entry('主角攻击和索敌范围可视化', () => flip('bCanDrawRoleRange')),
  entry('解锁所有功能', unlockEverything),
  entry('十倍攻击血量(可重复叠加)', () => strengthenHero(10)),
  entry('加速3倍', () => flipSpeed(3)),
  entry('加速5倍', () => flipSpeed(5)),
  entry('加速1000倍', () => flipSpeed(1000)),
  entry('添加所有遗物', addAllRelics),
  repeatable('等级加10', () => addLevels(10)),
  repeatable('等级加100', () => addLevels(100)),
  repeatable('增加加速使用次数1', () => mgrGame.addGameSpeedAdCount()),
  entry('切换达人/正常', flipMaterialMode),
  entry('添加所有宝石', () => mgrGemstone._debugAddAllGemstone()),
  entry('增加视频宝箱次数10', () => grant([CHEST_AD_CHANCES], 10)),
  entry('添加指定品阶装备', pickEquipmentQuality),
  entry('切换当前最新关卡', pickStage),
  entry('装备槽全满级', () => mgrEquipment._debugEquipmentMaxLevel()),
  entry('符石全满级', () => mgrTreasure._debugRuneMaxLevel()),
  entry('翅膀满级', () => mgrWing._debugWingMaxLevel()),
  entry('遗物全满级', () => mgrRelic._debugRelicMaxLevel()),
  entry('人物满级', () => addLevels(3000)),
  entry('无敌', () => flip('bInvincible')),
  entry('清除跟随宠物被动技能', clearFollowPetSkills),
  entry('获得所有宠物被动技能', () => grant(Object.keys(db.get_pet_skill_db()), 1)),
  entry('生成秘境', () => mgrSecretRealm.tryTriggerSecretRealm(1, REALM_TEMPLATE)),
  entry('设置秘境只剩10秒', () => setRealmTimeLeft(10)),
];

/**
 * The statistics are only ever switched on here, while the layer flag flips with each tap.
 */
function showDebug(): void {
  director.showStats = true;
  Const.GAME_LAYER_DEBUG = !Const.GAME_LAYER_DEBUG;
}

/**
 * Each flag flips on its own. `mgrDebug.init` starts them equal, and flipping both keeps them so.
 */
function flipFightLog(): void {
  Const.FIGHT_LOG_DEBUG = !Const.FIGHT_LOG_DEBUG;
  Const.DETECTION_DEBUG = !Const.DETECTION_DEBUG;
}

/**
 * The type admits only the switches whose names begin with "b", which keeps numbers such as
 * `gameTimeScale` from being negated.
 */
function flip(flag: keyof typeof battleDebug & `b${string}`): void {
  battleDebug[flag] = !battleDebug[flag];
}

/**
 * One value serves all the speed entries, so they exclude each other: from 3, a tap on 5 gives 5,
 * and a second tap on 5 gives 0.
 */
function flipSpeed(speed: number): void {
  battleDebug.gameTimeScale = battleDebug.gameTimeScale === speed ? 0 : speed;
}

function flipMaterialMode(): void {
  // Read once before the change, so that the tip and the new setting follow from the same state.
  const wasOn = isMaterialMode();
  mgrTip.showMsgTip(wasOn ? '关闭达人开关' : '打开达人开关');
  CopManager.setRemoteCops({ b_douyin_material: String(!wasOn) });
}

/** In the battles to come, and in the one that runs. */
function strengthenHero(factor: number): void {
  // Multiplied rather than set, so taps add up: from 1 to 10, then to 100.
  battleDebug.attackHpScale *= factor;
  // Outside a battle there may be no hero, and then only the scale changes.
  const hero = GameController.ins?.role;
  // The running hero gets the factor alone, not the whole scale, since his base values already
  // hold the earlier taps: 50 becomes 500, then 5000.
  for (const key of [ATTRIBUTE.ATTACK, ATTRIBUTE.HP]) {
    hero?.updateBaseAttribute(key, hero.getBaseAttributeByKey(key) * factor);
  }
}

function startTraining(): void {
  // The panels close only when the map has arrived, so the player keeps the old screen while it
  // loads.
  BattleLoader.load({ mapUrl: 'cfg/stages/MapTest' }, stageMapJson => {
    ViewManager.closeAllPanels();
    ViewManager.openPanel(Panels.PanelGame, { stageMapJson, stageId: 1, gameMode: GAME_MODE.TRAINING });
  });
}

function pickMap(): void {
  // Each row carries its own template id into the map tool; the row added last passes `ALL_MAPS`
  // instead.
  const maps = Object.keys(db.get_stage_module_db()).map(id => entry(`地图模版${id}`, () => openMapTool(id)));
  openMenu('导出地图寻路', [...maps, entry('导出所有地图模版', () => openMapTool(ALL_MAPS))]);
}

function openMapTool(navigationStageId: string): void {
  ViewManager.closeAllPanels(true);
  ViewManager.enterScene(new SceneMapEditer({ navigationStageId }));
}

function pickEquipmentQuality(): void {
  const pieces = Object.values(db.get_equipment_db());
  // The set drops repeats, and the comparison sorts by number: 3, 10, 2, 3 becomes 2, 3, 10, where
  // the default sort would put 10 first.
  const qualities = [...new Set(pieces.map(piece => piece.quality))].sort((a, b) => a - b);
  const entries = qualities.map(quality =>
    entry(`装备品阶${quality}`, () => {
      // Adds one of each piece of this quality, not one picked from among them.
      for (const piece of pieces) if (piece.quality === quality) mgrEquipment.addEquipment(piece.id);
    }),
  );
  openMenu('添加指定品阶装备', entries);
}

/**
 * Offers each stage of the table, in the table's order, whether or not the player has reached it.
 */
function pickStage(): void {
  const stages = Object.values(db.get_stage_db());
  const entries = stages.map(({ mapId }) => entry(`关卡${mapId}`, () => mgrGameStage._debugSetStageId(mapId)));
  openMenu('切换当前最新关卡', entries);
}
