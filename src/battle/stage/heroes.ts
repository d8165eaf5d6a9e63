// How the player's hero, his pet and his rival enter a battle.
import type { Point } from '@/battle/actor/Point';
import { MarkSystem } from '@/battle/fight/marks/MarkSystem';
import { Pet } from '@/battle/fight/pets/Pet';
import type { Role } from '@/battle/fight/roles/Role';
import { RoleMain } from '@/battle/fight/roles/RoleMain';
import { RolePVP } from '@/battle/fight/roles/RolePVP';
import { RoleTower } from '@/battle/fight/roles/RoleTower';
import { RoleTrain } from '@/battle/fight/roles/RoleTrain';
import { ACTOR_CATEGORY, ATTRIBUTE, DETECTION_GROUP, GAME_MODE } from '@/config/Const';
import type { TreasureData, Worn } from '@/config/ItemData';
import { GUIDE_ID } from '@/config/ids/guides';
import { Vec2 } from '@/engine/math/Vec2';
import { tween } from '@/engine/tween/Tween';
import { type BatchData, baseValue } from '@/systems/data/BatchData';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrGame } from '@/systems/mgrGame';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { GuideManager } from '@/ui/guide/GuideManager';
import { battleDebug } from './battleDebug';
import type { ActorClass } from './field/MapActorFactory';
import type { GameController } from './GameController';

const DUEL_CORNERS = { own: { x: -300, y: -190 }, rival: { x: 300, y: -190 } };
/**
 * Added to the hero's y, so it is measured from where he will land.
 */
const FALL_HEIGHT = 1000;
/** The guides that send a new player into a realm, each with the one that follows his win there. */
const REALM_GUIDES = [
  { entering: GUIDE_ID.RUNE_STONES, following: GUIDE_ID.DOUBLE_LOOT },
  { entering: GUIDE_ID.CORE_RELIC, following: GUIDE_ID.RELICS },
];
const LAST_GUIDED_REALM_STAGE = 2;

/**
 * Built at each call, so the role classes are read only then and not while this module loads. The
 * Record type demands a class for every mode.
 */
const roleClasses = (): Record<GAME_MODE, ActorClass<Role>> => ({
  [GAME_MODE.MAIN]: RoleMain,
  [GAME_MODE.TRAINING]: RoleTrain,
  [GAME_MODE.PVP]: RolePVP,
  [GAME_MODE.SECRET_REALM]: RoleTower,
});

/**
 * The order matters: the hero is set in the battle before enter(), and his pet comes after it,
 * because the pet's attributes are worked out from his finished ATTACK.
 */
export function loadRole(battle: GameController): Role {
  const role = new (roleClasses()[battle.MODE])('role', ACTOR_CATEGORY.ROLE, 'role', battle.root);
  role.wingId = mgrWing.getShowWingId();
  role.position = startOf(battle);
  // Some of his skills look for him in the battle as soon as they are created.
  battle.role = role;
  enter(battle, role, ownBatch(battle), mgrTreasure.wearedTreasures);
  loadPet(battle, role);
  return role;
}

export function loadRoleEnemy(battle: GameController, opponent: RankUserItem): RolePVP {
  const { wingId, clothingIds, wearedTreasures } = opponent.batchUserData;
  const rival = new RolePVP('roleEnemy', ACTOR_CATEGORY.ROLE, 'roleEnemy', battle.root);
  rival.wingId = wingId;
  rival.clothingIds = clothingIds;
  rival.position = DUEL_CORNERS.rival;

  const batch = mgrRole.getRankUserBatchData(opponent);
  // The batch is changed before enter() passes it to setBaseAttribute(). As ENEMY the rival is
  // found by the battle's searches for live enemies, and his own target group points back at the
  // hero's side.
  batch.baseData.DETECTION_GROUP = DETECTION_GROUP.ENEMY;
  batch.baseData.TARGET_DETECTION_GROUP = DETECTION_GROUP.ROLE;
  enter(battle, rival, batch, wearedTreasures);
  return rival;
}

/** The very first battle begins with the hero dropping from the sky. */
export function fallRole(role: Role): void {
  // Read before the hero is lifted, since it is where the tween must end. From a ground of 50 he
  // starts at 1050 and is back at 50 after one second; only then does `bFall` end and `bGetUp`
  // begin.
  const ground = role.y;
  role.bFall = true;
  role.y = ground + FALL_HEIGHT;
  tween(role).to(1, { y: ground }).set({ bFall: false, bGetUp: true }).start();
}

/**
 * Shared by the hero and his rival. Here base attributes and entries follow adopt(), so init()
 * can't count on them, but both are in place before the role is shown.
 */
function enter(battle: GameController, role: Role, batch: BatchData, stones: Worn<TreasureData>): void {
  battle.adopt(role);
  role.setBaseAttribute(batch.baseData);
  role.createEntries(batch.entries);
  battle.show(role, false);
  role.tryAddBloodBar();
  // Assigned to the role before init() runs, so that code reached from there can already find it
  // on him.
  role.markSystem = new MarkSystem(battle, role);
  role.markSystem.init(stones);
}

function loadPet(battle: GameController, role: Role): void {
  const petData = mgrPet.getFollowPet();
  // Having no pet that follows is a normal case, and `role.pet` is then left untouched.
  if (!petData) return;

  const pet = new Pet('pet', ACTOR_CATEGORY.PET, petData.itemId, battle.root);
  // Hero and pet are linked both ways before adopt(), so that the pet's init() can reach its
  // master.
  role.pet = pet;
  pet.role = role;
  pet.petData = petData;
  pet.position = role.position;
  battle.adopt(pet);
  // Needs the hero's attributes and entries applied already, which loadRole() ensures by calling
  // enter() first.
  const { baseData, entries } = mgrPet.getBatchData(role.ATTACK, petData);
  pet.setBaseAttribute(baseData);
  pet.createEntries(entries);
  battle.show(pet, false);
}

function startOf(battle: GameController): Point {
  // Outside the arena he starts at the road's current path element, or at zero if the battle has
  // no road.
  return battle.MODE === GAME_MODE.PVP ? DUEL_CORNERS.own : (battle.road?.curPathElement.pos ?? Vec2.ZERO);
}

function ownBatch(battle: GameController): BatchData {
  const batch = mgrRole.getBatchData();
  // Reads the current base value and writes the product back, so repeated factors on one key would
  // multiply: 100 doubled and then tripled gives 600.
  const multiply = (key: ATTRIBUTE, factor: number) => {
    batch.baseData[key] = baseValue(batch.baseData, key) * factor;
  };
  if (isGuidedRealm(battle)) multiply(ATTRIBUTE.DEFENSE, 2);
  // A scale of 1 or less changes nothing. With 3, an attack of 200 enters the battle as 600, and
  // the hit points grow by the same factor.
  if (battleDebug.attackHpScale > 1) {
    multiply(ATTRIBUTE.ATTACK, battleDebug.attackHpScale);
    multiply(ATTRIBUTE.HP, battleDebug.attackHpScale);
  }
  return batch;
}

/** A realm that the tutorial counts on the player to win. */
function isGuidedRealm({ MODE, stageId }: GameController): boolean {
  // Realm stages above 2 get no help, whatever the state of the guides.
  if (MODE !== GAME_MODE.SECRET_REALM || stageId > LAST_GUIDED_REALM_STAGE) return false;
  // One pair is enough: its entering guide is completed and its following guide can be triggered.
  // ownBatch() then doubles the hero's defence.
  return REALM_GUIDES.some(
    ({ entering, following }) => GuideManager.isGuideCompleted(entering) && mgrGame.isCanTrigerGuide(following),
  );
}
