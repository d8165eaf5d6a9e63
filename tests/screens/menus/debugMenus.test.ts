/*
 * Taps through the two debug menus and checks that each entry does what its row in a table says. A
 * table maps the entry's label to an effect: what to read, what it must become, and what has to be
 * prepared. One generic test runs all the rows, and another compares the labels with the open
 * menu, so a new entry needs a row. Further tests cover what such a table can't express: switches
 * across a reset and a restart, a battle that is already running, faulty imports and key events.
 */
import { describe, expect, test } from 'vitest';
import { battleDebug } from '@/battle/stage/battleDebug';
import { GameController } from '@/battle/stage/GameController';
import { Const, GAME_MODE } from '@/config/Const';
import { db } from '@/config/db';
import { PLAY_METHOD } from '@/config/kinds';
import { director } from '@/engine/director';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { packRecordText } from '@/foundation/record/recordExport';
import { Storage } from '@/foundation/Storage';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { mgrDebug } from '@/screens/modes/debug/mgrDebug';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRelic, RELIC_PART_2_SLOT } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { isMaterialMode } from '@/systems/rules/switches';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import type { Game } from '../../../tools/headless/Game';
import { startGame } from '../../../tools/headless/startGame';
import { adoptPet, wearAllRuneStones, wearNewRelic } from '../../systems/growHero';
import { sees } from '../taps';
import { Clipboard, pick } from './helpers';

/**
 * One row of a menu table. `read` must differ from `to` before the tap and match it within three
 * seconds afterwards, so an entry whose goal is already met at the start needs a `prepare`.
 */
interface Effect {
  /** What the entry acts on. */
  read: (game: Game, clipboard: Clipboard) => unknown;
  /** What that is after the tap, and must not have been before. */
  to: unknown;
  /**
   * Runs before the first reading and may fill the clipboard.
   */
  prepare?: (clipboard: Clipboard) => unknown;
  /** The entry of the sub-menu, or the answer to the question. */
  next?: string;
  /**
   * Whether the menu is still open after the tap; without it the menu is expected to close.
   */
  staysOpen?: boolean;
  /** What is logged because a test runs no file server. */
  errors?: string[];
}

/**
 * Takes the first pair of part and slot, so that the relic worn below fits the slot that is read.
 */
const [[RELIC_TYPE, RELIC_SLOT]] = Object.entries(RELIC_PART_2_SLOT);
const amountOf = (itemId: string) => mgrItems.getItemAmount(itemId);
/**
 * The table's keys double as item ids. An empty table would count as owned.
 */
const ownsAll = (table: object) => Object.keys(table).every(itemId => amountOf(itemId) > 0);
/**
 * Takes away what the player already has, so that afterwards the amount equals the gift: 300 owned
 * become 0 and then 5000, not 5300.
 */
const grants = (to: number, ...itemIds: string[]): Effect => ({
  prepare: () => itemIds.map(itemId => mgrItems.addItemAmount(itemId, -amountOf(itemId))),
  read: () => itemIds.map(amountOf),
  to: itemIds.map(() => to),
});
/**
 * Reads the shift between the game's time, in seconds, and the world's clock, in milliseconds.
 * Rounding to whole minutes absorbs small delays: 86,400.4 seconds give 1440 minutes and thus
 * 86,400 again.
 */
const movesClock = (to: number): Effect => ({
  read: game => Math.round((mgrGameTimer.getRealWorldTime() - game.world.clock.now() / 1000) / 60) * 60,
  to,
  staysOpen: true,
});
/**
 * A new player is at level 1, so ten more make 11.
 */
const reachesLevel = (to: number, staysOpen = false): Effect => ({ read: () => mgrRole.getLevel(), to, staysOpen });
const setsSpeed = (to: number): Effect => ({ read: () => battleDebug.gameTimeScale, to });
/**
 * The tests start at stage 3, which makes a fall to 1 visible. The reset asks for confirmation,
 * and there the value of `next` merely has to be present: the prompt is answered by its button,
 * not by this text.
 */
const resets: Effect = { read: () => mgrGameStage.curStage, to: 1, next: '确定' };
const addsRelics: Effect = { read: () => ownsAll(db.get_relic_db()), to: true };
/**
 * Without a realm the start counts as 0 and the result is far below zero, so it can't be mistaken
 * for the expected ten seconds.
 */
const realmSecondsLeft = () =>
  (mgrSecretRealm.curSecretRealmInfo?.startTime ?? 0) +
  mgrSecretRealm.baseConfig.duration -
  mgrGameTimer.getRealWorldTime();

/**
 * The order of the keys matters, because the menu is compared with them as a list.
 */
