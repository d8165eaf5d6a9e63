/*
 * Plays scripted scenes, first on a small stage with recorded calls and then in a running battle.
 * A script is written into the tables as rows, started by name, and driven forward by ticks or
 * game steps until its end callback comes. The command names and words are data that the perform
 * system interprets, so the tests judge them by what happens to actors, camera, effects and sound.
 * Much depends on timing: a step ends once its commands are done and its duration has passed, and
 * the next begins after that.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { mgrPerform } from '@/battle/actor/perform/mgrPerform';
import type { PerformStage } from '@/battle/actor/perform/PerformStage';
import { PerformSystem } from '@/battle/actor/perform/PerformSystem';
import { performingBranch } from '@/battle/actor/perform/performingBranch';
import { SOUND_ID } from '@/config/Const';
import { DbManager } from '@/config/DbManager';
import { AudioSource } from '@/engine/audio/AudioSource';
import { Camera } from '@/engine/Camera';
import { director } from '@/engine/director';
import { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { Label } from '@/engine/text/Label';
import { Timer } from '@/foundation/Timer';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { enterIn } from '../battle/enter';
import { MONSTER, placeOf, Yard } from './Yard';

/** A yard with a director and a camera. */
class Theatre extends Yard implements PerformStage {
  readonly performSystem = new PerformSystem();
  readonly camera = new Node().addComponent(Camera);
  ditheringInfo: PerformStage['ditheringInfo'] = null;
  cameraOldPos = null;
  bInManualCamera = false;
  cameraFollowTarget = null;
  /**
   * The stage's services are recording stubs that do nothing, apart from the conversion, which
   * answers with real numbers: a ratio of 2 gives a height of 640 / 2 = 320.
   */
  readonly moveCameraToPoint = vi.fn();
  readonly convertRoomRatioToOrthoHeight = (ratio: number) => 640 / ratio;
  readonly addNpcDialogue = vi.fn();
  readonly fadeOutNpc = vi.fn();
  readonly triggerPlotFunc = vi.fn();

  override tick(dt: number): void {
    // Script time advances before the yard's, so what a command sets is already there when the
    // actors are updated in the same tick.
    this.performSystem.updatePerforming(dt);
    super.tick(dt);
  }
}

let game: Game;
let theatre: Theatre;

beforeEach(async () => {
  game = await startGame();
  // The theatre is built on the world of the started game. The system gets its stage in a separate
  // call, since it is a field of that stage and exists before the stage is complete.
  theatre = new Theatre(game.world);
  theatre.performSystem.init(theatre);
});

type Line = [npcTag: string, cmdName: string, cmdContent: string[], duration?: number];

/** The game ships no script, so the test adds one to the tables. It has a step for each line. */
function playScript(system: PerformSystem, ...lines: Line[]) {
  // A row's id is its index as text. Spreading the array into an object below gives the same keys,
  // so the script's behaviours find their rows by id.
  const rows = lines.map(([npcTag, cmdName, cmdContent, duration = 0], index) => ({
    id: `${index}`,
    npcTag,
    cmdName,
    cmdContent,
    duration,
    effId: '',
  }));
  const table = (name: string, datas: object) => ({ [name]: { name, rule: 'm', datas, fieldName_2_type: {} } });
  // Each step is a list with a single command id, which makes the lines run one after another. Ids
  // in one list would belong to the same step.
  const script = { behaviors: rows.map(row => [row.id]) };
  DbManager.install({ ...table('perform_behavior_db', { ...rows }), ...table('perform_script_db', { intro: script }) });
  const onEnd = vi.fn();
  system.playScript('intro', onEnd);
  return onEnd;
}

