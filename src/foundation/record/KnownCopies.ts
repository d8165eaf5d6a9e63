import * as v from 'valibot';
import { world } from '@/engine/world';
import { textChecksum } from '@/foundation/helpers/checksum';
import { parseJson } from '@/foundation/helpers/data';
import { storeBeside } from './storedRecord';

/** An upload may still be on its way when the next is sent, or when the game starts again. */
const MOST_REMEMBERED = 20;

const checksums = v.array(v.string());
const storedSchema = v.fallback(v.object({ current: checksums, forsaken: checksums }), { current: [], forsaken: [] });

/**
 * The copies that the cloud may hold, as far as this device has seen or sent them. After a reset they are forsaken:
 * the player gave them up, and none may undo the reset. One that another device has sent is none of them.
 */
export class KnownCopies {
  private readonly key: string;
  private current: string[];
  private forsaken: string[];

  constructor(private readonly recordKey: string) {
    this.key = `${recordKey}_cloud`;
    ({ current: this.current, forsaken: this.forsaken } = v.parse(
      storedSchema,
      parseJson(world.storage.getItem(this.key) ?? ''),
    ));
  }

  add(copy: object): void {
    const checksum = checksumOf(copy);
    if (this.current.includes(checksum) || this.forsaken.includes(checksum)) return;
    this.current.push(checksum);
    this.store();
  }

  isForsaken(copy: object): boolean {
    return this.forsaken.includes(checksumOf(copy));
  }

  forsakeAll(): void {
    this.forsaken.push(...this.current.splice(0));
    this.store();
  }

  private store(): void {
    const current = this.current.slice(-MOST_REMEMBERED);
    const forsaken = this.forsaken.slice(-MOST_REMEMBERED);
    storeBeside(this.recordKey, this.key, JSON.stringify({ current, forsaken }));
  }
}

/** Of the content: a host may lay the text out anew. */
const checksumOf = (copy: object) => textChecksum(JSON.stringify(copy));
