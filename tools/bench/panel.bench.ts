import { ViewManager } from '@/ui/ViewManager';
import { FguiViewBase } from '@/ui/view/FguiViewBase';
import { PANEL_SAMPLES } from '../headless/panelSamples';
import { startGame } from '../headless/startGame';
import { cpuTime, median } from './cpuTime';
import type { Measure } from './main';

const OPENINGS = 9;
const LISTED = 3;

/** What it costs to open each panel once its package is loaded: building, binding, filling and its first frame. */
export default async function measure(): Promise<Measure[]> {
  const game = await startGame({ stage: 30 });
  FguiViewBase.autoReleaseGUIPackage = false;

  const measures: Measure[] = [];
  for (const [name, context] of Object.entries(PANEL_SAMPLES)) {
    const times: number[] = [];
    // The first opening loads the package, and is not counted.
    for (let opening = 0; opening <= OPENINGS; opening++) {
      const time = cpuTime(() => {
        const panel = ViewManager.createPanel(name, context());
        if (panel) ViewManager.openPanel(panel);
        game.step();
      });
      if (opening > 0) times.push(time);
      await game.rest();
      // What a panel opens as it closes must not fall into the next measurement.
      for (const shown of ViewManager.getPanels()) shown.onClose(null).close(true);
    }
    measures.push({ name: `opening ${name}`, figure: median(times), unit: 'ms' });
  }
  return measures.sort((first, second) => second.figure - first.figure).slice(0, LISTED);
}
