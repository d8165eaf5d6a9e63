/*
 * Checks what the battle screen draws over the map: blood bars, headings, gains, skill names and
 * the training tools. The tests start a training battle, act through taps or directly on the hero
 * and monsters, then step the game so that the widgets catch up. Positions are compared in
 * interface units with y downwards, while the battle counts y upwards in screen pixels, which is
 * why several checks flip and divide by the scale.
 */
import { expect, onTestFinished, test } from 'vitest';
import { db } from '@/config/db';
import { screen } from '@/engine/screen';
import { CustomBloodBar } from '@/screens/battle/hud/CustomBloodBar';
import { CustomExp } from '@/screens/battle/hud/CustomExp';
import type { PanelGame } from '@/screens/battle/PanelGame';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { present } from '../../systems/startManagers';
import { openTraining, startPlayer } from './openScreen';

/**
 * Counts visible bars only, since the widget of a dead monster stays in the root, hidden, for the
 * next one.
 */
const shownBars = (panel: PanelGame) =>
  panel.nodeBloodBarRoot.children.filter(bar => bar instanceof CustomBloodBar).filter(bar => bar.visible);

async function train() {
  const { game } = await startPlayer();
  return { game, ...(await openTraining(game)) };
}

test('a monster has a bar from its first wound until it dies, and the next one gets the same widget', async () => {
  const { game, panel, battle } = await train();
  for (const [monsterId, page] of [
    ['small', 'monster'],
    ['boss', 'boss'],
  ]) {
    // Stage and monster are chosen first; the tap on the map then puts the monster there.
    battle.willCreateTrainMonsterStageId = 5;
    battle.willCreateTrainMonsterId = monsterId;
    await game.tapAt({ x: 500, y: 800 });
    game.step(2);
    // The monster is there but unhurt, so the single bar is the hero's.
    expect(shownBars(panel)).toHaveLength(1);
    const monster = present(battle.getLiveEnemy());
    // A quarter of the hit points must show as 25 in the bar.
    monster.hp = monster.HP / 4;
    game.step();
    const bar = present(shownBars(panel).find(({ actor }) => actor === monster));
    expect([bar.controllerCategory.selectedPage, bar.progressBarRed.value]).toEqual([page, expect.closeTo(25, 0)]);
    await game.tap('cc_clearMonster');
    game.step(2);
    expect(shownBars(panel)).toHaveLength(1);
  }
  // The hero's bar and one more: the boss took over the widget of the small monster, with another
  // page.
  expect(panel.nodeBloodBarRoot.numChildren).toBe(2);
  expect(game.errors).toEqual([]);
});

test.each([
  [720, 1280],
  [1920, 1080],
  [720, 1900],
])('on a screen of %i by %i the dragged map follows the finger, and the bar its hero', async (width, height) => {
  const { game, panel, battle, hero } = await train();
  game.resize(width, height);
  game.step(0.2);
  const before = battle.toScreen(hero);
  game.drag('CC_nodePanelRoot', 60, 90);
  const after = battle.toScreen(hero);
  // A finger that moves 60 right and 90 down moves the hero by as much. The battle's y falls as he
  // goes down, so the vertical difference is taken the other way round.
  expect((after.x - before.x) / screen.scale).toBeCloseTo(60);
  expect((before.y - after.y) / screen.scale).toBeCloseTo(90);
  const bar = shownBars(panel)[0].localToGlobal();
  expect(bar.x).toBeCloseTo(after.x / screen.scale);
  // Flips the hero's y to count from the top, then goes up by his bloodHeight, where the bar
  // belongs.
  expect(bar.y).toBeCloseTo((height - after.y) / screen.scale - hero.bloodHeight);
});

test('the heading and the marks keep clear of a notch and a home bar, and the map goes on beneath them', async () => {
  const { game, panel } = await train();
  game.step(1);
  const places = () => [panel.labelStageName, panel.mark3, panel.nodePanelRoot].map(part => part.localToGlobal().y);
  const [name, mark, map] = places();
  screen.safeInsets = { top: 88, right: 0, bottom: 60, left: 0 };
  // The insets belong to the shared screen object. They are put back even when an expectation
  // fails, or later tests would be laid out with a notch.
  onTestFinished(() => {
    screen.safeInsets = { top: 0, right: 0, bottom: 0, left: 0 };
  });
  game.resize(720, 1380);
  game.step(0.2);
  // The heading moves down by the notch of 88. The mark follows the lower edge, 100 further down
  // on the longer screen, less 60 for the home bar, so 40 in all. The map stays where it was.
  expect(places()).toEqual([name + 88, mark + 100 - 60, map]);
});

