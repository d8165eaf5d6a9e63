import { db } from '@/config/db';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { Component } from '@/engine/Component';
import type { Graphics } from '@/engine/draw/Graphics';
import type { NodeData } from '@/engine/prefab/prefabData';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';
import { PolygonGrid } from '../navigation/PolygonGrid';
import type { Point } from '../Point';
import { drawPolygon, drawRoad, drawTriangulation } from './drawings';
import { GameRemoteRouter } from './link/GameRemoteRouter';
import { MapPrefabReader } from './MapPrefabReader';
import { MeshGeneration, OutlineError } from './mesh/MeshGeneration';

/** The refinement pauses this long between steps, so that each can be watched. */
const STEP_SECONDS = 0.01;

/** Exports one map: reads its prefab, generates its mesh, sends the file, and then answers test paths. */
export class MapEditerController extends Component {
  /** The scene, which tells the developer what happens. */
  panel: { showTip(text: string): void } | null = null;
  bShowLog = true;
  /** Where the road and the mesh are drawn; nothing is drawn without it. */
  graphics: Graphics | null = null;
  /** The id of the map's row in `stage_module_db`. */
  stageId = '1';

  private reader: MapPrefabReader | undefined;
  private grid: PolygonGrid | undefined;
  private isExporting = false;

  get mapJsonData(): StageMapJson | undefined {
    return this.reader?.mapJsonData;
  }

  override onLoad(): void {
    world.globals.MapEditerController = this;
  }

  /** Reads everything but the mesh. */
  tryStart(mapNode: NodeData): void {
    this.reader = new MapPrefabReader(mapNode);
    const { roadPath } = this.reader.mapJsonData;
    if (this.graphics && roadPath) drawRoad(this.graphics, roadPath);
    if (!this.bShowLog) return;

    log.log('mapPrebUiCom', this.reader.navigationSize);
    log.log('查看roadSegment', roadPath);
    for (const warning of this.reader.warnings) log.error(warning);
  }

  /** Calls back when the export is over, also when it has failed. Refused while one runs. */
  generateNavigationData(onOver?: () => void): void {
    const { reader } = this;
    if (!reader) return;
    if (this.isExporting) {
      this.panel?.showTip('正在导出，请稍候');
      return;
    }

    this.isExporting = true;
    GameRemoteRouter.create();
    const generation = new MeshGeneration(`地图模版${this.stageId}`, reader.navigationSize, reader.outlines);
    const step = () => {
      this.isExporting = this.doNextCheck(generation, reader);
      if (this.isExporting) Timer.callLater(STEP_SECONDS, step, this.node);
      else onOver?.();
    };
    Timer.callLater(STEP_SECONDS, step, this.node);
  }

  findPath(from: Point, to: Point): Point[] | undefined {
    if (!this.grid && this.bShowLog) log.error('没有寻路数据，请先导出');
    return this.grid?.findPath(from, to);
  }

  /** One refinement step, or the end of the export. Answers whether there is more to do. */
  private doNextCheck(generation: MeshGeneration, reader: MapPrefabReader): boolean {
    try {
      const goesOn = generation.doNextCheck();
      if (this.bShowLog) log.error((goesOn ? '迭代次数: ' : '迭代完成: ') + generation.steps);
      if (!goesOn) this.saveNavigationData(generation, reader);
      else if (this.graphics) drawTriangulation(this.graphics, generation);
      return goesOn;
    } catch (error) {
      if (!(error instanceof OutlineError)) throw error;

      this.report(error.message);
      return false;
    }
  }

  private saveNavigationData(generation: MeshGeneration, { mapJsonData, navigationSize }: MapPrefabReader): void {
    const { polygons, navigation } = generation.finish();
    mapJsonData.navigation = navigation;
    this.grid = new PolygonGrid(navigationSize, navigation);
    if (this.graphics) drawPolygon(this.graphics, polygons);

    const row = db.get_from_stage_module_db(this.stageId);
    const link = GameRemoteRouter.instance;
    if (row && link)
      link.sendMsgToServer({ route: 'keepInFile', data: { filePath: `${row.filePath}.json`, data: mapJsonData } });
    else this.report(`地图模版${this.stageId}未保存：没有连上存档服务器`);
  }

  private report(failure: string): void {
    log.error(failure);
    this.panel?.showTip(failure);
  }
}
