import { RANK_LIST_LENGTH } from '@/contract/rankings';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRank } from '@/systems/mgrRank';
import { wholeNumber } from '@/systems/rules/numbers';

/** The way from a page to a leaderboard's screen: fetch the board, sweep out the cheats, open. One at a time. */
export class BoardEntrance {
  private isBusy = false;

  /** The host may take long to answer, and the player has gone elsewhere by then: `isAwaited` tells. */
  constructor(
    private readonly isAwaited: () => boolean,
    private readonly rankId: string,
  ) {}

  /** `accept` sees the fetched board first and may refuse it. */
  enter(accept: () => boolean, open: () => void): void {
    if (this.isBusy) return;
    this.isBusy = true;
    mgrRank.requestCompletedRankInfos(this.rankId, () => {
      if (!this.isAwaited() || !accept()) {
        this.isBusy = false;
        return;
      }
      this.sweep(() => {
        this.isBusy = false;
        if (this.isAwaited()) open();
      });
    });
  }

  /** Fetches the board anew where the gaps that the sweep left may have moved the player into the list, or up in it. */
  private sweep(done: () => void): void {
    mgrPVP.handleIllegalRankInfo(this.rankId, removed => {
      const own = mgrRank.getCurSelfInfo(this.rankId);
      const hasMoved = removed > 0 && own !== undefined && wholeNumber(own.rank) < RANK_LIST_LENGTH + removed;
      // A host that refused the penalties sends the same entries again.
      const sweepAgain = () => mgrPVP.handleIllegalRankInfo(this.rankId, done);
      if (hasMoved) mgrRank.requestCompletedRankInfos(this.rankId, sweepAgain);
      else done();
    });
  }
}
