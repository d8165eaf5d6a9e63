// In what the simulated players differ. All else they do alike.
import type { Role } from '@/battle/fight/roles/Role';
import type { ATTRIBUTE } from '@/config/Const';
import type { RoleLevelRow } from '@/config/tables/hero';
import { mgrRole } from '@/systems/mgrRole';
import { markToTap } from '../battle/SimplePlayer';

export interface Manner {
  /** Which of a level's gains he takes. */
  chooseGain(row: RoleLevelRow): ATTRIBUTE;
  /** He goes back only once the game has told him to. */
  waitsForWord: boolean;
  /** Beaten, he walks an earlier stage this often, or until he is stronger. */
  practiceWalks: number;
  chooseMark(role: Role): number | undefined;
}

const SPREAD: readonly ATTRIBUTE[] = ['ATTACK', 'HP', 'ATTACK', 'DEFENSE'];

/** Spreads his gains, and goes back for loot after a defeat. */
const steady: Manner = {
  chooseGain: ({ level }) => SPREAD[(level - 1) % SPREAD.length],
  waitsForWord: false,
  practiceWalks: 4,
  chooseMark: markToTap,
};

/** Goes by fight power. */
const maximizer: Manner = {
  ...steady,
  chooseGain(row) {
    const batch = mgrRole.getBatchData();
    const powers = row.attributeNames.map((name, index) =>
      mgrRole.calcPowerChange({ [name]: row.attributeValues[index] }, {}, batch),
    );
    return row.attributeNames[powers.indexOf(Math.max(...powers))];
  },
};

/** Takes what comes first, and tries the newest stage until he is told that he can go back. */
const newcomer: Manner = {
  chooseGain: row => row.attributeNames[0],
  waitsForWord: true,
  practiceWalks: 2,
  chooseMark: ({ markSystem }) => markSystem?.curMarks.find(mark => mark.bWaitingClick)?.markIdx,
};

export const MANNERS = { steady, newcomer, maximizer };