test("the hero's shield follows his hit points in the bar, and his power runs down while he rages", async () => {
  const { game, panel, hero } = await train();
  hero.addShild(hero.HP / 2, 0);
  game.step();
  const [bar] = shownBars(panel);
  // Where the shield begins, as a share of the bar. With full hit points a shield of one half
  // would run past the end, so it is drawn back to start at 0.5. At 0.3 there is room, and it
  // starts right where the red ends.
  const shieldStart = () => (bar.progressBarDun.x - bar.progressBarRed.x) / 114;
  expect(shieldStart()).toBeCloseTo(0.5);
  hero.hp = hero.HP * 0.3;
  game.step();
  expect(shieldStart()).toBeCloseTo(0.3);

  await game.tap('cc_kuang');
  await game.until(() => hero.isInSoulAttach());
  game.step(2);
  const early = bar.progressBarPower.value;
  game.step(1);
  expect(bar.progressBarPower.value).toBeLessThan(early);
  expect(bar.progressBarPower.value).toBeGreaterThan(0);
});

test("the gains for foes who fall at once cover neither one another nor the hero's feet", async () => {
  const { game, panel, battle, hero } = await train();
  // Five gains in the same frame, the case in which they would lie on one another.
  for (let foe = 0; foe < 5; foe++) panel.addExp(hero, 12);
  game.step();
  const gains = panel.nodeHurtValueRoot.children.filter(child => child instanceof CustomExp);
  const lines = gains.map(({ labelExp }) => labelExp.localToGlobal().y).sort((a, b) => a - b);
  const [{ labelExp }] = gains;
  // Sorted from top to bottom, neighbours must be more than one font size apart.
  for (const [index, line] of lines.slice(1).entries()) expect(line - lines[index]).toBeGreaterThan(labelExp.fontSize);
  // The hero's y counted from the top, to compare with the lower edge of the last gain.
  const feet = (screen.frameSize.height - battle.toScreen(hero).y) / screen.scale;
  expect(lines[4] + labelExp.height).toBeLessThan(feet);
});

test("one hero's skill names follow one another", async () => {
  const { game } = await train();
  const name = () => game.panel('PanelGame').child('CC_loaderName', UiLoader).url;
  await game.tap('cc_skillDefence1');
  const first = name();
  // The second skill comes while the first name is still up. That name stays through the first 0.4
  // seconds, the second has replaced it by 0.7, and by 1.3 both are gone.
  await game.tap('cc_skillHp1');
  game.step(0.4);
  expect(name()).toBe(first);
  game.step(0.3);
  expect(name()).not.toBe(first);
  game.step(0.6);
  expect(game.isShown('CustomSkillName')).toBe(false);
});

test('the training tools hide themselves and the marks, and leave without a result', async () => {
  const { game } = await train();
  await game.tap('cc_markSwitch');
  await game.tap('cc_hide');
  // The one text left is that of the button which brings the tools back.
  expect([game.texts('cc_training'), game.isShown('CustomMark')]).toEqual([['隐藏'], false]);
  await game.tap('cc_hide');
  expect(game.texts('cc_training')).toHaveLength(20);
  await game.tap('cc_exit');
  // The main screen comes directly, with no settlement in between.
  expect(game.panels[0]).toBe('PanelMain');
  expect(game.errors).toEqual([]);
});

test('every monster that the picker lists comes, also one that the map of its stage does not have', async () => {
  const { game, battle } = await train();
  // The picker's rows follow the key order of this table, so an index here is also the row to tap.
  const listed = Object.keys(present(db.getMap_from_monster_db(1)));
  for (const index of listed.keys()) {
    await game.tap('cc_addMonster');
    await game.tap('PanelPickerBig/CC_listItems/0');
    // The same panel shows stages first and monsters afterwards. Without this wait the next tap
    // could still hit a stage.
    await game.until(() => game.texts().includes(listed[index]));
    await game.rest();
    await game.tap(`PanelPickerBig/CC_listItems/${index}`);
    await game.tapAt({ x: 500, y: 800 });
  }
  expect([battle.getMonsters().map(monster => monster.id), game.errors]).toEqual([listed, []]);
});

test('the pickers summon one monster of the chosen stage, and give and take a trait', async () => {
  const { game, battle, hero } = await train();
  await game.tap('cc_addMonster');
  await game.tap('PanelPickerBig/CC_listItems/0');
  await game.until(() => battle.willCreateTrainMonsterStageId > 0);
  await game.rest();
  await game.tap('PanelPickerBig/CC_listItems/0');
  await game.tapAt({ x: 500, y: 800 });
  // The choice is used up by the first tap on the map, so this second one adds nothing.
  await game.tapAt({ x: 400, y: 900 });
  expect(battle.getMonsters()).toHaveLength(1);

  const traits = Object.values(db.get_relic_charact_db());
  // Not every trait has a skill, and without one there would be no entry to look for on the hero.
  const index = traits.findIndex(({ skillId }) => skillId);
  const { entryId, uuid } = present(db.get_from_skill_db(traits[index].skillId, 1));
  for (const [picked, bHeld] of [
    [index, true],
    [traits.length, false],
  ] as const) {
    await game.tap('cc_relicSkill');
    const { listItems } = game.panel('PanelPickerBig');
    // The row must be scrolled into view first, as the list may have no child for a row outside
    // it.
    listItems.scrollToView(picked);
    await game.tap(present(listItems.children.find(row => listItems.indexOfCell(row) === picked)));
    expect(hero.getEntryObj(entryId, uuid) !== undefined).toBe(bHeld);
  }
  expect(game.errors).toEqual([]);
});
