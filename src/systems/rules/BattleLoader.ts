import { ACTOR_CATEGORY, ACTOR_COMPONENT_TYPE } from '@/config/Const';
import type { MapActorRecord, StageMapJson } from '@/config/maps/StageMapJson';
import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';
import { TaskManager } from '@/foundation/tasks/TaskManager';
import { mgrGame } from '@/systems/mgrGame';
import { PACKAGE_FOLDER } from '@/toolkit/address';
import { reportLoadFailure } from '@/ui/view/reportLoadFailure';

export interface BattleRequest {
  mapUrl: string;
  /** Later stages need more effects. A duel names none. */
  stageId?: number;
  /** Whether backgrounds that are plain sprites are preloaded too. */
  bSprites?: boolean;
  /** A stage of the road, as against a trip aside to a realm or the arena. */
  bOnRoad?: boolean;
  /** The skeletons of what an opponent wears, so that he appears dressed. */
  clothes?: readonly (string | undefined)[];
  /** Runs when the map file cannot be loaded, or the battle is given up. For a screen that has no other way on. */
  onFailed?: () => void;
}

/** Loads a battle's map file and what its first frames show, for one battle at a time. */
export class BattleLoader {
  static bLoading = false;
  /** How many loads were given up. A load that began before the last of them opens nothing. */
  private static givenUp = 0;
  private static onGivenUp: (() => void) | undefined;
  /** The resources of the last stage, and of the last trip aside since. */
  private static held: { road: string[]; aside: string[] } = { road: [], aside: [] };

  static reset(): void {
    this.held = { road: [], aside: [] };
    this.onGivenUp = undefined;
    this.giveUp();
  }

  /** For whoever goes elsewhere while a battle loads, or plays another record. */
  static giveUp(): void {
    // Once all managers play the other record.
    if (this.bLoading && this.onGivenUp) Timer.callLater(0, this.onGivenUp);
    this.givenUp += 1;
    this.bLoading = false;
  }

  /** Does nothing while another battle loads. A map that fails to load is logged, and `onLoaded` is never called. */
  static load(request: BattleRequest, onLoaded: (stageMapJson: StageMapJson) => void): void {
    if (this.bLoading) return;
    this.bLoading = true;
    this.onGivenUp = request.onFailed;
    const { givenUp } = this;
    resources.load(request.mapUrl, JsonAsset, (_error, asset) => {
      if (givenUp !== this.givenUp) return;
      if (!asset) {
        this.bLoading = false;
        log.error('地图json加载失败!关卡：', request.mapUrl);
        reportLoadFailure();
        request.onFailed?.();
        return;
      }
      const map = asset.read<StageMapJson>();
      const queue = new TaskManager('backgroundLoading', true);
      // The open panels close when the battle's opens, so that must not have to wait.
      queue.addFguiPapckage('game', '', true);
      addFirstSights(queue, map, request);
      queue.start(() => {
        if (givenUp !== this.givenUp) return;
        this.bLoading = false;
        onLoaded(map);
        this.moveOn(request, map);
      });
    });
  }

  /** Fetches a battle, its monsters included, while another screen still shows. `load` then finds it there. */
  static fetchAhead(request: BattleRequest): void {
    resources.preload(request.mapUrl, (_error, asset) => {
      if (!(asset instanceof JsonAsset)) return;
      const map = asset.read<StageMapJson>();
      resources.preload(`${PACKAGE_FOLDER}game`);
      const queue = new TaskManager('backgroundLoading', true);
      queue.setResourceLoadFun((url, _kind, done) => resources.preload(url, done));
      addFirstSights(queue, map, request);
      queue.start();
      for (const url of new Set(map.actors.flatMap(urlsOf))) resources.preload(url);
    });
  }

  /** Releases the scenery and the monsters that the player has left behind. After a trip aside he returns to the road. */
  private static moveOn({ mapUrl, bOnRoad }: BattleRequest, map: StageMapJson): void {
    const before = [...this.held.road, ...this.held.aside];
    const urls = [mapUrl, ...new Set(map.actors.flatMap(urlsOf))];
    this.held = bOnRoad ? { road: urls, aside: [] } : { road: this.held.road, aside: urls };
    resources.releaseWithNeeds(before.filter(url => !urls.includes(url) && !this.held.road.includes(url)));
  }
}

const urlsOf = ({ actorResData: { prefabUrl, components } }: MapActorRecord) =>
  prefabUrl ? [prefabUrl] : components.map(({ data }) => data.url);

/** What every battle uses, and the backgrounds. */
function addFirstSights(queue: TaskManager, map: StageMapJson, request: BattleRequest): void {
  const { stageId, bSprites, clothes = [] } = request;
  mgrGame.addGamePreLoadRes(stageId, queue);
  for (const url of clothes) queue.addSpine(url);
  const seen = new Set<string>();
  const isNew = (url: string) => !seen.has(url) && seen.add(url);
  for (const { category, actorResData } of map.actors) {
    if (category !== ACTOR_CATEGORY.BACKGROUND) continue;
    for (const { type, data } of bSprites ? actorResData.components : []) {
      if (type === ACTOR_COMPONENT_TYPE.SPRITE && isNew(data.url)) queue.addSprite(data.url);
    }
    if (isNew(actorResData.prefabUrl)) queue.addPrefab(actorResData.prefabUrl);
  }
}
