import { clamp } from '@/engine/math/scalar';
import { world } from '@/engine/world';
import { Tools } from '@/foundation/Tools';

/** Helpers for whoever debugs a host from its console. */
export class tavo {
  static init(): void {
    world.globals.tavo = Object.assign(world.globals.tavo ?? {}, {
      format: Tools.format,
      formatDate: Tools.formatDate,
      dump: Tools.dump,
      clone: Tools.deepClone,
      length: Tools.getTableCount,
      clamp,
    });
  }
}
