/*
 * Shows pets, wings and the wardrobe in their various states, and a sheet with many looks of the
 * hero side by side. Pet scenes change the live pet or the item stock before the panel opens,
 * while locked and levelled wing scenes replace the stored record. Many then tap through a list of
 * paths in order. Two growth scenes press the upgrade button by timer, so that the effect is under
 * way when the picture is taken.
 */
import { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import { db } from '@/config/db';
import type { PetData } from '@/config/ItemData';
import { Panels } from '@/config/Panels';
import { Storage } from '@/foundation/Storage';
import { Timer } from '@/foundation/Timer';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrWing } from '@/systems/mgrWing';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { GGraph } from '@/toolkit/objects/GGraph';
import { ViewManager } from '@/ui/ViewManager';
import { type Scene, step, tap } from '../scene';

/** The first pet, at that star and with a skill in each slot. */
function learnedPet(star: number): PetData {
  const [pet] = mgrPet.getAllPets();
  pet.param.starlv = star;
  // Star 5 adds 11 of the item, more than the five skills that the loop below may have to learn.
  mgrItems.addItemAmount('45', star + 6);
  // The loop ends when the pet has as many skills as stars, so every round depends on a skill
  // being learned. A pet that already has enough learns nothing.
  while (pet.param.skillIds.length < star) mgrPet.tryLearnSkill(pet, '45', []);
  return pet;
}

async function tapThrough(panel: Panels, ...paths: string[]): Promise<void> {
  ViewManager.openPanel(panel);
  // Each tap is awaited before the next, because a later path can lie in something that the
  // earlier tap opened.
  for (const path of paths) await tap(path);
}

function openLearning(): void {
  ViewManager.openPanel(Panels.PanelPetLearn, { petData: learnedPet(5) });
}

function openWing(record: { level: number; bUnlocked: boolean }): void {
  Storage.setData('mgrWing', record);
  mgrWing.loadRecord();
  ViewManager.openPanel(Panels.PanelWing);
}

/**
 * The hyphen after the set name keeps single pieces such as 'fashion-broom' out, since they belong
 * to no set.
 */
const outfit = (set: string) => Object.keys(db.get_fashion_db()).filter(id => id.startsWith(`fashion-${set}-`));

/** Every outfit, single piece and pair of wings on the hero, and some mixes, to see that all of them sit right. */
function lineUpLooks(): void {
  const ground = UiRoot.inst.addChild(new GGraph());
  ground.drawRect(0, '#00000000', '#9FD0C8');
  ground.setSize(UiRoot.inst.width, UiRoot.inst.height);
  const wingIds = Object.keys(db.get_wing_db());
  // Twelve looks: index 0 wears nothing, 1 to 5 wear one whole outfit each, and 6 to 11 mix an
  // outfit with other pieces. The wings below depend on this order.
  const looks = [
    [],
    ...['traveller', 'plate', 'rain', 'tiger', 'scholar'].map(outfit),
    [...outfit('traveller'), 'fashion-broom', 'fashion-nest'],
    [...outfit('plate'), 'fashion-umbrella', 'fashion-wreath'],
    [...outfit('rain'), 'fashion-drumstick', 'fashion-pot'],
    [...outfit('tiger'), 'fashion-traveller-headwear', 'fashion-scholar-top'],
    [...outfit('scholar'), 'fashion-tiger-headwear', 'fashion-rain-top', 'fashion-plate-boots'],
    [...outfit('tiger'), 'fashion-scholar-headwear', 'fashion-rain-bottoms'],
  ];
  looks.forEach((clothingIds, index) => {
    const hero = new RoleAvatar(ground.node);
    // Three columns 235 apart and rows 310 apart: index 7 stands in the second column of the third
    // row, at 350, -910.
    hero.setPosition(115 + 235 * (index % 3), -290 - 310 * Math.floor(index / 3));
    // The negative x scale mirrors the hero.
    hero.setScale(-0.62, 0.62);
    hero.wearOnly(clothingIds);
    // Wings start with the first mix at index 6. Before that the index is negative and finds
    // nothing, so the hero gets the empty id, as do later looks if the wings run out.
    hero.updateWing(wingIds[index - 6] ?? '');
  });
}

export default {
  looks: lineUpLooks,
  'PanelPet-star': () => {
    // The helper returns the pet it has just changed, so the level set here is the one the panel
    // shows.
    learnedPet(5).param.level = 65;
    return tapThrough(Panels.PanelPet, 'CC_petSkill2');
  },
  'PanelPet-unique': () => tapThrough(Panels.PanelPet, 'CC_listPet/2', 'CC_loaderSkillIcon'),
  'PanelPet-new': () => {
    // Taking one of each owned pet away leaves the panel without pets. The pet's own param goes
    // along with its item id.
    for (const { itemId, param } of mgrPet.getAllPets()) mgrItems.addItemAmount(itemId, -1, '', false, param);
    ViewManager.openPanel(Panels.PanelPet);
  },
  'PanelPet-hatch': () => tapThrough(Panels.PanelPet, 'CC_buttonMenuHatch', 'CC_buttonEgg2'),
  'PanelPet-hatching': async () => {
    // Index 2 is the third kind of egg, the one that the tap on CC_buttonEgg3 selects.
    mgrItems.addItemAmount(Object.keys(db.get_pet_egg_db())[2], 1);
    await tapThrough(Panels.PanelPet, 'CC_buttonMenuHatch', 'CC_buttonEgg3', 'CC_buttonHatch');
    await step(2.2);
  },
  'PanelPet-crack': () => tapThrough(Panels.PanelPet, 'CC_buttonMenuHatch', 'CC_buttonHatch'),
  'PanelPet-grow': () => {
    const panel = ViewManager.openPanel(Panels.PanelPet);
    // The picture comes a second after the scene ends, so it shows the upgrade about 0.35 seconds
    // after the press.
    Timer.callLater(0.65, () => panel?.onClickButtonUpgrade());
  },
  'PanelWing-grow': () => {
    const panel = ViewManager.openPanel(Panels.PanelWing);
    Timer.callLater(0.75, () => panel?.onClickButtonUpgrade());
  },
  'PanelPet-wheel': () => tapThrough(Panels.PanelPet, 'CC_buttonMenuTurntable'),
  PanelPetLearn: async () => {
    openLearning();
    await tap('CC_buttonLock1');
    await tap('CC_buttonLock3');
  },
  'PanelPetLearn-light': async () => {
    openLearning();
    await tap('CC_buttonLearn');
    await tap('CC_petSkill5');
  },
  PanelPetReset: () => ViewManager.openPanel(Panels.PanelPetReset, { petData: mgrPet.getAllPets()[0] }),
  'PanelWing-lock': () => openWing({ level: 1, bUnlocked: false }),
  'PanelWing-upgrade': () => openWing({ level: 60, bUnlocked: true }),
  'PanelWing-max': () => openWing({ level: 90, bUnlocked: true }),
  'PanelWingApprearance-lock': () =>
    tapThrough(Panels.PanelWingApprearance, 'CC_listWing/1', 'CC_buttonChange', 'CC_listWing/5'),
  'PanelWardrobe-buy': () => tapThrough(Panels.PanelWardrobe, 'CC_buttonUnlock', 'CC_buttonWear', 'CC_listItems/6'),
} satisfies Record<string, Scene>;
