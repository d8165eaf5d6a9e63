/*
 * Gathers helper functions from separate modules as static fields of one class, and adds a few
 * questions about the host platform. The fields hold the functions themselves, so a call shares
 * the state of the helper's module, such as the clock offset. They are filled while the class is
 * evaluated, so a helper module that imported this one could be read before its own body had run.
 * The platform methods ask anew on each call instead.
 */
import * as scalar from '@/engine/math/scalar';
import { world } from '@/engine/world';
import * as calendar from './helpers/calendar';
import * as clock from './helpers/clock';
import * as compare from './helpers/compare';
import * as data from './helpers/data';
import * as format from './helpers/format';
import * as geometry from './helpers/geometry';
import * as http from './helpers/http';
import * as lines from './helpers/lines';
import * as nodes from './helpers/nodes';
import * as numbers from './helpers/numbers';
import * as random from './helpers/random';
import * as sorting from './helpers/sorting';
import * as space from './helpers/space';
import * as text from './helpers/text';
import * as touch from './helpers/touch';
import * as tweens from './helpers/tweens';
import { upperLayers } from './upperLayers';

/** The general helpers under one name. Each is described where it is written, in `helpers/`. */
export class Tools {
  static readonly time = clock.time;
  static readonly timeInToday = clock.timeInToday;
  /**
   * Shifts `time` and `timeInToday` alike, as both read the one offset in the clock module.
   * `Timer.time` keeps an offset of its own, which this leaves alone.
   */
  static readonly setTimeOffset = clock.setTimeOffset;
  static readonly getTimeOffset = clock.getTimeOffset;

  static readonly calcTimeInDay = calendar.calcTimeInDay;
  static readonly calcTimeInWeek = calendar.calcTimeInWeek;
  static readonly isOneDay = calendar.isOneDay;
  static readonly isOneWeek = calendar.isOneWeek;
  static readonly isOneMonth = calendar.isOneMonth;
  /**
   * Each token is replaced once: 3725 seconds by `%h:%M:%S` give 1:02:05.
   */
  static readonly formatTime = calendar.formatTime;
  /**
   * Takes milliseconds, while the other calendar helpers here take seconds, or a `Date` in
   * `formatDate`.
   */
  static readonly formatFullTime = calendar.formatFullTime;
  static readonly formatDate = calendar.formatDate;

  /**
   * Too few values give null for the whole text, while spare ones are ignored. -42 by `%05d` gives
   * -0042, as the sign counts towards the width.
   */
  static readonly format = format.format;

  static readonly dump = text.dump;
  static readonly _dump = text.listing;
  static readonly formatNumToStr = text.formatNumToStr;
  static readonly prefixInteger = text.prefixInteger;
  static readonly getStrByteLen = text.getStrByteLen;
  static readonly formatStrHToV = text.formatStrHToV;

  static readonly _getType = data.getType;
  static readonly forEachMap = data.forEachMap;
  static readonly forEachAny = data.forEachAny;
  /**
   * Empty values are left out here but counted by `getTableCount`: `{ a: null, b: 1 }` has size 1
   * and count 2.
   */
  static readonly getObjSize = data.getObjSize;
  static readonly getTableCount = data.getTableCount;
  /**
   * Dates and functions aren't copied either, so the clone shares them with its source.
   */
  static readonly deepClone = data.deepClone;

  static readonly equal = compare.equal;
  /**
   * The order of the arguments matters: `{ a: 1, b: 2 }` contains `{ a: 1 }`, but not the other
   * way round.
   */
  static readonly contain = compare.contain;
  static readonly compareObj = compare.compareObj;
  static readonly isZero = compare.isZero;
  /**
   * `[true, false, true]` gives 5. Element 31 sets the sign bit, so the result can be negative.
   */
  static readonly booleanArrayToFlagsNumber = compare.booleanArrayToFlagsNumber;
  /**
   * There is no precedence, and an operator stays in force until another replaces it. `[false,
   * 'or', true]` first makes true && false, then false || true, which is true.
   */
  static readonly parseLogicExpressionArray = compare.parseLogicExpressionArray;

  static readonly sortArrayByField = sorting.sortArrayByField;
  static readonly bubbleSort = sorting.bubbleSort;
  static readonly sortTiles = sorting.sortTiles;
  static readonly _origin_sortTiles = sorting.orderTiles;

