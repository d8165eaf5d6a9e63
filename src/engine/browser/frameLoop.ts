/*
 * Drives the game from the screen's refreshes: the pacer says how many ticks are due, and one
 * picture follows them however many there were.
 */
import { director, FRAME_SECONDS } from '../director';
import type { Painter } from '../draw/Painter';
import { backgroundColor, paintScene } from '../draw/paintScene';
import type { Display } from '../world';
import { FramePacer } from './FramePacer';
import { StatsOverlay } from './StatsOverlay';

const paintRunningScene = (painter: Painter) => paintScene(director.scene, painter);

export function drawFrame(display: Display): void {
  display.draw(backgroundColor(), paintRunningScene);
}

export function runFrames(display: Display): void {
  const pacer = new FramePacer(FRAME_SECONDS * 1000);
  const stats = new StatsOverlay();
  let pictures = 0;
  const onRefresh = (time: number) => {
    // Asked for first, so the loop goes on even if a tick or the drawing throws.
    requestAnimationFrame(onRefresh);
    const due = pacer.framesDueAt(time);
    if (due === 0) return;
    const began = performance.now();
    for (let frame = 0; frame < due; frame++) director.tick();
    // While loading, every second picture is skipped, but the ticks have already run.
    if (director.isLoading && ++pictures % 2) return;
    drawFrame(display);
    stats.count(director.showStats, performance.now() - began, display);
  };
  requestAnimationFrame(onRefresh);
}
