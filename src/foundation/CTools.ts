/*
 * Gathers functions from the helper modules as static fields of one class, so that callers need a
 * single import. It holds no logic: each field refers to the very export of its module, and a
 * change in the helper is a change here. The fields are filled once, while this module loads, so
 * the helpers have to be ready by then. A helper that imports this class back makes a cycle in
 * which one side may find the other unfinished.
 */
import * as calendar from './helpers/calendar';
import * as data from './helpers/data';
import * as geometry from './helpers/geometry';
import * as lines from './helpers/lines';
import * as loading from './helpers/loading';
import * as nodes from './helpers/nodes';
import * as numbers from './helpers/numbers';
import * as random from './helpers/random';
import * as skeletons from './helpers/skeletons';
import * as text from './helpers/text';
import * as touch from './helpers/touch';

/** The game's helpers under one name. Each is described where it is written, in `helpers/`. */
export class CTools {
  /**
   * `readonly` is checked by the compiler alone; at run time these are ordinary properties of the
   * class.
   */
  static readonly loadRes = loading.loadRes;
  static readonly loadPrefab = loading.loadPrefab;
  static readonly loadTexture = loading.loadTexture;
  static readonly toB64CustomSize = loading.toB64CustomSize;
  static readonly loadSkeleton = loading.loadSkeleton;
  static readonly loadSpriteFrame = loading.loadSpriteFrame;
  static readonly loadSpriteFrameKeepHeight = loading.loadSpriteFrameKeepHeight;
  static readonly loadSpriteFrameKeepSize = loading.loadSpriteFrameKeepSize;

  static readonly getSkeletonSkins = skeletons.getSkeletonSkins;
  static readonly getSkinIndex = skeletons.getSkinIndex;
  static readonly getSkeletonAnimations = skeletons.getSkeletonAnimations;
  static readonly getSkeletonAnimationTexts = skeletons.getSkeletonAnimationTexts;
  static readonly getSkeketonAnimationDuration = skeletons.getSkeketonAnimationDuration;
  static readonly setSkeletonMix = skeletons.setSkeletonMix;

  static readonly findChild = nodes.findChild;
  /**
   * Called `setNodeLayer` in its module. A search for one name doesn't find the uses of the other.
   */
  static readonly setLayer = nodes.setNodeLayer;
  static readonly convertScreenPosToFguiPos = nodes.convertScreenPosToFguiPos;
  static readonly convertFguiPosToScreenPos = nodes.convertFguiPosToScreenPos;
  static readonly convertViewportPos2ScreenPos = nodes.convertViewportPos2ScreenPos;

  /**
   * The helper is named for pointers, while the function below that undoes it has the same name in
   * both places.
   */
  static readonly registerTouchHandler = touch.registerPointerHandler;
  static readonly unregisterTouchHandler = touch.unregisterTouchHandler;

  static readonly getType = data.getType;
  static readonly isArray = data.isArray;
  /**
   * Refers to `isMap`, so that function decides what counts as an object here.
   */
  static readonly isObject = data.isMap;

  /**
   * The next two fields have other names in their module: `randomToward` and `randomArr`. The rest
   * of this group keeps its names.
   */
  static readonly random = random.randomToward;
  static readonly randomOne = random.randomArr;
  static readonly extractOne = random.extractOne;
  static readonly grandom = random.grandom;
  static readonly randomNormal = random.randomNormal;
  static readonly RoundTableProbability = random.RoundTableProbability;
  static readonly RoundTableProbabilityForNumberArray = random.RoundTableProbabilityForNumberArray;

  static readonly getTimeByParam = calendar.getTimeByParam;
  static readonly calcTimeInDayHourMinute = calendar.calcTimeInDayHourMinute;
  static readonly hour2Str = calendar.hour2Str;
  static readonly formatHour2ShiChen = calendar.formatHour2ShiChen;

  static readonly formatSigal2Chinese = text.formatSigal2Chinese;
  static readonly formatSigal2Number = text.formatSigal2Number;
  static readonly formatNumber2Chinese = text.formatNumber2Chinese;
  static readonly getAAU = text.getAAU;
  static readonly getNumberAAU = text.getNumberAAU;

  static readonly approximation = numbers.approximation;
  static readonly approximationZero = numbers.approximationZero;

  static readonly approximationVec2 = geometry.approximationVec2;
  static readonly fuzzyEquals = geometry.fuzzyEquals;
  static readonly calcRadian = geometry.calcRadian;
  /**
   * `Tween.bezierTo` does its own calculation and doesn't go through this function.
   */
  static readonly bezierTo = geometry.bezierTo;
  static readonly degreesToVector = geometry.degreesToVector;
  static readonly vectorToDegress = geometry.vectorToDegress;
  static readonly getAngleBetweenDirectionAndDown = geometry.getAngleBetweenDirectionAndDown;

  /**
   * Shared with the line helpers and not copied. If it is an object, a change made through this
   * field shows there too, so a value that has to last needs a copy.
   */
  static readonly tempVec2 = lines.tempVec2;
  static readonly calcLineEquation = lines.calcLineEquation;
  static readonly calc2OrderDermination = lines.calc2OrderDermination;
  static readonly soluteBinaryLinerEquationGroup = lines.soluteBinaryLinerEquationGroup;
  static readonly soluteStraightLineEquation = lines.soluteStraightLineEquation;
  static readonly calcIntersectPointForLine = lines.calcIntersectPointForLine;
  static readonly getTempIntersectPoint = lines.getTempIntersectPoint;
  static readonly isSegmentIntersect = lines.isSegmentIntersect;
  static readonly isLineSegmentIntersect = lines.isLineSegmentIntersect;
  static readonly isLeft = lines.isLeft;
}
