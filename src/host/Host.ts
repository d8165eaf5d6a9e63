/** The fields of a command or of an answer. */
export type Fields = Record<string, unknown>;

/** Carries out a command. What it answers, at once or later, goes back as the command's result. */
export type Command = (data: Fields) => Fields | undefined | Promise<Fields | undefined>;

/** One thing that a host can do. Where two offer the same command or field, the later one holds. */
export interface Feature {
  commands?: Record<`/c/${string}`, Command>;
  /** Its share of the base channel information. */
  baseInfo?: Fields;
  /** Its share of the channel information: the flags of what it supports. */
  channelInfo?: Fields;
  /** Its share of the remote switches. */
  switches?: Fields;
  /** Runs once the game listens. */
  start?(host: Host): void;
}

/** The members of the game's middleware that a host uses. */
export interface Middleware {
  initTavosdk(): unknown;
  request(text: string): unknown;
  onResponse(text: string): void;
  dismiss?(): void;
}

/** A command's place among the answers. It gets its `send` when the command has been carried out. */
interface Turn {
  send?: () => void;
}

export const SUCCESS = 1;
export const FAILURE = 0;

/** Most results come under their command's path with `Result` added. */
const RESULT_PATHS = new Map([
  ['/c/openShare', '/c/shareResult'],
  ['/c/useCdkey', '/c/useCdkey'],
]);

const NEVER_ANSWERED = ['/c/postMegadata', '/c/setVersion', '/c/closeAdv', '/c/changePatchInfoResult'];

/** Here the browser asks the player, and may never tell what came of it. So no other answer waits for theirs. */
const OUT_OF_TURN = ['/c/openShare', '/c/shareGameVideo', '/c/setClipboardData', '/c/getClipboardData'];

/** Answers the game's commands in their order, with the features that it was given. Whatever none of them can do fails. */
export class Host {
  private readonly commands: Map<string, Command>;
  private readonly silences = new Set<string>();
  private readonly turns: Turn[] = [];
  private readonly dismissal = new AbortController();
  /** For listeners on the page: ends them when another host takes this one's place. */
  readonly signal = this.dismissal.signal;

  constructor(
    private readonly middleware: Middleware,
    private readonly features: Feature[],
  ) {
    this.commands = new Map(features.flatMap(feature => Object.entries(feature.commands ?? {})));
    this.commands.set('/c/getBaseChannelInfo', () => this.gather('baseInfo'));
  }

  install(): void {
    let hasStarted = false;
    this.middleware.request = text => {
      this.carryOut(JSON.parse(text));
      return true;
    };
    this.middleware.initTavosdk = () => {
      const copInfo = JSON.stringify(this.gather('switches'));
      this.tell('/c/channelInfoResult', { ...this.gather('channelInfo'), copInfo });
      // The game may restart inside the page, whose listeners stay.
      if (!hasStarted) for (const feature of this.features) feature.start?.(this);
      hasStarted = true;
    };
    this.middleware.dismiss = () => this.dismissal.abort();
  }

  /** Sends the game a message that it did not ask for. */
  tell(cmd: string, data: Fields = {}): void {
    this.middleware.onResponse(JSON.stringify({ cmd, data }));
  }

  /** The game knows only one pause of its host, so it stays silent until the last reason has gone. */
  setSilent(reason: string, isSilent: boolean): void {
    if (isSilent) this.silences.add(reason);
    else this.silences.delete(reason);
    this.tell(this.silences.size > 0 ? '/c/pauseSound' : '/c/resumeSound');
  }

  private carryOut({ cmd, data }: { cmd: string; data?: Fields | null }): void {
    if (NEVER_ANSWERED.includes(cmd)) return;
    const turn: Turn = {};
    const turns = OUT_OF_TURN.includes(cmd) ? [] : this.turns;
    turns.push(turn);
    const answer = (result?: Fields) => {
      const path = RESULT_PATHS.get(cmd) ?? `${cmd}Result`;
      turn.send = () => result && this.tell(path, { userData: data?.userData, ...result });
      while (turns[0]?.send) turns.shift()?.send?.();
    };
    const fail = (reason: unknown) => answer({ code: FAILURE, msg: reason instanceof Error ? reason.message : reason });
    try {
      const command = this.commands.get(cmd);
      const result = command ? command(data ?? {}) : { code: FAILURE, msg: 'unsupported' };
      if (result instanceof Promise) result.then(answer, fail);
      else answer(result);
    } catch (error) {
      fail(error);
    }
  }

  private gather(share: 'baseInfo' | 'channelInfo' | 'switches'): Fields {
    return Object.assign({}, ...this.features.map(feature => feature[share]));
  }
}
