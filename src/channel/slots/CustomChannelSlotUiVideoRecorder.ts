/*
 * Shows the recorder's buttons according to the recorder module and passes taps on to it. No
 * recording state is kept here: refresh reads the module afresh on loading, on each status message
 * and once a second. The tap handlers change no button themselves, so what shows follows the
 * module and not the tap.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import { UiButton } from '@/toolkit/components/UiButton';
import { defineView } from '@/ui/view/defineView';
import { ChannelModuleVideoRecorder, RECORD_STATUS } from '../modules/ChannelModuleVideoRecorder';
import { SlotUiBase } from './SlotUiBase';

/** The recorder's three buttons, of which one shows. */
export class CustomChannelSlotUiVideoRecorder extends defineView(
  SlotUiBase,
  'ui://channel/CustomChannelSlotUiVideoRecorder',
  () => ({
    CC_buttonShare: UiButton,
    CC_buttonStart: UiButton,
    CC_buttonStop: UiButton,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    MsgHandler.registerListener(this, BaseMsg.VIDEO_RECORDER_STATUS_CHANGED, () => this.refresh());
    Timer.callLoop(1, () => this.refresh(), this.node);
    // A recording may be running already, and a tap on the start button would throw it away.
    this.refresh();
  }

  onClickButtonStart(): void {
    ChannelModuleVideoRecorder.inst?.startRecordGameVideo();
  }

  onClickButtonStop(): void {
    ChannelModuleVideoRecorder.inst?.stopRecordGameVideo(false);
  }

  onClickButtonShare(): void {
    ChannelModuleVideoRecorder.inst?.shareGameVideo();
  }

  private refresh(): void {
    const recorder = ChannelModuleVideoRecorder.inst;
    // Without a module instance both flags are false, so the start button shows, and a tap on it
    // does nothing.
    const isRecording = recorder?.getRecordStatus() === RECORD_STATUS.RECORDING;
    const canShare = recorder?.canShare() ?? false;
    this.buttonStop.visible = isRecording;
    this.buttonShare.visible = canShare;
    this.buttonStart.visible = !isRecording && !canShare;
  }
}
