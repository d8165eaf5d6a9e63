/*
 * Shows the story intro, the stage page with its panels, secret realms and the stage ranking. The
 * story scenes are one panel seen at different times. The stage scenes share a page that is opened
 * with a realm and some used energy, and then tap on from there. The ranking runs against a host
 * with a sample board.
 */
import { Panels } from '@/config/Panels';
import { STAGE_RANK_ID } from '@/contract/rankings';
import { Host } from '@/host/Host';
import { WebHost } from '@/platform/bridge/WebHost';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrRank } from '@/systems/mgrRank';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { ViewManager } from '@/ui/ViewManager';
import { sampleBoard, sampleEntry } from '../sampleBoard';
import { type Scene, step, tap, until } from '../scene';

const story = (seconds: number) => async () => {
  const panel = ViewManager.openPanel(Panels.PanelStartPlot);
  // The seconds count from here, so that loading time does not shift the picture into another part
  // of the story.
  await until(() => panel?.isResourceLoaded());
  await step(seconds);
};

function openRealm(templateId: number): void {
  // The current realm is cleared first, so that the one asked for can take its place.
  mgrSecretRealm.curSecretRealmInfo = null;
  mgrSecretRealm.tryTriggerSecretRealm(mgrGameStage.curStage - 1, templateId);
}

async function openStagePage(): Promise<void> {
  openRealm(1001);
  mgrGameStage.addEnergyUse(1080);
  ViewManager.openPanel(Panels.PanelMain, { mianPage: 'STAGE' });
  await step(0.5);
}

const realm = (templateId: number) => async () => {
  await openStagePage();
  // The page has already opened realm 1001. This call replaces it with the wanted template before
  // the button is tapped.
  openRealm(templateId);
  await tap('CC_buttonSecretRealm');
};

export default {
  PanelStartPlot: story(2),
  'PanelStartPlot-jq02': story(7.5),
  'PanelStartPlot-jq03': story(10.3),
  'PanelStartPlot-jq03-armed': story(12.5),
  'PanelStartPlot-jq04': story(17.5),
  'PanelStartPlot-jq05': story(22),
  PanelUnlockNewPlayMethod: () => ViewManager.openPanel(Panels.PanelUnlockNewPlayMethod, { playMethodId: 'PET' }),
  'PanelMain-stage': openStagePage,
  'PanelMain-stage-info': async () => {
    await openStagePage();
    await tap('CC_buttonEnergyDetail');
  },
  'PanelMain-camp': () => ViewManager.openPanel(Panels.PanelMain, { mianPage: 'CAMP' }),
  PanelEnergy: async () => {
    // The full daily amount is used up here, and opening the page adds another 1080 on top.
    mgrGameStage.addEnergyUse(mgrGameStage.getDaiyMaxEnergy());
    await openStagePage();
    await tap('CC_buttonEnter');
    await tap('CC_buttonUse');
  },
  PanelStageDropDetail: async () => {
    await openStagePage();
    await tap('CC_buttonDropDetail');
  },
  PanelSecretRealm: realm(1001),
  'PanelSecretRealm-relic': realm(2001),
  'PanelSecretRealm-material': realm(3001),
  'PanelSecretRealm-pet': realm(4001),
  PanelStageRank: async () => {
    const entries = () => Array.from({ length: 14 }, (_, index) => sampleEntry(index + 1));
    new Host(WebHost.middleware, [sampleBoard(entries, () => sampleEntry(12))]).install();
    // The panel opens when the ranking has been answered, and the step below gives it time to come
    // up.
    mgrRank.requestCompletedRankInfos(STAGE_RANK_ID, () => ViewManager.openPanel(Panels.PanelStageRank));
    await step(0.5);
  },
} satisfies Record<string, Scene>;
