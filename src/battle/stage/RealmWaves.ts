import { GAME_MODE } from '@/config/Const';
import { Panels } from '@/config/Panels';
import type { InstanceStageWaveRow } from '@/config/tables/stages';
import { Vec2 } from '@/engine/math/Vec2';
import { log } from '@/foundation/log';
import { ViewManager } from '@/ui/ViewManager';
import type { GameController } from './GameController';

/** The seconds between a wave's start and its monsters. */
const generateWavePreTime = 2;
const END_WAIT_SECONDS = 0.5;

interface WaveInfo {
  waveIdx: number;
  /** Its whole length, the lead-in included. */
  waitTime: number;
  monsterInfos: { monsterId: string; prefabUrl: string; stageId: number; x: number; y: number }[];
}

/** The waves of a secret realm. The next one comes when the time is up, or when no monster is left. */
export class RealmWaves {
  curWaveIdx = 0;
  /** As the player counts them: up to the boss. */
  readonly totalWaveNum: number;

  private readonly waveInfos: readonly WaveInfo[];
  /** Of the current wave; none before its first frame. */
  private passTime: number | undefined;
  private bGenerated = false;
  private generateMonsterCount = 0;
  private endWaitTime = 0;

  constructor(
    private readonly battle: GameController,
    rows: readonly InstanceStageWaveRow[],
    private readonly onCleared: () => void,
  ) {
    this.waveInfos = rows.map(row => this.initWaveInfo(row));
    this.totalWaveNum = rows.findLast(row => row.bBoss)?.waveIdx || rows.length;
  }

  getNextWaveTime(): number {
    return Math.max(0, (this.waveInfos.at(this.curWaveIdx)?.waitTime ?? 0) - (this.passTime ?? 0));
  }

  getCurWaveNum(): number {
    return Math.min(this.curWaveIdx + 1, this.totalWaveNum);
  }

  isInGenerateWavePre(): boolean {
    return this.passTime !== undefined && this.passTime < generateWavePreTime;
  }

  update(dt: number): void {
    const wave = this.waveInfos.at(this.curWaveIdx);
    if (wave) this.updateWave(wave, dt);
    if (!this.isCleared()) return;

    this.endWaitTime += dt;
    if (this.endWaitTime >= END_WAIT_SECONDS) this.onCleared();
  }

  private initWaveInfo({ waveIdx, waitTime, monsters }: InstanceStageWaveRow): WaveInfo {
    const monsterInfos = monsters.flatMap(([monsterId, pointName, prefabUrl]) => {
      const point = this.battle.getPathPointData(pointName);
      if (!point) log.error('The map has no point for a wave monster:', pointName);
      return point ? { monsterId, prefabUrl, stageId: this.battle.stageId, x: point.x, y: point.y } : [];
    });
    return { waveIdx, waitTime: waitTime + generateWavePreTime, monsterInfos };
  }

  private updateWave(wave: WaveInfo, dt: number): void {
    this.passTime = (this.passTime ?? 0) + dt;
    if (!this.bGenerated) {
      if (this.passTime < generateWavePreTime) return;
      this.generate(wave);
    } else if (this.passTime > wave.waitTime) {
      this.curWaveIdx += 1;
      this.passTime = undefined;
      this.bGenerated = false;
      return;
    }
    if (!this.battle.getNearestLiveEnemyInInstance(Vec2.ZERO, 0, true)) this.passTime = wave.waitTime;
  }

  /** A monster that could not be summoned is not waited for. */
  private generate({ waveIdx, monsterInfos }: WaveInfo): void {
    this.bGenerated = true;
    for (const info of monsterInfos) {
      const { monsterId, prefabUrl, stageId } = info;
      const monster = this.battle.addMonster(monsterId, prefabUrl, info, waveIdx, GAME_MODE.SECRET_REALM, stageId);
      if (monster) this.generateMonsterCount += 1;
    }
  }

  /** A hero who fell with the last monster has lost. His battle ends when he lies, unless he rises again. */
  private isCleared(): boolean {
    const { battle } = this;
    if (battle.role?.bDead || battle.bBossFalling) return false;
    if (this.curWaveIdx < this.waveInfos.length || battle.killMonsterCount < this.generateMonsterCount) return false;
    return battle.getDropItems().length === 0 && ViewManager.findPanel(Panels.PanelGameSettlement).length === 0;
  }
}
