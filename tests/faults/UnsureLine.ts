import type { Fields } from '@/host/Host';
import { publishMiddleware } from '@/platform/bridge/TavoSdkMiddleware';
import type { Game } from '../../tools/headless/Game';

const PAYING = ['shareResult', 'jumpOtherGameRewardResult', 'useCdkey', 'rewardAdvResult'].map(name => `/c/${name}`);
const LATEST_MS = 20_000;

/** Stands between a host and its game. What pays arrives at once or late, twice or never, also after a restart. */
export class UnsureLine {
  isSure = false;
  private onTheWay: { at: number; deliver(): void }[] = [];

  constructor(
    private readonly game: Game,
    random: () => number,
    /** Hears of each such answer that arrives, also of its copies. */
    onArrival: (path: string, data: Fields, isRepeated: boolean) => void,
  ) {
    const middleware = publishMiddleware(game.world.globals);
    const { onResponse } = middleware;
    middleware.onResponse = text => {
      const { cmd, data } = JSON.parse(text);
      let isRepeated = false;
      const deliver = () => {
        onArrival(cmd, data, isRepeated);
        isRepeated = true;
        onResponse(text);
      };
      const copies = Math.floor(3 * random());
      if (this.isSure || !PAYING.includes(cmd)) deliver();
      else
        for (let copy = 0; copy < copies; copy++) this.onTheWay.push({ at: this.now + LATEST_MS * random(), deliver });
    };
  }

  private get now(): number {
    return this.game.world.clock.now();
  }

  /** Lets time pass, in which answers arrive. */
  async wait(seconds: number): Promise<void> {
    for (let passed = 0; passed < seconds; passed += 0.5) {
      const due = this.onTheWay.filter(({ at }) => at <= this.now);
      this.onTheWay = this.onTheWay.filter(({ at }) => at > this.now);
      for (const { deliver } of due) deliver();
      this.game.step(0.5);
      await this.game.world.settle();
    }
  }
}