  static readonly random = random.random;
  static readonly randomFloat = random.randomFloat;
  static readonly randomArr = random.randomArr;
  static readonly randomArrPriorityNonrepetitive = random.randomArrPriorityNonrepetitive;
  static readonly randomGotArrayDatas = random.randomGotArrayDatas;
  static readonly randomGetListArr = random.randomGetListArr;
  static readonly shuffle = random.shuffle;
  static readonly calcWheelTarget = random.calcWheelTarget;
  static readonly RoundTableProbability = random.RoundTableProbability;
  static readonly getRandomNumbersBySeed = random.getRandomNumbersBySeed;
  static readonly _seededRandom = random.seededRandom;
  static readonly generateUUID = random.generateUUID;

  static readonly clamp = numbers.clamp;
  static readonly clampf = numbers.clampf;
  static readonly scaleInRange = numbers.scaleInRange;
  static readonly numToFixedRound = numbers.numToFixedRound;

  /**
   * These two come from the engine's scalar maths, not from a helper module.
   */
  static readonly rad2deg = scalar.toDegrees;
  static readonly deg2rad = scalar.toRadians;

  static readonly distance = geometry.distance;
  static readonly distanceSQ = geometry.distanceSQ;
  static readonly pDistance = geometry.pDistance;
  static readonly pDistanceSQ = geometry.pDistanceSQ;
  static readonly angle = geometry.angle;
  static readonly angleDelta = geometry.angleDelta;
  static readonly calcPointOnArc = geometry.calcPointOnArc;

  static readonly getFootPoint = lines.getFootPoint;
  static readonly quickReject = lines.quickReject;
  static readonly straddle = lines.straddle;
  static readonly isIntersectLineWithLine = lines.isIntersectLineWithLine;
  static readonly getIntersectPointLineWithLine = lines.getIntersectPointLineWithLine;
  static readonly getIntersectPointLineWithRect = lines.getIntersectPointLineWithRect;

  static readonly getReflectByDirAndNormal = space.getReflectByDirAndNormal;
  static readonly calcLookAtWorldRotation = space.calcLookAtWorldRotation;
  static readonly calcQuatSavg = space.calcQuatSavg;
  static readonly createQuadMesh = space.createQuadMesh;

  static readonly recursionChildren = nodes.recursionChildren;
  static readonly findChildrenByName = nodes.findChildrenByName;
  static readonly setNodeLayer = nodes.setNodeLayer;
  static readonly calcRecursiveScale = nodes.calcRecursiveScale;
  static readonly calcRecursiveOpacity = nodes.calcRecursiveOpacity;
  static readonly calcBoundingBoxToWorldWithoutChild = nodes.calcBoundingBoxToWorldWithoutChild;
  static readonly setNodesOutScene = nodes.setNodesOutScene;
  static readonly setNodesOriginalPos = nodes.setNodesOriginalPos;
  static readonly convertFguiPosToViewPortPos = nodes.convertFguiPosToViewPortPos;
  static readonly _debug_calcNodePathByName = nodes.pathByName;
  /**
   * The same function as the line above under a second name, so a change to it reaches both.
   */
  static readonly _debug_calcGobjPathByName = nodes.pathByName;

  static readonly registerTouchHandler = touch.registerTouchHandler;
  static readonly unregisterTouchHandler = touch.unregisterTouchHandler;

  static readonly tweenColor = tweens.tweenColor;
  static readonly tweenEulerRotation = tweens.tweenEulerRotation;
  static readonly jumpTo = tweens.jumpTo;

  static readonly httpGet = http.httpGet;
  static readonly httpPost = http.httpPost;

  /** Whether a browser or a mini-game runtime hosts the game. */
  static isPlatformH5(): boolean {
    return upperLayers().isPlatformH5();
  }

  static isAndroidApp(): boolean {
    // The host is asked first, so a browser on an Android device doesn't count as the app,
    // whatever the system name says.
    return !Tools.isPlatformH5() && world.platform.os === 'android';
  }

  static isPlatformWindows(): boolean {
    return !Tools.isPlatformH5() && world.platform.os === 'windows';
  }

  static isIosApp(): boolean {
    return !Tools.isPlatformH5() && world.platform.os === 'ios';
  }
}
