/*
 * Takes pets through hatching, growth, lessons and a battle, and checks the items that each of
 * these costs or gives back. openNest starts at the eggs with the given items, openYard with one
 * pet already raised, and openLesson goes on from there to the learning dialog. Several actions
 * run over time: an egg is paid when it opens, while a lesson changes the pet at once and the
 * dialog shows it later. Many tests therefore compare the stored data with the screen at chosen
 * moments, and tap in between to see what is refused.
 */
import { describe, expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { PetParam } from '@/config/ItemData';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { rewardedAds } from '@/host/rewardedAds';
import { CustomPetItem } from '@/screens/growth/pets/cultivate/CustomPetItem';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTip } from '@/ui/tips/mgrTip';
import { reach } from '../../../tools/headless/findObjects';
import type { Game } from '../../../tools/headless/Game';
import { type GameOptions, startGame } from '../../../tools/headless/startGame';
import { enterIn } from '../../battle/enter';
import { adoptPet } from '../../systems/growHero';
import { present } from '../../systems/startManagers';
import { SHADE, sees, takeItems } from '../taps';

/**
 * Both are used up in raising a pet and are refunded by a reset. Shards also come from eggs, ten
 * in place of a pet.
 */
const BISCUIT = '27';
const SHARD = '41';
/**
 * The order matches the buttons: CC_buttonEgg1 chooses the first, CC_buttonEgg3 the last.
 */
const [BAMBOO_EGG, FROST_EGG, THUNDER_EGG] = ['pet_egg_1', 'pet_egg_2', 'pet_egg_3'];
const BEST_BOOK = ITEM_ID.PET_SKILL_BOOK3;

async function openNest(items: Record<string, number>): Promise<Game> {
  const game = await startGame({ items });
  await game.open('PanelPet');
  await game.tap('CC_buttonMenuHatch');
  return game;
}

/** A pet that has learnt `skillCount` skills, on its page. */
async function openYard(param: Partial<PetParam>, skillCount = 0, options: GameOptions = {}) {
  const game = await startGame(options);
  const pet = adoptPet('pet_1');
  Object.assign(pet.param, param);
  // One book is added for each lesson, so the lessons use up what was added. The param is set
  // before them because the star level decides how many skill slots are open.
  mgrItems.addItemAmount(ITEM_ID.PET_SKILL_BOOK1, skillCount);
  for (let learnt = 0; learnt < skillCount; learnt++) mgrPet.tryLearnSkill(pet, ITEM_ID.PET_SKILL_BOOK1, []);
  await takeItems(game);
  return { game, pet, panel: await game.open('PanelPet') };
}

test('a pet is hatched, raised, taught and taken into battle', async () => {
  const game = await openNest({ [BAMBOO_EGG]: 1, [BISCUIT]: 9999, [SHARD]: 10, [BEST_BOOK]: 1 });
  // Read before there is a pet, so that the hero's higher ATTACK in battle at the end can be put
  // down to it.
  const attackBefore = Number(mgrRole.getBatchData().baseData.ATTACK);
  await game.tap('CC_buttonHatch');
  await takeItems(game);
  expect(game.texts('CC_buttonEgg1')).toEqual(['x0']);

  await game.tap('CC_buttonMenuCultivate');
  await game.tap('CC_buttonFollow');
  expect(game.texts('CC_buttonFollow')).toEqual(['跟随中']);
  await game.until(() => game.isShown('CustomFightPowerChange'), 1);
  // The button goes away at level 20, where a star is needed before the next level; that ends the
  // loop and makes the star button the next tap.
  while (game.isShown('CC_buttonUpgrade')) await game.tap('CC_buttonUpgrade');
  await game.tap('CC_buttonUpStar');
  await game.tap('CC_petSkill1');
  await game.tap('PanelPetLearn/CC_buttonLearn');
  await game.tapAt(SHADE);
  const [pet] = mgrPet.getAllPets();
  // The same slot answers differently now: empty, it led to the learning dialog; filled, it shows
  // the tip of its skill.
  await game.tap('CC_petSkill1');
  expect(game.texts('CC_nodeSkillTip')).toContain(db.get_from_pet_skill_db(pet.param.skillIds[0])?.name);
  game.resize(720, 1600);
  expect(game.isShown('CC_nodeSkillTip')).toBe(false);

  await game.restart();
  const { hero } = await enterIn(game, 1);
  // The pet was read before the restart, so this compares what was saved with what it was. Level
  // and star are written out to hold them to fixed numbers as well.
  expect(hero.pet?.petData).toMatchObject({ itemId: pet.itemId, param: { ...pet.param, level: 20, starlv: 2 } });
  expect(hero.ATTACK).toBeGreaterThan(attackBefore);
  expect(game.errors).toEqual([]);
});

