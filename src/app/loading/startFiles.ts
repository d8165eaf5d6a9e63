import { resources } from '@/engine/resources/resources';
import { Storage } from '@/foundation/Storage';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { PACKAGE_FOLDER } from '@/toolkit/address';

export const COMMON_PACKAGES = [
  'base',
  'remainCore',
  'remainCore2',
  'gemstoneEff',
  'channel',
  'main',
  'equipmentIcon',
  'gameEff',
];
export const DEFAULT_FONT = 'font_default';

/** Asks for all that the loading list and the first screen need. The tasks take turns, but the line needn't wait. */
export function requestStartFiles(): void {
  // The managers haven't loaded yet. A cloud copy may prove this wrong, and then a few files come early.
  const isNewcomer = !Storage.getData(mgrGameStage.RECORD_KEY);
  const packages = [...COMMON_PACKAGES, isNewcomer ? 'juqing' : 'mainPlayer'];
  const paths = ['cfg/db', ...packages.map(name => PACKAGE_FOLDER + name), 'cfg/AttackShape', `font/${DEFAULT_FONT}`];
  for (const path of paths) resources.preload(path);
}
