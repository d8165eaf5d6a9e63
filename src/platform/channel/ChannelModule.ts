import type { UiObject } from '@/toolkit/objects/UiObject';

/** A place on a screen where a channel feature may show. */
export interface ChannelSlot extends Pick<UiObject, 'width' | 'userData' | 'isDisposed' | 'localToGlobal'> {
  /** Both are empty until the slot has found its panel. */
  getModuleId(): string;
  getOwnerViewName(): string;
}

/** What the channel manager asks of a feature, such as sharing or the desktop shortcut. */
export interface ChannelModule {
  /** The reason why the slot may not show; nothing when it may. */
  checkSlotEnabled(slot: ChannelSlot, bIgnoreRatio?: boolean): string | undefined;
  onSlotLoad(slot: ChannelSlot): void;
  onSlotDestroy(slot: ChannelSlot): void;
  onSlotFocus(slot: ChannelSlot): void;
  onSlotUnFocus(slot: ChannelSlot): void;
  trigger(argument: unknown): void;
}

export type ChannelModuleClass = new (moduleId: string) => ChannelModule;
