import { ManagerBase, type ManagerClass } from './ManagerBase';

/** The base of the framework's managers, which all load before the game's. */
export class Manager extends ManagerBase {
  static override readonly _managerInstances: ManagerClass[] = [];
}