const TEST_MENU: Record<string, Effect> = {
  显示debug: { read: () => [director.showStats, Const.GAME_LAYER_DEBUG], to: [true, true] },
  pejz: resets,
  打开战斗日志: { read: () => [Const.FIGHT_LOG_DEBUG, Const.DETECTION_DEBUG], to: [true, true] },
  导出存档: { read: (_game, clipboard) => clipboard.text === WillResetRecordManager.exportRecord(), to: true },
  导入存档: {
    // Changes just the role within the current record and keeps the rest, so the level of 7 can
    // come only from the import. It also shows that plain JSON is accepted, not just an exported
    // text.
    prepare: clipboard => {
      const { MAIN, ...rest } = Storage.record;
      clipboard.text = JSON.stringify({ MAIN: { ...MAIN, mgrRole: { level: 7 } }, ...rest });
    },
    read: () => mgrRole.getLevel(),
    to: 7,
  },
  '服务器天+1': movesClock(86_400),
  '服务器天-1': movesClock(-86_400),
  '服务器小时+0.5': movesClock(1800),
  '服务器小时-0.5': movesClock(-1800),
  打开添加物品弹窗: { read: game => game.panels, to: ['PanelPickerAddItem'] },
  导出地图寻路配置: {
    next: '地图模版2',
    read: () => ViewManager.isSceneRunning('SceneMapEditer'),
    to: true,
    errors: ['链接存档服务器失败!'],
  },
  打桩: { read: () => GameController.ins?.MODE, to: GAME_MODE.TRAINING },
  怪物攻击和索敌范围可视化: { read: () => battleDebug.bCanDrawMonsterRange, to: true },
  主角攻击和索敌范围可视化: { read: () => battleDebug.bCanDrawRoleRange, to: true },
  解锁所有功能: {
    // Both are needed: the stage moves to 21, and no method may be left locked.
    read: () => [mgrGameStage.curStage, Object.values(PLAY_METHOD).every(id => mgrPlayMethod.isPlayMethodUnlocked(id))],
    to: [21, true],
  },
  '十倍攻击血量(可重复叠加)': { read: () => battleDebug.attackHpScale, to: 10 },
  加速3倍: setsSpeed(3),
  加速5倍: setsSpeed(5),
  加速1000倍: setsSpeed(1000),
  添加所有遗物: addsRelics,
  等级加10: reachesLevel(11, true),
  等级加100: reachesLevel(101, true),
  增加加速使用次数1: { read: () => mgrGame.getGameSpeedAdCount(), to: 1, staysOpen: true },
  '切换达人/正常': { read: isMaterialMode, to: true },
  添加所有宝石: {
    read: () => mgrGemstone.getGemstones().length === Object.keys(db.get_gemstone_db()).length,
    to: true,
  },
  增加视频宝箱次数10: grants(10, '1007'),
  添加指定品阶装备: {
    next: '装备品阶3',
    // The comparison yields 1 for quality 3 and 0 otherwise, so there must be one piece of each
    // kind of that quality and none of the others.
    read: () => Object.values(db.get_equipment_db()).every(({ id, quality }) => amountOf(id) === Number(quality === 3)),
    to: true,
  },
  切换当前最新关卡: { next: '关卡42', read: () => mgrGameStage.curStage, to: 42 },
  装备槽全满级: { read: () => [...new Set(Object.values(mgrEquipment.equipmentSlotLevels))], to: [100] },
  符石全满级: { prepare: wearAllRuneStones, read: () => mgrTreasure.getTreasureDataBySlotId(1)?.param.level, to: 100 },
  翅膀满级: { read: () => mgrWing.getLevel(), to: 90 },
  遗物全满级: {
    prepare: () => wearNewRelic(RELIC_SLOT, `relic_${RELIC_TYPE}_6`),
    read: () => mgrRelic.getRelicDataBySlot(RELIC_SLOT)?.param.level,
    to: 100,
  },
  人物满级: reachesLevel(3000),
  无敌: { read: () => battleDebug.bInvincible, to: true },
  清除跟随宠物被动技能: {
    // Gives the pet a skill first; without one there would be nothing to clear and the reading
    // would already be 0.
    prepare: () => adoptPet('pet_12').param.skillIds.push(Object.keys(db.get_pet_skill_db())[0]),
    read: () => mgrPet.getFollowPet()?.param.skillIds.length,
    to: 0,
  },
  获得所有宠物被动技能: { read: () => ownsAll(db.get_pet_skill_db()), to: true },
  生成秘境: { read: () => mgrSecretRealm.getSecretRealm()?.templateId, to: 3001 },
  设置秘境只剩10秒: {
    prepare: () => mgrSecretRealm.tryTriggerSecretRealm(1, 3001),
    // Rounded, since the countdown goes on between the tap and the reading.
    read: () => Math.round(realmSecondsLeft()),
    to: 10,
  },
};