describe('hatching', () => {
  test('the best eggs shake three times, and are paid only when they have opened', async () => {
    const game = await openNest({ [THUNDER_EGG]: 10 });
    await game.tap('CC_buttonEgg3');
    await game.tap('CC_buttonTenHatch');
    await game.tap('CC_buttonHatch');
    const egg = present(game.panel('PanelPet').loaderEgg.node.getChildByName(THUNDER_EGG)?.getComponent(Skeleton));
    // A Set keeps the order in which values first came, so an animation seen on many frames counts
    // once and the list reads as the sequence played.
    const played = new Set<string>();
    // add returns the Set, which is truthy, so each check notes the animation and then tests the
    // eggs. The wait ends at the payment, and all animations listed below were seen by then.
    await game.until(() => played.add(egg.animation) && mgrItems.getItemAmount(THUNDER_EGG) === 0);
    expect([...played]).toEqual(['yao1', 'yao2', 'yao3', 'po3', 'idle02_3']);
    // An egg gives a new pet or ten shards. With 6 pets and 40 shards, say, the sum is 6 + 4 = 10,
    // whatever was drawn.
    expect(mgrPet.getAllPets().length + mgrItems.getItemAmount(SHARD) / 10).toBe(10);

    await takeItems(game);
    expect([egg.animation, egg.node.active]).toEqual(['idle', true]);
    expect(game.warnings.filter(text => text.includes('animation'))).toEqual([]);
  });

  test('the odds of every egg add up to 100 %', async () => {
    const game = await openNest({});
    const odds: string[][] = [];
    for (const egg of [1, 2, 3]) {
      await game.tap(`CC_buttonEgg${egg}`);
      odds.push(game.texts('PanelPet').filter(text => text.endsWith('%')));
    }
    expect(odds).toEqual([['70%', '25%', '5%'], ['75%', '25%'], ['100%']]);
  });

  test('another dialog that closes meanwhile does not end the hatch', async () => {
    const game = await openNest({ [THUNDER_EGG]: 1 });
    await game.tap('CC_buttonEgg3');
    await game.tap('CC_buttonHatch');
    mgrTip.addGotItemTip(ITEM_ID.COIN, 1);
    await takeItems(game);
    // All three buttons must be refused: taking the coins closed a dialog, but the hatch is still
    // going on.
    for (const button of ['CC_buttonHatch', 'CC_buttonMenuTurntable', 'CC_buttonBack']) await game.tap(button);
    await sees(game, '正在孵蛋！');

    await takeItems(game);
    // Five more seconds would bring to light a second pet or a second payment.
    game.step(5);
    expect([mgrPet.getAllPets().length, mgrItems.getItemAmount(THUNDER_EGG)]).toEqual([1, 0]);
    await game.tap('CC_buttonBack');
    expect(game.panels).toEqual([]);
  });

  test('an egg that has gone by the time it opens gives no pet, and frees the screen', async () => {
    const game = await openNest({ [BAMBOO_EGG]: 1 });
    await game.tap('CC_buttonHatch');
    // The egg is taken away while it shakes. Since payment comes at the opening, the amount has to
    // be checked again there, or it would fall to -1.
    mgrItems.addItemAmount(BAMBOO_EGG, -1);
    await sees(game, '蛋不足！');
    expect([mgrPet.getAllPets(), mgrItems.getItemAmount(BAMBOO_EGG)]).toEqual([[], 0]);
    await game.tap('CC_buttonBack');
    expect(game.panels).toEqual([]);
  });

  test('ten at once need ten eggs, and skipping grants at once', async () => {
    const game = await openNest({ [BAMBOO_EGG]: 10, [FROST_EGG]: 9 });
    await sees(game, '暂无宠物！');
    // With 9 frost eggs the first tap on ten is refused. It is accepted for the 10 bamboo eggs,
    // and going back to the frost egg then makes the hatch itself refuse.
    for (const button of ['Egg2', 'TenHatch', 'Egg1', 'TenHatch', 'Egg2', 'Hatch'])
      await game.tap(`CC_button${button}`);
    await sees(game, '宠物蛋不足10个');
    await sees(game, '蛋不足，无法十连！');
    for (const button of ['Egg1', 'SkipHatch', 'Hatch']) await game.tap(`CC_button${button}`);
    // There is no wait after the last tap: with skipping on, the ten eggs are already paid. The 9
    // others are untouched by the refusals.
    expect([BAMBOO_EGG, FROST_EGG].map(id => mgrItems.getItemAmount(id))).toEqual([0, 9]);
  });
});

