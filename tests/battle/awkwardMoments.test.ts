/*
 * Plays whole battles in several modes with a player who interferes at random, while a `Referee`
 * looks on. `fight` drives the frames; `RestlessPlayer` makes the usual move first and then
 * perhaps an awkward one. When the result panel has come, the referee's faults, the number of
 * result panels and the game's errors are checked together.
 */
import { expect, test } from 'vitest';
import { battleDebug } from '@/battle/stage/battleDebug';
import type { GameController } from '@/battle/stage/GameController';
import { ENTRY_ID } from '@/config/ids/rows';
import { CTools } from '@/foundation/CTools';
import { Tools } from '@/foundation/Tools';
import type { BattleMode } from '../../tools/battle/openBattle';
import { fight, startPlannedGame } from '../../tools/battle/playBattle';
import { SimplePlayer } from '../../tools/battle/SimplePlayer';
import type { Game } from '../../tools/headless/Game';
import { adoptPet } from '../systems/growHero';
import { enterIn } from './enter';
import { Referee } from './Referee';

const WINDOWS = [
  { width: 390, height: 844 },
  { width: 1280, height: 800 },
  { width: 600, height: 1400 },
];

/** Does something awkward whenever somebody falls or rises, and now and then between. */
class RestlessPlayer extends SimplePlayer {
  private fallen = '';

  constructor(
    private readonly game: Game,
    private readonly fought: GameController,
  ) {
    super(fought);
  }

  override play(): void {
    super.play();
    const { role, killMonsterCount } = this.fought;
    // The text changes when a monster is killed, when the hero dies and when he is raised. Such a
    // change lifts the chance of an awkward move in this turn from 2 to 70 percent.
    const fallen = `${killMonsterCount}, ${role?.bDead}`;
    const hasFallen = fallen !== this.fallen;
    this.fallen = fallen;
    if (Tools.random() < (hasFallen ? 0.7 : 0.02)) this.fidget();
  }

  private fidget(): void {
    const { game, fought } = this;
    const { role } = fought;
    const screen = game.panel('PanelGame');
    // With the bag open, closing it is the one move there is, so the battle cannot stay stuck
    // behind it.
    if (game.panels.includes('PanelGameBag')) {
      game.panel('PanelGameBag').onClickButtonContinue();
      return;
    }
    // These are functions, so that only the chosen one takes effect. Where there is no pet, road
    // or board, the move does nothing.
    const moves = [
      () => role?.markSystem?.doClickMark(Tools.random(0, 4)),
      () => role?.markSystem?._fullFinalSkillPower(),
      () => role?.pet?._fullFinalSkillPower(),
      () => fought.road?.selectPath(1),
      () => screen.onClickButtonBag(),
      () => this.turnWindow(),
      () => {
        battleDebug.gameTimeScale = Tools.random(1, 2);
      },
      () => {
        // The spirit that he has just called raises him again.
        if (!role || role.bDead) return;
        role.triggerSkill(ENTRY_ID.SKILL_RECOVER_3);
        role.hp = 0;
      },
    ];
    CTools.randomOne(moves)?.();
  }

  private turnWindow(): void {
    const { width, height } = CTools.randomOne(WINDOWS) ?? WINDOWS[0];
    this.game.resize(width, height);
  }
}

test.each<{ mode?: BattleMode; stage: number; petId: string }>([
  { stage: 14, petId: 'pet_2' },
  { stage: 300, petId: 'pet_5' },
  { mode: 'realm', stage: 30, petId: 'pet_4' },
  { mode: 'realm', stage: 200, petId: 'pet_2' },
  { mode: 'arena', stage: 100, petId: 'pet_1' },
])('no moment is awkward enough to break a fight: %j', async ({ mode, stage, petId }) => {
  const game = await startPlannedGame(stage, stage, stage + 1);
  adoptPet(petId);
  // The pet is adopted before this, so that the battle opens with it. A row without a mode gets
  // the default, `main`.
  const { battle } = await enterIn(game, stage, mode);
  const referee = new Referee(battle);
  // Returning false means never enough, so the fight runs to its end.
  const watch = () => {
    referee.watch();
    return false;
  };
  fight(game, battle, new RestlessPlayer(game, battle), watch);
  await game.until(() => game.panels.some(name => name.endsWith('Settlement')));
  // Goes on a little after the first result panel, so that a second one or a late error has time
  // to show up.
  game.step(1);
  expect([...referee.faults]).toEqual([]);
  expect(game.panels.filter(name => name.endsWith('Settlement'))).toHaveLength(1);
  expect(game.errors).toEqual([]);
});
