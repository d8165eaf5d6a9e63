import { refuseUnless } from '../Refusal';
import { Allowance } from './Allowance';

const DAY_MS = 86_400_000;
// A whole school may stand behind one address.
const PLAYERS_A_DAY = 3000;
const BYTES_A_DAY = 40_000_000;

const PAGE_BYTES = 4096;
/** A row's other columns, and its place in the indexes. */
const ROW_BYTES = 256;

/** The most that a row can take of the file: one of half a page and a byte has the page to itself. */
const roomFor = (bytes: number) => (bytes === 0 ? 0 : Math.ceil((bytes + ROW_BYTES) / PAGE_BYTES) * PAGE_BYTES);

/** How much each address may add to the database. User ids are free, so they can't be what is counted. */
export class DiskShares {
  private readonly players: Allowance;
  private readonly bytes: Allowance;

  constructor(now: () => number) {
    this.players = new Allowance(PLAYERS_A_DAY, DAY_MS, now);
    this.bytes = new Allowance(BYTES_A_DAY, DAY_MS, now);
  }

  /** What one request claims. If it then stores nothing, it gives that back: a game may send it many times. */
  claimsOf(address: string) {
    let players = 0;
    let bytes = 0;
    return {
      claimPlayer: () => {
        refuseUnless(this.players.take(address), 'Too many new players from this address', 429);
        players += 1;
      },
      claimRoom: (size: number, replacedSize = 0) => {
        const growth = Math.max(0, roomFor(size) - roomFor(replacedSize));
        refuseUnless(this.bytes.take(address, growth), 'Too much stored from this address', 429);
        bytes += growth;
      },
      giveBack: () => {
        this.players.take(address, -players);
        this.bytes.take(address, -bytes);
      },
    };
  }
}
