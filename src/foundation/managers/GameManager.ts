import { ManagerBase, type ManagerClass } from './ManagerBase';

/** The base of the game's managers. */
export class GameManager extends ManagerBase {
  static override readonly _managerInstances: ManagerClass[] = [];
}