test('each step waits for its commands and then for its duration, and the script is remembered', async () => {
  const { performSystem } = theatre;
  theatre.points.gate = { x: 100, y: 0 };
  theatre.points.well = { x: 100, y: 200 };
  // The figure takes the performing branch for as long as a running script has a part for its
  // name.
  const actor = theatre.figure(MONSTER, self => performingBranch(self, () => performSystem.isPerforming(self.name)));
  performSystem.registerPerform(actor);
  // From the gate to the well it is 200 at a speed of 200, so 1 second, and the step then lasts 2
  // more. Nothing shakes at 2.9, and the shake is on by 3.3. The shake and the zoom, each with 1
  // as its last word, are both over by 5.5.
  const onEnd = playScript(
    performSystem,
    ['figure', '设置位置', ['gate']],
    ['figure', '移动位置', ['well', '', '', '200'], 2],
    ['', '屏幕抖动', ['1', '2', '3', '4', '1']],
    ['', '缩放镜头', ['2', '1']],
  );
  expect([performSystem.isPerforming('figure'), performSystem.isPerforming('other')]).toEqual([true, false]);

  theatre.run(2.9);
  expect([placeOf(actor), theatre.ditheringInfo]).toEqual([[100, 200], null]);
  theatre.run(0.4);
  expect(theatre.ditheringInfo).toEqual({ interval: 1, rangeX: 2, rangeY: 3, count: 4 });
  theatre.run(2.2);
  expect([theatre.ditheringInfo, theatre.camera.orthoHeight, performSystem.isPerforming()]).toEqual([null, 320, false]);
  expect(onEnd).toHaveBeenCalledOnce();

  // The mark that a script was played has to come through a restart of the game, and not just live
  // in memory.
  await game.restart();
  expect(mgrPerform.isScriptPlayed('intro')).toBe(true);
});

test('a command for nobody holds the script until it is skipped', () => {
  // No actor of this name is registered, so the command stays open and its duration of 3 does not
  // begin, even after 10 seconds. Skipping settles the command, but the duration is still waited
  // for in full: not over at 2.9, over at 3.1.
  const onEnd = playScript(theatre.performSystem, ['nobody', '设置朝向', ['TRUE'], 3]);
  theatre.run(10);
  theatre.performSystem.skipPerform();
  theatre.run(2.9);
  expect(onEnd).not.toHaveBeenCalled();
  theatre.run(0.2);
  expect(onEnd).toHaveBeenCalledOnce();
});

