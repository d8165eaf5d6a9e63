/*
 * Fills the settings dialog once on loading, from the sound manager, the channel, the remote
 * configuration and the video recorder, and passes the player's changes back to them. Volumes take
 * effect during the drag but are flushed to storage only at its end. Copying the player's id is
 * the one step that finishes later: the tap raises a flag, and a clipboard message answers it.
 * Taps on the two volume icons build up a string that is compared with a build setting.
 */
import { ChannelModuleVideoRecorder } from '@/channel/modules/ChannelModuleVideoRecorder';
import { CopManager } from '@/config/CopManager';
import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import { BaseMsg } from '@/foundation/BaseMsg';
import { buildSettings } from '@/foundation/buildSettings';
import { Global } from '@/foundation/Global';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { Storage } from '@/foundation/Storage';
import { ChannelManager } from '@/platform/ChannelManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { mgrDebug } from '@/screens/modes/debug/mgrDebug';
import { isMaterialMode } from '@/systems/rules/switches';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';
import { CustomSetttingSlider } from './CustomSetttingSlider';

/** Volumes, screen recording, who the player is, and the ways to gift codes, announcements and the record reset. */
export class PanelSetting extends defineView(CustomPanelBase, 'ui://setting/PanelSetting', () => ({
  CC_buttonAnnouncement: UiButton,
  CC_buttonCdk: UiButton,
  CC_buttonClose: UiButton,
  CC_buttonCopy: UiButton,
  CC_buttonMaterial: UiButton,
  CC_buttonMusic: GGraph,
  CC_buttonResetRecord: UiButton,
  CC_buttonScreenRecording: UiButton,
  CC_buttonSound: GGraph,
  CC_comMusic: CustomSetttingSlider,
  CC_comSound: CustomSetttingSlider,
  CC_controllerShowCdk: Controller,
  CC_labelKefu: UiText,
  CC_labelUuid: UiText,
  CC_labelVersion: UiText,
})) {
  override readonly PANEL_NAME = '设置界面';
  /** The taps on the two volume icons so far. It only grows, so the tap code fires once at most. */
  private curPassword = '';
  /**
   * Raised by a tap on the copy button and lowered by the next clipboard result, so that a copy
   * made elsewhere doesn't bring up this panel's tip.
   */
  private isCopyingId = false;

  override isTimeStop(): boolean {
    return true;
  }

  override isContentFullScreen(): boolean {
    return false;
  }

  override isClickShadowClose(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Shared by both sliders as their end callback: a drag changes the volume many times but asks
    // for one flush.
    const save = () => Storage.requestFlush();
    this.comMusic.onChangeCb(volume => mgrSound.setMusicVomue(volume), save);
    // setValue only draws, so showing the stored volume doesn't send it back to mgrSound.
    this.comMusic.setValue(mgrSound.getMusicVolmue());
    this.comSound.onChangeCb(volume => mgrSound.setEffectVolume(volume), save);
    this.comSound.setValue(mgrSound.getEffectVolume());

    this.labelVersion.text = `版本号:v_${Global.BUILD_VERSION}`;
    this.labelUuid.text = `角色UID:${ChannelManager.channelInfo.uuid}`;
    // An empty id leaves nothing to copy.
    this.buttonCopy.visible = ChannelManager.channelInfo.uuid !== '';
    this.labelKefu.text = CopManager.getStringValue('s_kefu_text');
    this.controllerShowCdk.selectedPage = CopManager.getBooleanValue('b_show_cdk');
    this.buttonMaterial.visible = isMaterialMode();
    // Sets the page of the recording row before the layout is adapted below.
    this.showRecordingSwitch();
    // The recording row makes the dialog higher.
    this.adapterResolution();
    // The flag falls on a failed copy too. Otherwise it would stay up, and a later successful copy
    // from somewhere else would be announced as the player's id.
    MsgHandler.registerListener(this, BaseMsg.SDK_SET_CLIPBOARD_DATA_RESULT, ({ bSuccessful }) => {
      if (this.isCopyingId && bSuccessful) mgrTip.showMsgTip('角色UID已复制到粘贴板');
      this.isCopyingId = false;
    });
  }

  /**
   * A tap on the icon leaves the volume alone and only adds a digit to the tap code.
   */
  onClickButtonMusic(): void {
    this.addToTapCode('1');
  }

  onClickButtonSound(): void {
    this.addToTapCode('2');
  }

  onClickButtonScreenRecording(): void {
    const recorder = ChannelModuleVideoRecorder.inst;
    // Without a recorder on this channel there is nothing to switch, and the row is on its 'none'
    // page.
    if (!recorder) return;
    // The recorder owns the setting. It is flipped there, saved and flushed, and only then read
    // back for the button, so the button shows the recorder's state and not a copy kept here.
    recorder.bEnabledFromSetting = !recorder.bEnabledFromSetting;
    recorder.saveRecord();
    Storage.requestFlush();
    this.showRecordingSwitch();
  }

  onClickButtonCopy(): void {
    log.log('PanelSetting.onClickButtonCopy');
    // Raised before the request, so that even a result delivered during the call finds it set.
    this.isCopyingId = true;
    SdkBridgeTavoSDKV7.setClipboardData(ChannelManager.channelInfo.uuid);
  }

  onClickButtonCdk(): void {
    log.log('PanelSetting.onClickButtonCdk');
    ViewManager.openPanel(Panels.PanelCdk);
  }

  onClickButtonAnnouncement(): void {
    log.log('PanelSetting.onClickButtonAnnouncement');
    ViewManager.openPanel(Panels.PanelAnnounceMent);
    // Announcements take the place of this dialog, whereas gift codes and the record reset open
    // while it stays.
    this.close();
  }

  onClickButtonResetRecord(): void {
    log.log('PanelSetting.onClickButtonResetRecord');
    ViewManager.openPanel(Panels.PanelResetRecord);
  }

  onClickButtonMaterial(): void {
    log.log('PanelSetting.onClickButtonMaterial');
    mgrDebug.showDouyinMaterialEntries();
  }

  onClickButtonClose(): void {
    this.close();
  }

  /**
   * Draws two separate things: whether the recording row is there at all, and whether its button
   * looks pressed. A missing recorder gives 'none' and 'notPitch'. Runs on loading and again after
   * each flip of the switch.
   */
  private showRecordingSwitch(): void {
    const recorder = ChannelModuleVideoRecorder.inst;
    this.setPage('videoRecord', recorder?.isOpenVideoRecord() ? 'have' : 'none');
    this.buttonScreenRecording.setPage('onClick', recorder?.bEnabledFromSetting ? 'onPitch' : 'notPitch');
  }

  /**
   * The whole string has to match, counted from the first tap on this panel. If the setting were
   * '12', music then sound would match, but sound, music, sound makes '212' and can't match any
   * more; a new panel starts again from nothing.
   */
  private addToTapCode(digit: string): void {
    this.curPassword += digit;
    if (this.curPassword !== buildSettings.debugTapCode) return;
    // A match opens the debug entries for players on the debug list and turns on the engine's
    // statistics for others.
    if (ChannelManager.bDebugWhiteUser) mgrDebug.showDebugEnters();
    else director.showStats = true;
  }
}
