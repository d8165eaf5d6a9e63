import { director, FRAME_SECONDS } from '@/engine/director';
import { rewardedAds } from '@/host/rewardedAds';
import { connectService } from '@/host/service';
import type { Game } from '../headless/Game';
import { lineTo, localService } from '../headless/localService';
import { type GameOptions, prepareGame } from '../headless/startGame';
import type { Gesture } from './moves';

const AD_MS = 3000;
/** The frames after which the service's answers come in. */
const ANSWER_FRAMES = 10;

/** The game as a browser runs it, on an empty record: with its host, ads and service, but without a screen. */
export class Phone {
  /** The time for which the game has run. */
  seconds = 0;
  /** Runs after every frame. */
  onFrame = () => {};

  private constructor(readonly game: Game) {}

  /** `start` may give it a record and a date. */
  static async switchOn(seed: number, start: GameOptions = {}): Promise<Phone> {
    let game: Game | undefined;
    const now = () => game?.world.clock.now() ?? 0;
    const ads = rewardedAds(onEnd => game?.world.clock.setTimeout(() => onEnd(true), AD_MS));
    const service = await connectService(lineTo(await localService(now)), now);
    game = prepareGame({ ...start, seed, newPlayer: true, guides: true, host: [ads, service] });
    await game.launch();
    return new Phone(game);
  }

  /** Closes the page, and opens it again after that long. */
  async reload(awaySeconds = 0): Promise<void> {
    director.emit('page-hide');
    this.game.world.clock.skip(awaySeconds * 1000);
    await this.game.launch();
  }

  feel(gesture: Gesture): void {
    this.survive(() => {
      if (gesture.kind === 'tap') this.game.touch(gesture.at);
      if (gesture.kind === 'drag') this.game.dragBetween(gesture.from, gesture.to);
      if (gesture.kind === 'back') this.game.host?.tell('/c/lifeCycle', { lifeCycle: 'onBackPressed' });
    });
  }

  async run(seconds: number): Promise<void> {
    for (let left = Math.ceil(seconds / FRAME_SECONDS); left > 0; left--) {
      this.survive(() => this.game.world.step());
      this.seconds += FRAME_SECONDS;
      this.onFrame();
      if (left % ANSWER_FRAMES === 1) await this.game.world.settle();
    }
  }

  /** A browser reports an exception and goes on. */
  private survive(act: () => void): void {
    try {
      act();
    } catch (error) {
      this.game.world.log.error(error);
    }
  }
}