/**
 * Shares some effects with the other menu, but the same label can behave differently: here a gain
 * of 100 levels closes the menu. The reset also has to leave nothing on screen except the request
 * to restart.
 */
const MATERIAL_MENU: Record<string, Effect> = {
  增加10000经验: grants(10_000, '6'),
  增加1000000金币: grants(1_000_000, '2'),
  增加100000装备强化石: grants(100_000, '11'),
  增加100000遗物强化石: grants(100_000, '13'),
  增加10000强化保护券: grants(10_000, '16'),
  增加100000符石强化石: grants(100_000, '21'),
  添加所有遗物: addsRelics,
  添加羽毛5000: grants(5000, '32'),
  添加炽天使之羽5000: grants(5000, '33'),
  添加高级技能卡5000: grants(5000, '44', '45', '46'),
  添加宠物蛋各种5000: grants(5000, 'pet_egg_1', 'pet_egg_2', 'pet_egg_3'),
  添加宠物碎片5000: grants(5000, '41', '42', '43'),
  添加宠物饼干5000000: grants(5_000_000, '27'),
  添加宠物币5000000: grants(5_000_000, '28'),
  等级加100: reachesLevel(101),
  pejz: { ...resets, read: game => [mgrGameStage.curStage, game.texts()], to: [1, ['请重启游戏使用新存档！']] },
};

async function start() {
  const clipboard = new Clipboard();
  const game = await startGame({ stage: 3, host: [clipboard] });
  // Opens the test menu anew for every entry, because many entries close it. The short step and
  // the rest let the effect settle before the caller looks.
  const run = async (name: string) => {
    mgrDebug.showDebugEnters();
    await pick(game, name);
    game.step(0.1);
    await game.rest();
  };
  return { game, clipboard, run };
}

describe.each([
  ['测试入口', TEST_MENU, () => mgrDebug.showDebugEnters()],
  ['游戏内', MATERIAL_MENU, () => mgrDebug.showDouyinMaterialEntries()],
])('the menu %s', (title, effects, open) => {
  test('has these entries and no others', async () => {
    const { game } = await start();
    open();
    const { context } = game.panel('PanelPickerBig');
    // Compares title, labels and order in one go, so a missing, extra or moved entry fails.
    expect([context.title, ...context.datas.map(({ name }) => name)]).toEqual([title, ...Object.keys(effects)]);
  });

  test.each(Object.entries(effects))(
    '%s',
    async (name, { prepare, read, to, next, staysOpen = false, errors = [] }) => {
      const { game, clipboard } = await start();
      prepare?.(clipboard);
      game.step(0.1);
      // Clears away whatever the start or the preparation has opened, so the panels seen later
      // belong to the entry.
      ViewManager.closeAllPanels(true);
      // Guards against a row that would pass even if the entry did nothing.
      expect(read(game, clipboard)).not.toEqual(to);

      open();
      await pick(game, name);
      // A second choice comes either as a prompt, answered by its button, or as a sub-menu, where
      // the entry is looked up by name.
      if (next) await (game.panels.includes('PanelPrompt') ? game.tap('cc_button1') : pick(game, next));
      // Arrays are compared by their JSON, as two arrays with equal contents are not identical.
      await game.until(() => JSON.stringify(read(game, clipboard)) === JSON.stringify(to), 3);
      expect(game.panels.includes('PanelPickerBig')).toBe(staysOpen);
      // An entry without listed errors must log none.
      expect(game.errors).toEqual(errors);
    },
  );
});

test('a speed is switched off by its own entry, and the switches outlast a reset but not a restart', async () => {
  const { game, run } = await start();
  // Speed 5 replaces speed 3, and the same entry chosen again switches it off, which is why the
  // scale ends at 0.
  for (const name of ['加速3倍', '加速5倍', '加速5倍', '无敌', '打开战斗日志']) await run(name);
  WillResetRecordManager.resetAllRecord();
  expect([battleDebug.gameTimeScale, battleDebug.bInvincible, Const.FIGHT_LOG_DEBUG]).toEqual([0, true, true]);
  await game.restart();
  expect([battleDebug.bInvincible, Const.FIGHT_LOG_DEBUG]).toEqual([false, false]);
});

test('tenfold strength also reaches the hero of the running battle', async () => {
  const { game, run } = await start();
  await run('打桩');
  // The strength may be read only once the hero exists; before that both values would fall back to
  // 0, and ten times 0 would match anything left at 0.
  await game.until(() => GameController.ins?.role);
  const strength = () => [GameController.ins?.role?.ATTACK ?? 0, GameController.ins?.role?.HP ?? 0];
  const before = strength();
  await run('十倍攻击血量(可重复叠加)');
  expect(strength()).toEqual(before.map(value => expect.closeTo(value * 10)));
});

