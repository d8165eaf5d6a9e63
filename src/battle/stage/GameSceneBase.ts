import type { Camera } from '@/engine/Camera';
import type { Node } from '@/engine/Node';
import { SceneBase } from '@/ui/scene/SceneBase';
import type { GameController } from './GameController';

/** The base of a scene that holds a battle. */
export class GameSceneBase extends SceneBase {
  static gameController: GameController | null = null;
  static camera: Camera | null = null;
  static nodeRoot: Node | null = null;
}
