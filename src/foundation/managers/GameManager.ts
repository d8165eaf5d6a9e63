import { ManagerBase, type ManagerClass } from './ManagerBase';

/** The base of the game's managers. */
export class GameManager extends ManagerBase {
  static override readonly _managerInstances: ManagerClass[] = [];
  /** False while the loading screen has yet to load them. */
  static bLoaded = false;

  static override clearRegistry(): void {
    super.clearRegistry();
    GameManager.bLoaded = false;
  }

  static override loadAllManagers(): void {
    GameManager.bLoaded = true;
    super.loadAllManagers();
  }
}
