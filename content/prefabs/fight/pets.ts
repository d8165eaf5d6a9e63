import { node, type Prefabs, skeleton } from '../kit';
import { BATTLE_SCALE, sizeOf } from './parts';

const RIGS = ['pet-whelp', 'pet-panda', 'pet-turtle', 'pet-hare', 'pet-hedgehog', 'pet-carp'];

/** The box is centred on the feet and reaches up to the crown, where the gauge hangs. */
function pet(rig: string) {
  const { width, height } = sizeOf(rig, BATTLE_SCALE);
  return node(rig, { width, height: 2 * height }, [
    node('default', { scale: BATTLE_SCALE }, [skeleton(`skeletons/${rig}`, { animation: 'idle', loop: true })]),
  ]);
}

export default {
  'game/PetDefault': node('PetDefault', { width: 80, height: 200 }),
  ...Object.fromEntries(RIGS.map(rig => [`game/pet/${rig}`, pet(rig)])),
} satisfies Prefabs;
