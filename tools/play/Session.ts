import { seededRandom } from '@/engine/math/random';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { Diary } from './Diary';
import { Monkey } from './Monkey';
import { MANNERS } from './manners';
import { Phone } from './Phone';
import { Player } from './Player';
import { guideStep } from './sight';

export interface PlayOptions {
  seed: number;
  /** Of play on each day. */
  minutes: number;
  days?: number;
  monkey?: boolean;
  player?: keyof typeof MANNERS;
  /** How much more often than usual he reloads the page. */
  restlessness?: number;
  /** Gets the diary, line by line. */
  print?: (line: string) => void;
}

const DAY_SECONDS = 86_400;
/** Between two of the player's moves. */
const THINKING_SECONDS = 0.8;
const MONKEY_TURN_SECONDS = 90;
/** A player who gets through no battle in this time has no way on. */
const STUCK_SECONDS = 420;
const RELOADS_PER_BATTLE = 0.06;
const RELOADS_PER_GUIDED_MOVE = 0.03;
/** A reload comes at most this long after a battle. One at any time would free a player who is stuck. */
const RELOAD_WITHIN_SECONDS = 40;

/**
 * A life in the game, from an empty record. The monkey takes turns with the player, who must find his way from
 * wherever it has left him to the end of a battle.
 */
export class Session {
  readonly diary: Diary;
  /** What the screen showed when he found no way on. */
  deadEnd: string | undefined;
  private readonly random: () => number;
  private readonly player: Player;
  private readonly monkey: Monkey;
  private closingTime = 0;
  private reloadTime = Infinity;

  private constructor(
    private readonly phone: Phone,
    private readonly options: PlayOptions,
  ) {
    this.diary = new Diary(phone, options.print);
    this.random = seededRandom(-options.seed);
    this.player = new Player(MANNERS[options.player ?? 'steady']);
    this.monkey = new Monkey(this.random);
  }

  static async play(options: PlayOptions): Promise<Session> {
    const session = new Session(await Phone.switchOn(options.seed), options);
    for (let day = 1; day <= (options.days ?? 1) && !session.deadEnd; day++) await session.playDay(day);
    // One more battle shows that he was not stuck just as the time ran out.
    session.closingTime = Infinity;
    await session.playThroughBattle();
    return session;
  }

  get errors(): string[] {
    return this.phone.game.errors;
  }

  private get isOver(): boolean {
    return this.phone.seconds >= this.closingTime || this.deadEnd !== undefined;
  }

  private async playDay(day: number): Promise<void> {
    const seconds = this.options.minutes * 60;
    if (day > 1) await this.reload(DAY_SECONDS - seconds);
    this.closingTime = day * seconds;
    while (!this.isOver) {
      if (this.options.monkey) await this.letMonkeyPlay();
      await this.playThroughBattle();
      if (!mgrGameStage.isHaveEnergy()) await this.reload(DAY_SECONDS);
      if (this.happens(RELOADS_PER_BATTLE)) this.planReload();
    }
    // The day may end in the middle of a reload.
    await this.phone.game.until(() => !this.phone.game.panels.includes('PanelLoading'));
    this.diary.closeDay(day);
  }

  private async letMonkeyPlay(): Promise<void> {
    const end = this.phone.seconds + 2 * this.random() * MONKEY_TURN_SECONDS;
    while (this.phone.seconds < end && !this.isOver) {
      this.phone.feel(this.monkey.nextGesture());
      // Mostly a few frames, which is faster than any animation.
      await this.phone.run(this.random() ** 3 * THINKING_SECONDS);
      if (this.phone.seconds >= this.reloadTime) await this.reload();
    }
    this.player.lookAnew();
  }

  private async playThroughBattle(): Promise<void> {
    const { phone, diary } = this;
    const battles = diary.battles.length;
    const limit = phone.seconds + STUCK_SECONDS;
    let guidedMove = '';
    while (diary.battles.length === battles && !this.isOver) {
      phone.feel(this.player.nextGesture());
      await phone.run(THINKING_SECONDS);
      if (phone.seconds > limit) this.deadEnd = `${phone.game.panels} ${guideStep()}: ${phone.game.texts().join(' ')}`;

      const isNewStep = guideStep() !== '' && guideStep() !== guidedMove;
      guidedMove = guideStep();
      if (phone.seconds >= this.reloadTime || (isNewStep && this.happens(RELOADS_PER_GUIDED_MOVE))) await this.reload();
    }
  }

  private happens(chance: number): boolean {
    return this.random() < chance * (this.options.restlessness ?? 1);
  }

  private planReload(): void {
    this.reloadTime = this.phone.seconds + this.random() * RELOAD_WITHIN_SECONDS;
  }

  private async reload(awaySeconds = 0): Promise<void> {
    this.diary.tell(`reloads on ${this.phone.game.panels} ${guideStep()}`);
    this.reloadTime = Infinity;
    this.player.lookAnew();
    await this.phone.reload(awaySeconds);
  }
}