describe('an import', () => {
  test('brings back what was exported, with the progress of the tutorial, and opens the main screen', async () => {
    const { game, run } = await start();
    mgrItems.addItemAmount('2', 123);
    GuideManager.manualMarkComplete(130);
    await run('导出存档');
    // Wipes the progress after the export, so what is found later must have come from the
    // clipboard.
    WillResetRecordManager.resetAllRecord();
    expect(GuideManager.isGuideCompleted(130)).toBe(false);

    await run('导入存档');
    expect([amountOf('2'), mgrGameStage.curStage, GuideManager.isGuideCompleted(130)]).toEqual([123, 3, true]);
    expect(game.panels).toContain('PanelMain');
    expect(game.errors).toEqual([]);
  });

  test('takes no clipboard answer that it did not ask for', async () => {
    const { game, clipboard, run } = await start();
    // The export is made before the 5 coins arrive. An import by mistake would therefore bring
    // back the older amount and show itself.
    await run('导出存档');
    mgrItems.addItemAmount('2', 5);
    game.host?.tell('/c/getClipboardDataResult', { code: 1, clipboardData: clipboard.text });
    // Asks the host for the clipboard without going through the import entry, so a regular answer
    // arrives that no import is waiting for.
    SdkBridgeTavoSDKV7.getClipboardData();
    game.step(0.1);
    expect(amountOf('2')).toBe(5);
  });

  // Each case turns a valid export into a text that must be refused; the first three ignore the
  // export. The last one is well-formed but carries nine million spaces of padding.
  test.each<[string, (exported: string) => string]>([
    ['nothing', () => ''],
    ['other words', () => 'hello'],
    ['broken JSON', () => '{"MAIN":'],
    ['a record that is cut off', exported => exported.slice(0, exported.length / 2)],
    ['a record that swells', () => packRecordText(JSON.stringify({ ...Storage.record, pad: ' '.repeat(9e6) }))],
  ])('of %s is logged and changes nothing', async (_name, textOf) => {
    const { game, clipboard, run } = await start();
    // Keeps the object itself: the check below is for identity, so even an equal copy put in its
    // place would fail.
    const { record } = Storage;
    clipboard.text = textOf(WillResetRecordManager.exportRecord());
    await run('导入存档');
    expect(Storage.record).toBe(record);
    expect(game.panels).toEqual([]);
    expect(game.errors).toHaveLength(1);
  });
});

test('the material mode says which way it was switched', async () => {
  const { game, run } = await start();
  await run('切换达人/正常');
  await sees(game, '打开达人开关');
  await run('切换达人/正常');
  await sees(game, '关闭达人开关');
  expect(isMaterialMode()).toBe(false);
});

// Left-hand modifiers go in front of the key in a fixed order, however they were pressed, while
// the right control key is heard under its own name. Both kinds of digit key give the same digit.
// Ctrl+G also cancels the guide, but not when Alt is held.
test.each([
  [['SHIFT_LEFT', 'CTRL_LEFT', 'KEY_A'], ['ctrl+shift+a']],
  [['NUM_1'], ['1']],
  [['CTRL_LEFT', 'DIGIT_1'], ['ctrl+1']],
  [['CTRL_RIGHT'], ['CTRL_RIGHT']],
  [['CTRL_LEFT', 'ALT_LEFT', 'KEY_G'], ['ctrl+alt+g']],
  [
    ['CTRL_LEFT', 'KEY_G'],
    ['cancel', 'ctrl+g'],
  ],
])('the keys %s are heard once, also after a reset', async (keys, expected) => {
  const { game } = await start();
  // A reset must not leave a second key handler behind; the list of heard events would then
  // contain doubles.
  WillResetRecordManager.resetAllRecord();
  const heard: string[] = [];
  MsgHandler.registerListeners(
    { bCallerValid: true },
    {
      MSG_CANCEL_GUIDE: () => heard.push('cancel'),
      MSG_DEBUG_KEY_DOWN: key => heard.push(key),
      MSG_DEBUG_KEY_UP: key => heard.push(`up ${key}`),
    },
  );
  game.world.key(...keys);
  game.world.key('ESCAPE');
  // The release repeats the last expected name, so the cancel message has no counterpart. Escape
  // follows to show that the modifiers don't stick to the next key.
  expect(heard).toEqual([...expected, `up ${expected.at(-1)}`, 'ESCAPE', 'up ESCAPE']);
});
