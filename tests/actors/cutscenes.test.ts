import { beforeEach, expect, test, vi } from 'vitest';
import { mgrPerform } from '@/battle/actor/perform/mgrPerform';
import type { PerformStage } from '@/battle/actor/perform/PerformStage';
import { PerformSystem } from '@/battle/actor/perform/PerformSystem';
import { performingBranch } from '@/battle/actor/perform/performingBranch';
import { DbManager } from '@/config/DbManager';
import { Camera } from '@/engine/Camera';
import { Node } from '@/engine/Node';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { MONSTER, placeOf, Yard } from './Yard';

/** A yard with a director and a camera. */
class Theatre extends Yard implements PerformStage {
  readonly director = new PerformSystem();
  readonly camera = new Node().addComponent(Camera);
  ditheringInfo: PerformStage['ditheringInfo'] = null;
  cameraOldPos = null;
  bInManualCamera = false;
  cameraFollowTarget = null;
  readonly moveCameraToPoint = vi.fn();
  readonly convertRoomRatioToOrthoHeight = (ratio: number) => 640 / ratio;
  readonly addNpcDialogue = vi.fn();
  readonly fadeOutNpc = vi.fn();
  readonly triggerPlotFunc = vi.fn();

  override tick(dt: number): void {
    this.director.updatePerforming(dt);
    super.tick(dt);
  }
}

let game: Game;
let theatre: Theatre;

beforeEach(async () => {
  game = await startGame();
  theatre = new Theatre(game.world);
  theatre.director.init(theatre);
});

type Line = [npcTag: string, cmdName: string, cmdContent: string[], duration?: number];

/** The game ships no script, so the test adds one to the tables. It has a step for each line. */
function play(...lines: Line[]) {
  const rows = lines.map(([npcTag, cmdName, cmdContent, duration = 0], index) => ({
    id: `${index}`,
    npcTag,
    cmdName,
    cmdContent,
    duration,
    effId: '',
  }));
  const table = (name: string, datas: object) => ({ [name]: { name, rule: 'm', datas, fieldName_2_type: {} } });
  const script = { behaviors: rows.map(row => [row.id]) };
  DbManager.install({ ...table('perform_behavior_db', { ...rows }), ...table('perform_script_db', { intro: script }) });
  const onEnd = vi.fn();
  theatre.director.playScript('intro', onEnd);
  return onEnd;
}

test('each step waits for its commands and then for its duration, and the script is remembered', async () => {
  const { director } = theatre;
  theatre.points.gate = { x: 100, y: 0 };
  theatre.points.well = { x: 100, y: 200 };
  const actor = theatre.figure(MONSTER, self => performingBranch(self, () => director.isPerforming(self.name)));
  director.registerPerform(actor);
  const onEnd = play(
    ['figure', '设置位置', ['gate']],
    ['figure', '移动位置', ['well', '', '', '200'], 2],
    ['', '屏幕抖动', ['1', '2', '3', '4', '1']],
    ['', '缩放镜头', ['2', '1']],
  );
  expect([director.isPerforming('figure'), director.isPerforming('other')]).toEqual([true, false]);

  theatre.run(2.9);
  expect([placeOf(actor), theatre.ditheringInfo]).toEqual([[100, 200], null]);
  theatre.run(0.4);
  expect(theatre.ditheringInfo).toEqual({ interval: 1, rangeX: 2, rangeY: 3, count: 4 });
  theatre.run(2.2);
  expect([theatre.ditheringInfo, theatre.camera.orthoHeight, director.isPerforming()]).toEqual([null, 320, false]);
  expect(onEnd).toHaveBeenCalledOnce();

  await game.restart();
  expect(mgrPerform.isScriptPlayed('intro')).toBe(true);
});

test('a command for nobody holds the script until it is skipped', () => {
  const onEnd = play(['nobody', '设置朝向', ['TRUE'], 3]);
  theatre.run(10);
  theatre.director.skipPerform();
  theatre.run(2.9);
  expect(onEnd).not.toHaveBeenCalled();
  theatre.run(0.2);
  expect(onEnd).toHaveBeenCalledOnce();
});
