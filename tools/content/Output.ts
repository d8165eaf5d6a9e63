import { join } from 'node:path';
import type { DataEntry, ResourceEntry } from '@/engine/resources/manifest';
import { RESOURCES } from '../paths';
import { digest, writeWhole } from './files';
import { type Reference, referencesIn } from './references';

/** One piece of the build. It runs again only when its inputs have changed. */
export interface Step {
  /** Its kind, then what it builds: `pictures/art/items`. */
  name: string;
  /** The files and folders that it reads, its own code included. What they import counts without being named. */
  inputs: string[];
  /** Anything else that its result depends on. */
  salt?: string;
  run(output: Output): Promise<void> | void;
}

export interface StepResult {
  resources: Record<string, ResourceEntry>;
  /** Addresses that lead somewhere without being resources: the components of a UI package. */
  addresses: string[];
  references: Reference[];
  problems: string[];
}

/** Where a step leaves what it makes. */
export class Output {
  readonly result: StepResult = { resources: {}, addresses: [], references: [], problems: [] };

  /** Ships a file under a name that changes with its content, so that it may be cached for ever. */
  file(name: string, data: string | Uint8Array): string {
    const file = name.replaceAll('/', '-').replace(/\.\w+$/, ending => `.${digest(data)}${ending}`);
    writeWhole(join(RESOURCES, file), data);
    return file;
  }

  /** Ships a JSON file. The line's end tells the game that nothing of it was lost on the way. */
  document(name: string, data: unknown): string {
    return this.file(`${name}.json`, `${JSON.stringify(data)}\n`);
  }

  add(path: string, entry: ResourceEntry): void {
    if (path in this.result.resources) this.problem(`${path} is defined twice`);
    this.result.resources[path] = entry;
  }

  /** Ships a JSON resource in a file of its own. */
  json(path: string, kind: DataEntry['kind'], data: unknown, needs?: string[]): void {
    this.add(path, { kind, file: this.document(path, data), needs });
  }

  /** Has every path and address in `data` checked at the end of the build, and answers them. */
  refer(source: string, data: unknown): string[] {
    const targets = referencesIn(data);
    this.result.references.push(...targets.map(target => ({ source, target })));
    return targets;
  }

  problem(text: string): void {
    this.result.problems.push(text);
  }

  /** A fault in one source file is reported by its name and spares the others. */
  async attempt(source: string, work: () => Promise<void> | void): Promise<void> {
    try {
      await work();
    } catch (error) {
      this.problem(`${source}: ${error instanceof Error ? error.message : error}`);
    }
  }
}
