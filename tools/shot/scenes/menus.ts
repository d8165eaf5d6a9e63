/*
 * Shows the settings, mail, VIP and debug picker panels with prepared contents. Scenes that depend
 * on saved data write a sample record to storage, let the manager load it and then open the panel.
 * The others set remote switches, pass sample entries or tap a list item.
 */
import { CopManager } from '@/config/CopManager';
import { Panels } from '@/config/Panels';
import { Storage } from '@/foundation/Storage';
import { mgrDebug } from '@/screens/modes/debug/mgrDebug';
import { PanelLabelEdit } from '@/screens/modes/debug/pickers/PanelLabelEdit';
import { PanelPicker } from '@/screens/modes/debug/pickers/PanelPicker';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrPostbox } from '@/systems/mgrPostbox';
import { mgrVip } from '@/systems/mgrVip';
import { ViewManager } from '@/ui/ViewManager';
import { sampleMailbox } from '../../headless/sampleMailbox';
import { type Scene, tap } from '../scene';

function deliverMail(): void {
  Storage.setData(mgrPostbox.RECORD_KEY, sampleMailbox());
  mgrPostbox.loadRecord();
}

function openVip(adCount: number, lastVipLevel: number): void {
  const lastObtainTime = mgrGameTimer.getRealWorldTime();
  // The time of the last reward is the present, so the record reads as collected just now. Like
  // the mail, it has no effect until the manager loads it.
  Storage.setData(mgrVip.RECORD_KEY, { bUnlocked: true, adCount, lastVipLevel, lastObtainTime });
  mgrVip.loadRecord();
  ViewManager.openPanel(Panels.PanelVip);
}

function openMail(uid: number): void {
  deliverMail();
  ViewManager.openPanel(Panels.PanelEmailDetail, { uid });
}

export default {
  'PanelSetting-all': () => {
    const s_kefu_text = '客服在线：每天 9:00 至 21:00\n客服邮箱：kefu@vesqora.example';
    // Remote values are handed over as text, so true is written as a string. They are set before
    // the panel opens, so that it is built with them.
    CopManager.setRemoteCops({ b_show_cdk: 'true', b_douyin_material: 'true', s_kefu_text });
    const panel = ViewManager.openPanel(Panels.PanelSetting);
    // The slider belongs to the loaded view, so its value can be set once the resources are there.
    panel?.waitResourceLoaded(() => {
      panel.comMusic.setValue(0.56);
    });
  },
  PanelEmail: () => {
    deliverMail();
    ViewManager.openPanel(Panels.PanelEmail);
  },
  'PanelEmail-empty': () => ViewManager.openPanel(Panels.PanelEmail),
  // The two detail scenes deliver the same mailbox and differ in the mail they open: 2 here and 1
  // for the taken one.
  PanelEmailDetail: () => openMail(2),
  'PanelEmailDetail-taken': () => openMail(1),
  PanelVip: () => openVip(28, 2),
  'PanelVip-max': () => openVip(600, 0),
  PanelPickerBig: () => mgrDebug.showDebugEnters(),
  PanelPicker: () => {
    const names = ['普通', '精良', '稀有', '史诗', '传说', '神话', '全部'];
    // One entry, the fourth, is marked as selected. The callbacks do nothing, as no entry is
    // chosen in the picture.
    const entries = names.map(name => ({ name, bSelect: name === '史诗', callback: () => {} }));
    PanelPicker.open('选择品质', { x: 360, y: 516 }, entries);
  },
  PanelPickerAddItem: async () => {
    ViewManager.openPanel(Panels.PanelPickerAddItem);
    await tap('CC_list/6');
  },
  PanelLabelEdit: () => PanelLabelEdit.open(() => {}, '少侠·云起'),
} satisfies Record<string, Scene>;