describe('growth', () => {
  test('the pet that follows the hero stands in the yard, and is marked in the list', async () => {
    const game = await startGame();
    for (const petId of ['pet_1', 'pet_2']) adoptPet(petId);
    await takeItems(game);
    const panel = await game.open('PanelPet');
    const cells = panel.listPet.children.filter(cell => cell instanceof CustomPetItem);
    const marked = cells.filter(cell => cell.controllerSelect.selectedPage === 'true');
    expect([cells.length, marked.map(cell => cell.petData?.itemId)]).toEqual([2, ['pet_2']]);
  });

  test('a pet that could not be loaded leaves the mat empty, and comes when it is chosen again', async () => {
    let isLost = true;
    const readFile = (file: string) => {
      if (isLost && file.includes('pet-panda')) throw new Error('offline');
      return readBuiltFile(file);
    };
    const game = await startGame({ readFile });
    // The pet adopted last is the one that follows. pet_1 must be it, so that the mat is filled at
    // first and pet_2, whose files can not be read, is still to be chosen.
    for (const petId of ['pet_2', 'pet_1']) adoptPet(petId);
    await takeItems(game);
    const panel = await game.open('PanelPet');
    const onMat = () =>
      panel.loaderPet.node.children.filter(({ name, active }) => name === 'PetAvatar' && active).length;
    // The position is sought among all children of the list, since the tap below addresses a child
    // by its index.
    const cell = panel.listPet.children.findIndex(
      each => each instanceof CustomPetItem && each.petData?.itemId === 'pet_2',
    );
    expect(onMat()).toBe(1);
    await game.tap(`CC_listPet/${cell}`);
    // The pet that stood there before must go too, or the mat would show one that is not chosen.
    expect(onMat()).toBe(0);
    isLost = false;
    // The cell is already chosen, and a second tap must still load the pet again.
    await game.tap(`CC_listPet/${cell}`);
    expect(onMat()).toBe(1);
  });

  // Level 20 is full for star 1 and calls for a star, and level 100 does so up to star 7. At star
  // 8 there is no further star, so 99 can still rise and 100 is the end.
  test.each([
    [19, 1, 'upgrade'],
    [20, 1, 'upStar'],
    [100, 7, 'upStar'],
    [99, 8, 'upgrade'],
    [100, 8, 'max'],
  ])('at level %i and star %i the next step is %s', async (level, starlv, step) => {
    const { panel } = await openYard({ level, starlv });
    expect(panel.ctrlUpgradeState.selectedPage).toBe(step);
  });

  test.each([true, false])('a reset refunds what it lists, when its ad is watched (%s)', async isWatched => {
    const host = [rewardedAds(end => end(isWatched))];
    const { game } = await openYard({ level: 21, starlv: 2 }, 2, { host });
    await game.tap('CC_buttonRestPet');
    // Read before the reset, as the dialog closes with it. The player owns neither item at first,
    // so the amounts owned afterwards must equal the listed ones.
    const listed = ['CC_labelAmount1', 'CC_labelAmount2'].map(label => Number(game.find(label).text));
    await game.tap('CC_buttonReset');
    await sees(game, isWatched ? '宠物已重置！' : '触发广告失败');
    await game.rest();

    expect([BISCUIT, SHARD].map(id => mgrItems.getItemAmount(id))).toEqual(isWatched ? listed : [0, 0]);
    expect(game.panels.includes('PanelPetReset')).toBe(!isWatched);
    expect(game.texts('CC_listPet')).toEqual([isWatched ? '1' : '21']);
    // The second slot needs the second star. Back at star 1 it is locked again, whatever was
    // learnt in it.
    expect(game.panel('PanelPet').petSkill2.controllerState.selectedPage).toBe(isWatched ? 'lock' : 'wear');
  });
});