describe('in a real battle', () => {
  const EFFECT = 'game/fx/hit/blunt';

  /** The hero performs, and the script's length is answered in seconds. */
  async function rehearse() {
    const { battle, hero } = await enterIn(game, 1);
    const { performSystem } = battle;
    const figure = () => hero.resNode?.getComponentInChildren(Skeleton);
    // Commands for animations need the hero's skeleton, whose data loads after the battle has
    // begun.
    await game.until(() => figure()?.skeletonData);
    performSystem.registerPerform(hero);
    battle.stageMapJson.pathPoints.mark = { name: 'mark', x: hero.x, y: hero.y + 500 };
    const perform = (...commands: [cmdName: string, ...words: string[]][]) => {
      const lines = commands.map<Line>(([cmdName, ...words]) => [hero.name, cmdName, words]);
      const onEnd = playScript(performSystem, ...lines);
      let frames = 0;
      // The limit of 600 frames turns a script that hangs into an answer of 10 seconds, not an
      // endless loop. At 60 frames a second, frames / 6 rounded and divided by 10 gives seconds to
      // one decimal: 30 frames are 0.5.
      for (; onEnd.mock.calls.length === 0 && frames < 600; frames++) game.step();
      expect(game.errors).toEqual([]);
      return Math.round(frames / 6) / 10;
    };
    return { battle, hero, figure, perform, mark: battle.stageMapJson.pathPoints.mark };
  }

  test('the camera leaves the hero, returns, and takes up whom it is told to follow', async () => {
    const { battle, hero, perform, mark } = await rehearse();
    const { node } = battle.camera;
    const home = placeOf(node);
    expect(perform(['移动镜头', 'mark', '0', '40.5', '0.5', 'FALSE'])).toBe(0.5);
    expect(node.y).toBeCloseTo(mark.y + 40.5);
    // Without a point the offset counts from where the camera stands: 40.5 - 100 leaves it 59.5
    // below the mark.
    perform(['移动镜头', '', '0', '-100', '0', 'FALSE']);
    expect(node.y).toBeCloseTo(mark.y - 59.5);

    // With nobody to follow, the camera's last place comes from the command alone. The TRUE brings
    // it home, and both the manual mode and the remembered place must be cleared, or a later move
    // would start from stale state.
    battle.view.cameraFollowTarget = null;
    expect(perform(['移动镜头', '', '', '', '1', 'TRUE'])).toBe(1);
    expect([placeOf(node), battle.bInManualCamera, battle.cutscenes.cameraOldPos]).toEqual([home, false, null]);
    perform(['镜头跟随']);
    expect(battle.view.cameraFollowTarget).toBe(hero);
  });

  test('the hero turns, speaks, acts and fades, and only what takes time holds the script', async () => {
    const { battle, hero, figure, perform } = await rehearse();
    const facings = ['FALSE', 'TRUE'].map(flag => {
      perform(['设置朝向', flag]);
      return hero.forward;
    });
    expect(facings).toEqual([-1, 1]);

    // None of the three holds the script. Their steps still take some frames, and anything from 3
    // to 8 frames rounds to 0.1.
    expect(perform(['暂停时间'], ['播放气泡', '站住', ''], ['播放动作', 'die', 'TRUE', 'FALSE'])).toBe(0.1);
    const isSaid = () => battle.root.getComponentsInChildren(Label).some(label => label.string === '站住');
    await game.until(isSaid, 1);
    await game.until(() => !isSaid(), 1.5);

    // A precision of 0.5 allows a difference of about 0.16 seconds (10^-0.5 / 2), room for the
    // rounding and for the frames around the animation. With TRUE as the last word the same
    // animation is not waited for.
    expect(perform(['播放动作', 'die', 'FALSE', 'FALSE'])).toBeCloseTo(figure()?.durationOf('die') ?? 0, 0.5);
    expect(perform(['播放动作', 'die', 'FALSE', 'TRUE'])).toBe(0);
    // The fade takes 0.6 seconds and leaves an opacity of 1, not 0. The next script does not
    // mention opacity, yet the hero is back at 255 while he performs in it.
    expect([perform(['人物渐隐', '']), hero.opacity]).toEqual([0.6, 1]);

    playScript(battle.performSystem, [hero.name, '播放动作', ['die', 'TRUE'], 5]);
    // After 4 of the 5 seconds the step is still running, so the looping animation is read while
    // the script holds it.
    game.step(4);
    expect([figure()?.animation, figure()?.loop, hero.opacity]).toEqual(['die', true, 255]);
  });

  test('effects stand on a point or follow the hero, a sound plays, and a method of the battle is waited for', async () => {
    const { battle, hero, perform, mark } = await rehearse();
    const added = vi.spyOn(battle, 'addEffect');
    perform(['生成固定特效', 'mark', '2', EFFECT, '3'], ['生成角色特效', '1', EFFECT, 'large']);
    const effects = added.mock.results.map(({ value }) => value);
    // The size is the last word: '3' is taken as a number, while 'large' is none and leaves the
    // scale at 1. The lives are 2 and 1 seconds, so after 1.5 just the first effect is still
    // there.
    expect(effects.map(effect => [...placeOf(effect), effect.scaleY])).toEqual([
      [...placeOf(mark), 3],
      [...placeOf(hero), 1],
    ]);
    game.step(1.5);
    expect(effects.map(effect => effect.bCallerValid)).toEqual([true, false]);

    perform(['播放音效', SOUND_ID.win]);
    const sources = () => director.scene.getComponentsInChildren(AudioSource);
    await game.until(() => sources().some(({ playing, clip }) => playing && clip?.name === SOUND_ID.win), 0.5);

    // The method gets a callback and calls it after 1 second. The command waits for that and then
    // for its own 0.5, which makes 1.5.
    Object.assign(battle, { openGate: (done: () => void) => Timer.callLater(1, done) });
    expect(perform(['触发特殊逻辑', 'openGate', '0.5'])).toBe(1.5);
  });
});
