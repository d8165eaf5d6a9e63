import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { PrefabBase } from '@/ui/scene/PrefabBase';

/** Logs each step of a node view's life, for a developer who wants to watch one. */
export class NodeTestViewBase extends PrefabBase<{ name?: string }> {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    log.log('NodeTestViewBase.onResourceLoaded name=[%s]', this.context.name);
    MsgHandler.registerListeners(this, { MSG_TEST_MSG_SYSTEM: this.onMsgTestMsgSystem });
  }

  override update(dt: number): void {
    log.log('NodeTestViewBase.update', dt);
  }

  override onDestroy(): void {
    super.onDestroy();
    log.log('NodeTestViewBase.onDestroy');
  }

  private onMsgTestMsgSystem(payload: unknown): void {
    log.log('NodeTestViewBase.onMsgTestMsgSystem', payload);
  }
}