describe('learning', () => {
  /** A finger's width on a phone, in design units. */
  const THUMB = 78;

  async function openLesson(starlv: number, skillCount: number) {
    const { game, pet } = await openYard({ starlv }, skillCount, { items: { [BEST_BOOK]: 2, [ITEM_ID.COIN]: 1000 } });
    await game.tap('CC_buttonLearn');
    const lesson = game.panel('PanelPetLearn');
    const slots = [lesson.petSkill1, lesson.petSkill2, lesson.petSkill3];
    // Reads the skills from the slots of the dialog and not from the pet, because the two differ
    // while a lesson is being shown.
    return { game, pet, lesson, slots, shown: () => slots.map(slot => slot.skillId) };
  }

  test('the light runs over two seconds, blocks the dialog, and only then shows the new skill', async () => {
    const { game, pet, lesson, slots, shown } = await openLesson(3, 3);
    const before = shown();
    await game.tap(lesson.buttonLearn);
    // The pet has its new skill right after the tap, while the slots still show the old ones, so
    // the changed slot can be found before the light gets there.
    const changed = pet.param.skillIds.findIndex((id, slot) => id !== before[slot]);
    for (const button of [lesson.buttonLearn, lesson.buttonLock1]) await game.tap(button);
    await game.tapAt(SHADE);
    game.step(1.9);
    // One of two books is gone, so the second tap on the learn button bought nothing, and the tap
    // on the shade did not close the dialog.
    expect([game.panels.at(-1), mgrItems.getItemAmount(BEST_BOOK), lesson.isClickShadowClose()]).toEqual([
      'PanelPetLearn',
      1,
      false,
    ]);
    expect(game.isShown('CC_labelLearnCost')).toBe(false);

    await game.until(() => lesson.isClickShadowClose(), 0.8);
    // The light rests on the changed slot, but the skill is still hidden. It appears within the
    // next 0.9 seconds.
    expect([lesson.movieLight.x, shown()]).toEqual([slots[changed].x, before]);
    game.step(0.9);
    expect(shown()).toEqual(pet.param.skillIds);
  });

  test.each([
    ['fills the last free slot', 2],
    ['replaces a skill', 3],
  ])('a book that %s is the only one until its skill has been seen', async (_, skillCount) => {
    const { game, pet, lesson, shown } = await openLesson(3, skillCount);
    await game.tap(lesson.buttonLearn);
    const taught = [...pet.param.skillIds];
    const place = reach(lesson.buttonLearn);
    do {
      game.step(0.5);
      // The touch comes before the comparison, so one also lands in the round in which the skill
      // appears, and even that one must not teach another.
      game.touch(place);
    } while (`${shown()}` !== `${taught}`);
    expect(pet.param.skillIds).toEqual(taught);
    await game.tap(lesson.buttonLearn);
    expect(pet.param.skillIds).not.toEqual(taught);
  });

  test('a lesson right after the light has stopped keeps its own light, and its secret', async () => {
    const { game, pet, lesson, shown } = await openLesson(3, 3);
    await game.tap(lesson.buttonLearn);
    await game.until(() => lesson.isClickShadowClose());
    const afterFirst = [...pet.param.skillIds];
    await game.tap(lesson.buttonLearn);
    // The first lesson's ending falls into these 1.75 seconds. It must neither fade the new light
    // nor reveal the second skill, so the slots show the result of the first.
    game.step(1.75);
    expect([shown(), lesson.movieLight.alpha]).toEqual([afterFirst, 1]);
  });

  test('locks keep their skills, cost coins each time, and leave one slot open', async () => {
    const { game, pet, lesson, shown } = await openLesson(3, 3);
    const [first, second, third] = shown();
    // Of three slots two may be locked, so the third tap, on slot 2, is refused and that slot
    // stays open for the lesson.
    for (const slot of [1, 3, 2]) await game.tap(`CC_buttonLock${slot}`);
    await sees(game, '当前最多锁定2个技能');
    await game.tap(lesson.buttonLearn);
    game.step(0.3);
    expect(shown()).toEqual([first, pet.param.skillIds[1], third]);
    expect(shown()).not.toContain(second);
    await game.tap(lesson.buttonLearn);
    await sees(game, '货币不足');
    // The lesson with two locks cost 800 of the 1000 coins. The 200 left do not pay for another,
    // and the refused try keeps the second book.
    expect([ITEM_ID.COIN, BEST_BOOK].map(id => mgrItems.getItemAmount(id))).toEqual([200, 1]);
  });

  test('a thumb that is a little off still turns the lock that it means', async () => {
    const { game, lesson } = await openLesson(8, 8);
    const locks = [lesson.buttonLock1, lesson.buttonLock4, lesson.buttonLock5, lesson.buttonLock8];
    for (const lock of locks) {
      // Four taps, each 39 units off the centre in another direction, turn the lock on, off, on
      // and off. It ends open, so the limit on locks does not disturb the next one.
      for (const [dx, dy] of [
        [0, -THUMB / 2],
        [0, THUMB / 2],
        [-THUMB / 2, 0],
        [THUMB / 2, 0],
      ]) {
        const { x, y } = lock.localToGlobal(lock.width / 2, lock.height / 2);
        const before = lock.ctrlLock.selectedPage;
        await game.tapAt({ x: x + dx, y: y + dy });
        expect(lock.ctrlLock.selectedPage).not.toBe(before);
      }
    }
    // A tap that missed its lock and hit the skill would have opened this tip.
    expect(game.isShown('CC_nodeSkillTip')).toBe(false);
  });

  test('each book button chooses the book that is named, spent and learnt from', async () => {
    const books = [BEST_BOOK, ITEM_ID.PET_SKILL_BOOK2, ITEM_ID.PET_SKILL_BOOK1];
    const { game, pet } = await openYard({ starlv: 3 }, 0, { items: Object.fromEntries(books.map(id => [id, 1])) });
    await game.tap('CC_buttonLearn');
    const lesson = game.panel('PanelPetLearn');
    // Button 3 stands for the simplest book and goes first. Each lesson fills the next free slot,
    // so button 3 teaches slot 0, button 2 slot 1 and button 1 slot 2, which is 3 - number.
    for (const [number, grade, amounts] of [
      [3, '初级', ['1', '1', '0']],
      [2, '中级', ['1', '0', '0']],
      [1, '高级', ['0', '0', '0']],
    ] as const) {
      await game.tap(`CC_buttonBook${number}`);
      expect([lesson.ctrlSelectBook.selectedIndex, lesson.labelSkillBookName.text]).toEqual([
        number - 1,
        `「${grade}技能卡」`,
      ]);
      await game.tap(lesson.buttonLearn);
      game.step(0.5);
      expect(db.get_from_pet_skill_db(pet.param.skillIds[3 - number])?.name).toContain(grade);
      expect([lesson.labelAmount1, lesson.labelAmount2, lesson.labelAmount3].map(label => label.text)).toEqual(amounts);
    }
    await game.tap(lesson.buttonLearn);
    await sees(game, '技能卡不足！');
  });

  test('a book that has nothing new to teach says so and is kept', async () => {
    const { game, pet, lesson } = await openLesson(1, 0);
    const skills = Object.values(db.get_pet_skill_db());
    // Written straight into the pet, past the limit of its star, so that no skill is left for the
    // book to teach.
    pet.param.skillIds = skills.filter(skill => skill.quality === 1).map(skill => skill.id);
    await game.tap(lesson.buttonLearn);
    await sees(game, '没有可学习的技能！');
    expect(mgrItems.getItemAmount(BEST_BOOK)).toBe(2);
  });
});
