import { CopManager } from '@/config/CopManager';
import { AluManager } from '@/config/conditions/AluManager';
import { db } from '@/config/db';
import type { ChannelModuleRow, ChannelSlotRow, RatioSwitch } from '@/config/tables/platform';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { withDefaults } from '@/foundation/helpers/data';
import { Tools } from '@/foundation/Tools';
import { ChannelManager } from '@/platform/ChannelManager';
import type { ChannelModule, ChannelSlot } from '@/platform/channel/ChannelModule';
import { ViewManager } from '@/ui/ViewManager';

export const UNSUPPORTED = '渠道不支持';
const DRAWN_BY_GAME = 1;

/** One feature of a host. It reaches the player through slots in the screens, and through triggers on view events. */
export class ChannelModuleBase implements ChannelModule {
  readonly bCallerValid = true;

  constructor(readonly moduleId: string) {
    this.registerTriggers();
  }

  /** The module of that id, when it is of this class. */
  static withId<Module>(this: new (moduleId: string) => Module, moduleId: string): Module | undefined {
    const module = ChannelManager.getModule(moduleId);
    return module instanceof this ? module : undefined;
  }

  /** What the game draws is enabled while its slot is loaded; what the host draws, while the slot's panel is on top. */
  isGameRenderer(): boolean {
    const { row } = this;
    return row?.slotMode === DRAWN_BY_GAME && row.slotUiViewName !== '';
  }

  checkSlotEnabled(slot: ChannelSlot, bIgnoreRatio = false): string | undefined {
    const refusal = this.slotRefusal();
    if (refusal) return refusal;
    const slotRow = this.rowOfSlot(slot);
    if (!slotRow) return 'channel_slot_db未配置';
    return bIgnoreRatio || roll(slotRow) ? undefined : '概率未通过';
  }

  onSlotLoad(slot: ChannelSlot): void {
    if (this.isGameRenderer()) this.onSlotEnabled(slot);
  }

  onSlotDestroy(slot: ChannelSlot): void {
    this.onSlotDisabled(slot);
  }

  onSlotFocus(slot: ChannelSlot): void {
    if (!this.isGameRenderer()) this.onSlotEnabled(slot);
  }

  onSlotUnFocus(slot: ChannelSlot): void {
    if (!this.isGameRenderer()) this.onSlotDisabled(slot);
  }

  onSlotEnabled(_slot: ChannelSlot): void {}

  /** Also runs for a slot that was never enabled. */
  onSlotDisabled(_slot: ChannelSlot): void {}

  isTriggerEnabled(index: number): boolean {
    const trigger = db.get_from_channel_trigger_db(this.moduleId, index);
    return trigger !== undefined && AluManager.parseLogicExpressions(trigger.condition) && roll(trigger);
  }

  onTrigger(_index: unknown): void {}

  /** Acts at once, without any check. */
  trigger(argument: unknown): void {
    this.onTrigger(argument);
  }

  protected get row(): ChannelModuleRow | undefined {
    return db.get_from_channel_module_db(this.moduleId);
  }

  /** The module's own reason why none of its slots may show. */
  protected slotRefusal(): string | undefined {
    return undefined;
  }

  protected rowOfSlot(slot: ChannelSlot): ChannelSlotRow | undefined {
    return db.get_from_channel_slot_db(slot.getModuleId(), slot.getOwnerViewName(), true);
  }

  protected grantRewards(reason: number): void {
    FrameworkAdapter.ItemManager_addItems(this.row?.rewards ?? [], 1, reason);
  }

  protected openPanel(tipWithoutPanel: string): void {
    if (!openModulePanel(this.moduleId)) FrameworkAdapter.TipManager_showMsgTip(tipWithoutPanel);
  }

  /** Modules read their record once: a later reset or import does not reach them. */
  protected readRecord<Fields extends object>(key: string, defaults: Fields): Fields {
    return withDefaults(FrameworkAdapter.RecordManager_getData(key), defaults);
  }

  /** Asks for no write. The next one takes the record along, and every reward asks for one. */
  protected writeRecord(key: string, fields: object): void {
    FrameworkAdapter.RecordManager_setData(key, { ...fields });
  }

  private registerTriggers(): void {
    if (!this.row) return;
    const triggers = db.getArr_from_channel_trigger_db(this.moduleId, true) ?? [];
    for (const [index, { viewEventUrl }] of triggers.entries()) {
      ViewManager.registerViewEvent(viewEventUrl, () => {
        if (this.isTriggerEnabled(index)) this.onTrigger(index);
      });
    }
  }
}

/** Opens the panel that a module's row names, and tells whether it names one. */
export function openModulePanel(moduleId: string): boolean {
  const viewName = db.get_from_channel_module_db(moduleId)?.panelViewName;
  const panel = viewName ? ViewManager.createPanel(viewName) : null;
  if (panel) ViewManager.openPanel(panel);
  return panel !== null;
}

export const isToday = (seconds: number) => Tools.isOneDay(seconds, Tools.time());

function roll({ ratioCopId, ratioCopIndex }: RatioSwitch): boolean {
  return Tools.random(1, 100) <= CopManager.getNumberValue(ratioCopId, ratioCopIndex);
}
