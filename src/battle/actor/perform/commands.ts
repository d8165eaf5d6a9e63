// What the commands of a cutscene do, by their names in `perform_behavior_db`.
import { ACTOR_CATEGORY, LIFE_EFFECT_MODE } from '@/config/Const';
import { tween } from '@/engine/tween/Tween';
import { mgrSound } from '@/foundation/mgrSound';
import { Timer } from '@/foundation/Timer';
import type { Actor } from '../Actor';
import type { EffectParam } from '../effects/EffectParam';
import type { PerformStage } from './PerformStage';

/** A command on its way. Its step waits until `done` is called, or until the performer's tree has finished it. */
export interface Cue {
  stage: PerformStage;
  /** The row's `cmdContent`. */
  words: readonly string[];
  /** The performer that the row names, if there is one. */
  performer: Actor | undefined;
  done(): void;
}

/**
 * A missing or unreadable word gives 0, which some callers turn into a default with `||`. A
 * fraction is cut, so '2.7' gives 2.
 */
const whole = (text = '') => Number.parseInt(text, 10) || 0;
const decimal = (text = '') => Number.parseFloat(text) || 0;

export const STAGE_COMMANDS: Partial<Record<string, (cue: Cue) => void>> = {
  屏幕抖动({ stage, words, done }) {
    const [interval, rangeX, rangeY, count, seconds] = words.map(word => whole(word));
    stage.ditheringInfo = { interval, rangeX, rangeY, count };
    const calm = () => {
      stage.ditheringInfo = null;
      done();
    };
    Timer.callLater(seconds, calm, stage.root);
  },
  移动镜头(cue) {
    // The fifth word decides: 'TRUE' sends the camera back, anything else sends it to a point.
    if (cue.words[4] === 'TRUE') returnCamera(cue);
    else sendCamera(cue);
  },
  缩放镜头({ stage, words: [ratio, seconds], done }) {
    const orthoHeight = stage.convertRoomRatioToOrthoHeight(whole(ratio));
    tween(stage.camera).to(whole(seconds), { orthoHeight }).call(done).start();
  },
  播放音效({ words: [soundId], done }) {
    mgrSound.playSound(soundId);
    done();
  },
  生成固定特效({ stage, words: [pointName, ...effect], done }) {
    addEffect(stage, effect, { mode: LIFE_EFFECT_MODE.FIX_POS, pos: stage.getPathPointData(pointName) });
    done();
  },
  触发特殊逻辑({ stage, words: [name, delay], done }) {
    stage.triggerPlotFunc(name, decimal(delay), done);
  },
  // Finishes at once, so the pause is the step's own duration: a lone row with 2 holds the script
  // for two seconds.
  暂停时间({ done }) {
    done();
  },
  人物渐隐({ stage, words: [seconds], performer, done }) {
    // Missing seconds, or 0, mean a fade of 0.6.
    if (performer) stage.fadeOutNpc(performer, decimal(seconds) || 0.6, done);
  },
};

export const PERFORMER_COMMANDS: Partial<Record<string, (performer: Actor, cue: Cue) => void>> = {
  // Neither this command nor the next calls `done`. They leave a point's name in the actor's
  // database, and `performingBranch` marks the behaviour as executed once it has acted on it.
  设置位置({ database }, { words: [pointName] }) {
    database.setData('appearPoint', pointName);
  },
  移动位置({ database }, { words: [pointName, moveAnimation, idleAnimation, speed] }) {
    database.setData('targetPoint', pointName);
    if (moveAnimation) database.setData('tempMoveAnim', moveAnimation);
    if (idleAnimation) database.setData('tempIdleAnim', idleAnimation);
    if (speed) database.setData('tempMoveSpeed', decimal(speed));
  },
  // The step does not wait for the bubble to go. For a performer 200 high the offset is 80, and
  // without a whole number of seconds the bubble gets 1.5.
  播放气泡(performer, { stage, words: [text, seconds], done }) {
    stage.addNpcDialogue(performer, { x: 0, y: 0.4 * performer.height }, text, whole(seconds) || 1.5);
    done();
  },
  播放动作(performer, { words: [animation, loops, goesOnAtOnce], done }) {
    const bLoop = loops !== 'FALSE';
    // Only an animation that does not loop can hold up the step, and only when the third word is
    // 'FALSE'. In the other cases, a missing word included, the script goes on at once.
    const waits = !bLoop && goesOnAtOnce === 'FALSE';
    performer.setAnimation(animation, false, 1, bLoop, waits ? done : null);
    if (!waits) done();
  },
  设置朝向(performer, { words: [facesRight], done }) {
    performer.forward = facesRight === 'TRUE' ? 1 : -1;
    done();
  },
  生成角色特效(performer, { stage, words, done }) {
    addEffect(stage, words, { mode: LIFE_EFFECT_MODE.FOLLOW_ACTOR, followActor: performer });
    done();
  },
  镜头跟随(performer, { stage, done }) {
    stage.cameraFollowTarget = performer;
    done();
  },
};

function sendCamera({ stage, words: [pointName, dx, dy, seconds], done }: Cue): void {
  // An unknown point falls back to the camera's own position, so the offsets shift it from there:
  // x 100 with '50' gives 150.
  const from = stage.getPathPointData(pointName) ?? stage.camera.node.position;
  stage.bInManualCamera = true;
  stage.moveCameraToPoint({ x: from.x + decimal(dx), y: from.y + decimal(dy) }, decimal(seconds), done);
}

function returnCamera({ stage, words, done }: Cue): void {
  // The manual flag holds until the camera has arrived. `sendCamera` leaves it set, so a script
  // gives the camera back with this command.
  stage.moveCameraToPoint(stage.cameraOldPos ?? stage.camera.node.position, decimal(words[3]), () => {
    stage.bInManualCamera = false;
    stage.cameraOldPos = null;
    done();
  });
}

function addEffect(
  stage: PerformStage,
  [life, prefab, scale]: readonly string[],
  place: Omit<EffectParam, 'prefab'>,
): void {
  const effect = stage.addEffect({ category: ACTOR_CATEGORY.EFFECT, prefab, life: whole(life), ...place });
  // The scale is a whole number too, and a missing one or 0 becomes 1.
  const size = whole(scale) || 1;
  effect.setScale(size, size);
}
