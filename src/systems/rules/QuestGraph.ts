/*
 * Indexes quest steps by successor, by predecessor and by the first step of their series, so that
 * the other methods answer from maps built once in the constructor. A loop reachable from a
 * starting step is logged but stays in the graph, so code that walks it has to guard against going
 * round.
 */
import type { LogicTaskRow } from '@/config/tables/progress';
import { log } from '@/foundation/log';

/** How the steps of the quest chains follow one another. */
export class QuestGraph {
  private readonly cur2Next = new Map<string, readonly string[]>();
  private readonly cur2Pre = new Map<string, string[]>();
  private readonly series2Start = new Map<string, string>();

  constructor(steps: readonly LogicTaskRow[]) {
    for (const { id, nextIds } of steps) {
      this.cur2Next.set(id, nextIds);
      for (const nextId of nextIds) this.cur2Pre.set(nextId, [...this.before(nextId), id]);
    }
    // This needs a second pass: a step is a start when no row names it as next, which is known
    // only after all rows are read.
    for (const { id, seriesId } of steps.filter(step => this.before(step.id).length === 0)) {
      this.series2Start.set(seriesId, id);
      this.reportLoop(id);
    }
  }

  after(stepId: string): readonly string[] {
    return this.cur2Next.get(stepId) ?? [];
  }

  before(stepId: string): readonly string[] {
    return this.cur2Pre.get(stepId) ?? [];
  }

  startOf(seriesId: string): string | undefined {
    return this.series2Start.get(seriesId);
  }

  /** The last step on the way along first successors. The way also ends before a loop or a step that is gone. */
  endFrom(startId: string): string {
    const visited = new Set<string>();
    let last = startId;
    // A step without successors yields undefined here, which the map doesn't have, so the walk
    // ends. With A to B and B back to A, starting at A gives B.
    for (let step = startId; this.cur2Next.has(step) && !visited.has(step); step = this.after(step)[0]) {
      visited.add(step);
      last = step;
    }
    return last;
  }

  private reportLoop(startId: string): void {
    const visited = new Set<string>();
    // Goes one level deeper per round. The Set merges branches that meet, so their common
    // successor is followed once. Without the return on a repeated step, a loop would keep this
    // running forever.
    for (let level = [startId]; level.length > 0; level = [...new Set(level.flatMap(step => this.after(step)))]) {
      const repeated = level.find(step => visited.has(step));
      if (repeated !== undefined) {
        log.error('任务出现循环: ', repeated);
        return;
      }
      for (const step of level) visited.add(step);
    }
  }
}
