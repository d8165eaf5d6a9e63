import { mgrPerform } from '@/battle/actor/perform/mgrPerform';
import { mgrChannel } from '@/channel/mgrChannel';
import { mgrDouYinMoreGame } from '@/channel/promotions/mgrDouYinMoreGame';
import { mgrSound } from '@/foundation/mgrSound';
import { mgrDebug } from '@/screens/modes/debug/mgrDebug';
import { mgrSecondaryGame } from '@/sidegame/mgrSecondaryGame';
import { mgrAnnouncement } from '@/systems/mgrAnnouncement';
import { mgrBaseTask } from '@/systems/mgrBaseTask';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrDrop } from '@/systems/mgrDrop';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItemRecover } from '@/systems/mgrItemRecover';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrPostbox } from '@/systems/mgrPostbox';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRank } from '@/systems/mgrRank';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrShop } from '@/systems/mgrShop';
import { mgrStartReward } from '@/systems/mgrStartReward';
import { mgrTask } from '@/systems/mgrTask';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { mgrTip } from '@/ui/tips/mgrTip';

/** The game's managers in the order of loading: each `onLoad` may use the managers above it, never those below. */
export const gameManagers = () => [
  mgrChannel,
  mgrTip,
  mgrDebug,
  mgrSound,
  mgrGameTimer,
  mgrItems,
  mgrBaseTask,
  mgrAnnouncement,
  mgrTask,
  mgrDrop,
  mgrItemRecover,
  mgrRole,
  mgrTreasure,
  mgrEquipment,
  mgrGame,
  mgrGameStage,
  mgrShop,
  mgrPostbox,
  mgrRelic,
  mgrRank,
  mgrPVP,
  mgrClothing,
  mgrGemstone,
  mgrPlayMethod,
  mgrSecretRealm,
  mgrPerform,
  mgrStartReward,
  mgrWing,
  mgrDouYinMoreGame,
  mgrSecondaryGame,
  mgrPet,
];
