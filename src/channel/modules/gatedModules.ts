// Modules whose slot view does all the work. They only say when it may show.
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { ChannelManager } from '@/platform/ChannelManager';
import type { ChannelInfo } from '@/platform/channel/ChannelInfo';
import { ChannelModuleBase, UNSUPPORTED } from './ChannelModuleBase';

/** A module that shows only where the host has raised its flag. */
export abstract class FlaggedModule extends ChannelModuleBase {
  /** Null where hosts have no flag for it, and the ratio alone decides. */
  protected abstract readonly flag: keyof ChannelInfo | null;

  protected get isSupported(): boolean {
    return this.flag === null || Boolean(ChannelManager.channelInfo[this.flag]);
  }

  protected override slotRefusal(): string | undefined {
    return this.isSupported ? undefined : UNSUPPORTED;
  }
}

export class ChannelModule4399Logo extends FlaggedModule {
  protected readonly flag = 'is4399Watermark';
}

export class ChannelModuleChannelMoreGameList extends FlaggedModule {
  protected readonly flag = 'isSupportChannelMoreGame';
}

export class ChannelModuleLeisure extends FlaggedModule {
  protected readonly flag = 'isJumpLeisureEnabled';
}

export class ChannelModuleMoreGameBox extends FlaggedModule {
  protected readonly flag = 'isSupportChannelMoreGameBox';
}

export class ChannelModuleTavoMoreGame extends FlaggedModule {
  protected readonly flag = 'isTavoMoreGame';
}

export class ChannelModuleJumpGameList extends ChannelModuleBase {}

export class ChannelModulePrivacyPolicy extends ChannelModuleBase {}

export class ChannelModuleAgeInfo extends ChannelModuleBase {
  protected override slotRefusal(): string | undefined {
    const { isShowAgeLevelInfo, ageLevelInfo } = ChannelManager.baseChannelInfo;
    if (!isShowAgeLevelInfo) return UNSUPPORTED;
    return ageLevelInfo ? undefined : '缺少文本内容';
  }
}

/** Withdraws while the host has no game to promote. */
export class ChannelModuleJumpGameSingle extends ChannelModuleBase {
  private bNonJumpInfo = false;

  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListener(this, BaseMsg.SDK_OPEN_JUMP_RESULT, ({ type, jumpInfo }) => {
      if (type === 'single') this.bNonJumpInfo = jumpInfo.length === 0;
    });
  }

  protected override slotRefusal(): string | undefined {
    return this.bNonJumpInfo ? '未配置jumpInfo' : undefined;
  }
}
