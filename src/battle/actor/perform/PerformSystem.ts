/*
 * Plays a cutscene script as a list of steps, one at a time. `playScript` turns the script's rows
 * into steps; `updatePerforming` sends out a step, waits until its behaviours are all marked as
 * executed, lets its duration pass and looks for the next unfinished one. Progress lives in the
 * `executed` flags: commands set them through `done`, performers' trees through
 * `executingBehavior`, and a skip sets them all. Performers must be registered after `init`, which
 * empties their list.
 */
import { db } from '@/config/db';
import { log } from '@/foundation/log';
import { mgrTip } from '@/ui/tips/mgrTip';
import type { Actor } from '../Actor';
import type { Behavior } from './Behavior';
import { type Cue, PERFORMER_COMMANDS, STAGE_COMMANDS } from './commands';
import { mgrPerform } from './mgrPerform';
import type { PerformStage } from './PerformStage';

interface Step {
  behaviors: Behavior[];
  /** The seconds that it lasts after all its behaviours are done. */
  duration: number;
}

/**
 * A step whose ids were all unknown has no behaviours, so it counts as finished and is passed
 * over.
 */
const isUnfinished = (step: Step) => step.behaviors.some(behavior => !behavior.executed);

/** The director of a battle's cutscenes: it sends a step's commands, waits for them, and goes on to the next step. */
export class PerformSystem {
  bPerforming = false;
  curPlayingScript = '';
  bClickedSkip = false;

  declare private controller: PerformStage;
  private readonly performers = new Map<string, Actor>();
  private readonly participants = new Set<string>();
  private behaviorInfos: Step[] = [];
  private executingBehaviorInfo: Step | undefined;
  private passTime = 0;
  private scriptEndFunc: (() => void) | undefined;

  init(controller: PerformStage): void {
    this.controller = controller;
    this.performers.clear();
    this.clearScript();
  }

  /** Whether a script plays and, when a name is given, whether that performer is in it. */
  isPerforming(name?: string): boolean {
    return this.bPerforming && (!name || this.participants.has(name));
  }

  registerPerform(actor: Actor): void {
    // A second actor of the same name is reported but still replaces the first.
    if (this.performers.has(actor.name)) log.error(`${actor.name}已经注册过表演系统!`);
    this.performers.set(actor.name, actor);
  }

  /**
   * If another script is playing or the id is unknown, the call starts nothing and drops `onEnd`
   * uncalled.
   */
  playScript(scriptId: string, onEnd?: () => void): void {
    if (this.bPerforming) {
      mgrTip.showMsgTip(`正在表演剧本${this.curPlayingScript}!`);
      return;
    }
    const script = db.get_from_perform_script_db(scriptId);
    if (!script) return;

    log.warn('剧本开始!');
    this.bPerforming = true;
    this.curPlayingScript = scriptId;
    this.scriptEndFunc = onEnd;
    // Reading the steps also fills `participants`, which the loop below needs to show only this
    // script's performers.
    this.behaviorInfos = script.behaviors.map(ids => this.readStep(ids));
    for (const [name, performer] of this.performers) {
      if (this.participants.has(name)) performer.opacity = 255;
    }
  }

  /** Every battle frame, with the time before the battle speed. */
  updatePerforming(dt: number): void {
    const current = this.executingBehaviorInfo;
    if (!this.bPerforming || (current && isUnfinished(current))) return;

    // Time counts only once the step's behaviours are done: with a duration of 0.5 and frames of
    // 0.2, `passTime` goes 0.2, 0.4, 0.6, and the third frame moves on.
    this.passTime += dt;
    if (current && this.passTime < current.duration) return;

    const next = this.behaviorInfos.find(isUnfinished);
    if (!next) {
      log.warn('剧本结束!');
      // Recorded before the end callback runs, since that may ask about this script or start
      // another and so change `curPlayingScript`.
      mgrPerform.recordScriptPlay(this.curPlayingScript);
      this.endPerformance();
      return;
    }

    this.executingBehaviorInfo = next;
    this.passTime = 0;
    for (const behavior of next.behaviors) this.distributeMessage(behavior);
  }

  /** The script then ends after the duration of its current step, and counts as played. */
  skipPerform(): void {
    for (const behavior of this.behaviorInfos.flatMap(step => step.behaviors)) {
      behavior.executed = true;
      this.bClickedSkip = true;
    }
  }

  endPerformance(): void {
    const onEnd = this.scriptEndFunc;
    // Cleared first, so that `onEnd` can start a new script without having it wiped.
    // `bClickedSkip` is reset only afterwards, so `onEnd` can still read it.
    this.clearScript();
    onEnd?.();
    this.bClickedSkip = false;
  }

  private clearScript(): void {
    this.bPerforming = false;
    this.behaviorInfos = [];
    this.participants.clear();
    this.executingBehaviorInfo = undefined;
    this.scriptEndFunc = undefined;
  }

  private readStep(behaviorIds: readonly string[]): Step {
    const step: Step = { behaviors: [], duration: 0 };
    for (const id of behaviorIds) {
      const behaviorData = db.get_from_perform_behavior_db(id, true);
      if (!behaviorData) {
        log.error(`不存在行为id${id},剧本id${this.curPlayingScript}`);
        continue;
      }
      this.participants.add(behaviorData.npcTag);
      step.behaviors.push({ behaviorData, executed: false });
      // The behaviours of a step start together, so the longest counts: 1 and 2.5 give 2.5.
      step.duration = Math.max(step.duration, behaviorData.duration);
    }
    return step;
  }

  private distributeMessage(behavior: Behavior): void {
    const { cmdName, cmdContent, npcTag } = behavior.behaviorData;
    log.log('执行指令', cmdName);
    const stage = this.controller;
    const performer = this.performers.get(npcTag);
    const done = () => {
      if (stage.root.isValid) behavior.executed = true;
    };
    const cue = { stage, words: cmdContent, performer, done };
    const stageCommand = STAGE_COMMANDS[cmdName];
    // A stage command goes out even when no performer is registered under `npcTag`, and it leaves
    // `executingBehavior` untouched.
    if (stageCommand) stageCommand(cue);
    else if (performer) this.onMsgPlayPerformBehavior(performer, behavior, cue);
  }

  private onMsgPlayPerformBehavior(performer: Actor, behavior: Behavior, cue: Cue): void {
    const { id, cmdName } = behavior.behaviorData;
    if (performer.executingBehavior?.executed === false) {
      log.warn(`${performer.name}的命令还在执行中,却收到了新的命令!命令id:${id}`);
    }
    // The performer's tree marks whatever stands here as executed, so an earlier command still
    // running there loses its report.
    performer.executingBehavior = behavior;
    PERFORMER_COMMANDS[cmdName]?.(performer, cue);
  }
}
