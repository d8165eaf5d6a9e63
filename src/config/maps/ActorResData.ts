import type { ACTOR_COMPONENT_TYPE } from '@/config/Const';

/** What an actor shows: one instance of a prefab or, when `prefabUrl` is empty, its components. */
export interface ActorResData {
  name: string;
  prefabUrl: string;
  components: ActorComponentData[];
}

export type ActorComponentData =
  | { type: ACTOR_COMPONENT_TYPE.SPRITE; data: SpritePartData }
  | { type: ACTOR_COMPONENT_TYPE.SKELETON; data: SkeletonPartData };

export interface SpritePartData {
  url: string;
  /** The engine's sprite type; simple when absent. */
  type?: number;
  maskUrl?: string;
}

export interface SkeletonPartData {
  url: string;
  skinIndex?: number;
  animation: string;
}

/** The description of an actor that shows one prefab. */
export const prefabResData = (name: string, prefabUrl: string): ActorResData => ({ name, prefabUrl, components: [] });
