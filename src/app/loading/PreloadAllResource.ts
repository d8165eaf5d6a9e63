import * as v from 'valibot';
import { CopManager } from '@/config/CopManager';
import { input } from '@/engine/input/input';
import { JsonAsset, Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { TaskManager } from '@/foundation/tasks/TaskManager';
import { type LoggedResource, ResourceRecorder, SCENE_FOLDER, SCENE_TYPE } from './ResourceRecorder';

const LOG_PATH = 'cfg/res_log';
/** Each slice is one task of the loading list, which keeps its bar moving. */
const SLICE_COUNT = 50;
const PRELOAD_CONCURRENCY = 10;

const ResourceLog = v.object({ res_log: v.array(v.object({ url: v.string(), type: v.number() })) });

/** Loads, behind the loading bar, all that a recorded run used. Ctrl and then P starts and saves a recording. */
export class PreloadAllResource {
  static recorder: ResourceRecorder;
  protected static readonly recordsEachKind: boolean = false;
  private static bPreloaded = false;

  /** Once for each launch. */
  static init(): void {
    this.bPreloaded = false;
    this.recorder = new ResourceRecorder(this.recordsEachKind);
    if (!this.recorder.isOpen()) return;
    this.recorder.start();
    world.page?.alert('已启动资源记录!');
  }

  /** Adds the preload to the loading list. It adds the same tasks whether or not there is anything to load. */
  static preLoadRes(loading: TaskManager): void {
    if (this.bPreloaded) return;
    this.bPreloaded = true;
    this.registerKey();

    const entries: LoggedResource[] = [];
    let usualConcurrency = resources.maxConcurrency;
    loading.addCall(done => readLog(entries, done));
    loading.addCall(done => {
      usualConcurrency = resources.maxConcurrency;
      resources.maxConcurrency = PRELOAD_CONCURRENCY;
      log.log('---> maxConcurrency ', usualConcurrency);
      if (entries.length > 0) reportLoadsOutside(loading);
      done();
    });
    for (let slice = 0; slice < SLICE_COUNT; slice++) {
      loading.addCall(done => this.loadSlice(entries, slice, done), '', true);
    }
    loading.addCall(done => {
      resources.maxConcurrency = usualConcurrency;
      done();
    });
  }

  static registerKey(): void {
    let armed = false;
    input.on('key-down', ({ key }) => {
      if (key === 'CTRL_LEFT') armed = true;
      if (key !== 'KEY_P' || !armed) return;
      armed = false;
      if (this.recorder.isOpen()) this.saveRecord();
      else this.openRecorder();
    });
  }

  static openRecorder(): void {
    this.recorder.open();
    world.page?.alert('刷新浏览器后开始记录资源!');
  }

  /** Ends the recording and offers the log as a download. */
  static saveRecord(): void {
    this.recorder.close();
    this.recorder.stop();
    if (this.recorder.resList.length === 0) {
      world.page?.alert('没有记录任何资源.');
      return;
    }
    const exportDate = new Date(world.clock.now()).toLocaleString();
    const text = JSON.stringify({ res_log: this.recorder.resList, export_date: exportDate }, null, 2);
    for (const line of ['资源日志 begin', text, '资源日志 end']) log.warn(line);
    world.page?.download('res_log.json', text);
    world.page?.alert('开始下载!');
  }

  private static loadSlice(entries: readonly LoggedResource[], slice: number, done: () => void): void {
    const size = Math.ceil(entries.length / SLICE_COUNT);
    const own = entries.slice(size * slice, size * (slice + 1));
    if (own.length === 0) {
      done();
      return;
    }
    log.warn('---> 当前预加载:', slice);
    const queue = new TaskManager();
    for (const { url, type } of own) {
      if (type === SCENE_TYPE) queue.addResource(SCENE_FOLDER + url, Prefab);
      else queue.addResource(url, this.recorder.getResType(type), '', true);
    }
    queue.start(done);
  }
}

function readLog(entries: LoggedResource[], done: () => void): void {
  if (!CopManager.getBooleanValue('i_preload_res')) {
    log.warn('---> 跳过资源预加载.');
    done();
    return;
  }
  resources.load(LOG_PATH, JsonAsset, (_error, asset) => {
    const content = asset?.json;
    if (v.is(ResourceLog, content)) {
      entries.push(...content.res_log);
      log.warn(`---> 预加载${entries.length}个文件.`);
    } else {
      log.warn('---> res_log文件不存在.');
    }
    done();
  });
}

/** Shows where the log is out of date: what still has to load after the loading list, and what fails to. */
function reportLoadsOutside(loading: TaskManager): void {
  resources.events.on('request', (path, kind) => {
    if (loading.isCompleted() && !resources.get(path, kind)) log.warn(`unpreload:${path}`);
  });
  resources.events.on('failure', path => log.error('---> 资源加载失败!', JSON.stringify(path)));
}
