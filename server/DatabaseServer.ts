import { setTimeout } from 'node:timers/promises';
import {
  type Client,
  createClient,
  type InArgs,
  type InStatement,
  type InValue,
  LibsqlError,
  type ResultSet,
} from '@libsql/client';
import type { Database } from './database';
import { Refusal, refuseUnless } from './Refusal';

export const READING = /^\s*(SELECT|WITH)\b/;

/** Whoever waits for a silent server holds up those behind him. */
const ANSWER_MS = 5000;
/** Whose write has waited that long asks again: a server that has fallen silent must not cost him twice the time. */
const TURN_MS = 4000;
const RETRY_MS = 1000;
const AWAY = 'The database is away';
export const BUSY = 'Somebody is changing the database';

/** Fails after a time by the server's clock: a write that was given up must not undo what came after it. */
const IN_TIME = "SELECT json_extract('{}', iif(unixepoch('subsec') * 1000 < ?, '$', 'too late'))";

class Outage extends Error {}
class WrongToken extends Outage {}

async function askInTime(request: Request): Promise<Response> {
  // sqld packs an answer in tiny pieces, and to unpack them takes ten times as long as to read it plain.
  request.headers.set('accept-encoding', 'identity');
  const response = await fetch(request, { signal: AbortSignal.timeout(ANSWER_MS) })
    .then(async answer => new Response(await answer.arrayBuffer(), answer))
    .catch(({ message, cause }) => {
      throw new Outage(cause?.message || cause?.code || message);
    });
  const { ok, status } = response;
  // The request itself is to blame.
  if (ok || status === 400 || status === 413) return response;
  const isForbidden = status === 401 || status === 403;
  throw new (isForbidden ? WrongToken : Outage)(`HTTP status ${status}`);
}

const says = (error: unknown, words: RegExp) => error instanceof LibsqlError && words.test(error.message);

/** Whether a later try may succeed. A full disk gets room again, and players who are missing may come. */
const isPassing = (error: unknown) =>
  error instanceof Outage || says(error, /SQLITE_(BUSY|FULL|IOERR)|too late|no such table/);

/** Any request may bring half a character, which the server doesn't take, or a zero, which cuts its backup off. */
export const wellFormed = (value: InValue) =>
  typeof value === 'string' ? Buffer.from(value).toString().replaceAll('\0', '\ufffd') : value;
const allWellFormed = (args: InArgs): InArgs =>
  Array.isArray(args)
    ? args.map(wellFormed)
    : Object.fromEntries(Object.entries(args).map(([name, value]) => [name, wellFormed(value)]));

/** Of an address, or of a message that quotes it, a part of it, or the header with its token. */
export const withoutSecrets = (text: string) => text.replace(/(?<=\/\/)[^?\s]*@|[?#][^'"]*|"[\s\S]*"/g, '');

interface Writes {
  statements: InStatement[];
  /** The first is that of `IN_TIME`. */
  results: Promise<ResultSet[]>;
}

/** A libSQL server. It may be away when the service starts, and fall silent at any time. */
export class DatabaseServer implements Database {
  private readonly client: Client;
  private readonly name: string;
  private firstTry?: Promise<void>;
  private waiting?: Writes;
  private lastWrites: Promise<unknown> = Promise.resolve();
  /** By how many milliseconds its clock is ahead. Unknown until it has the tables. */
  private clockLead?: number;
  private isAway = false;
  private hasToldOfPlayers = false;
  private lastFailure = 0;

  constructor(
    url: string,
    private readonly createTables: (client: Client, isFirst: boolean) => Promise<void>,
  ) {
    this.name = `the database at ${withoutSecrets(url)}`;
    try {
      // Over HTTP a request can be given up, and whoever listens to WebSockets takes that too.
      this.client = createClient({ url: url.replace(/^ws/, 'http'), fetch: askInTime });
    } catch (error) {
      throw new Error(withoutSecrets(`${error}`));
    }
  }

  async execute(sql: string, args: InArgs = []): Promise<ResultSet> {
    this.firstTry ??= this.join();
    await this.firstTry;
    refuseUnless(this.clockLead !== undefined, AWAY, 500);
    try {
      const statement = { sql, args: allWellFormed(args) };
      return await (READING.test(sql) ? this.client.execute(statement) : this.write(statement));
    } catch (error) {
      // Another service is changing the database, and this one has done nothing yet.
      if (says(error, /SQLITE_BUSY/)) throw new Refusal(BUSY, 503);
      if (!isPassing(error)) throw error;
      this.noteFailure(error);
      throw new Refusal(AWAY, 500);
    }
  }

  close(): void {
    this.client.close();
  }

  /** Writes side by side freeze sqld for good. Those that wait go together, since a server may be far away. */
  private async write(statement: InStatement): Promise<ResultSet> {
    this.waiting ??= this.inTurn([]);
    const { statements, results } = this.waiting;
    const place = statements.push(statement);
    try {
      return (await results)[place];
    } catch (error) {
      if (statements.length === 1 || isPassing(error)) throw error;
      // One of them has failed them all.
      return (await this.inTurn([statement]).results)[1];
    }
  }

  private inTurn(statements: InStatement[]): Writes {
    const latestStart = performance.now() + TURN_MS;
    const results = this.lastWrites.then(() => {
      this.waiting = undefined;
      if (performance.now() > latestStart) throw new LibsqlError('The writes before took too long', 'SQLITE_BUSY');
      const deadline = Date.now() + (this.clockLead ?? 0) + ANSWER_MS;
      return this.client.batch([[IN_TIME, [deadline]], ...statements], 'write');
    });
    this.lastWrites = results.catch(() => {});
    return { statements, results };
  }

  private async join(): Promise<void> {
    try {
      await this.createTables(this.client, this.clockLead === undefined);
      const { rows } = await this.client.execute("SELECT unixepoch('subsec') * 1000 AS now");
      this.clockLead = Number(rows[0].now) - Date.now();
    } catch (error) {
      const mayPass = isPassing(error) && !(error instanceof WrongToken);
      if (mayPass || this.clockLead !== undefined) return this.noteFailure(error);
      this.close();
      console.error(`No rankings and no cloud save, since ${this.name} refuses them. ${withoutSecrets(`${error}`)}`);
    }
  }

  /** The log tells when an outage begins and ends, and once that players are missing, however many requests fail. */
  private noteFailure(error: unknown): void {
    this.lastFailure = performance.now();
    const isEmpty = says(error, /no such table.*players/);
    if (this.isAway && (this.hasToldOfPlayers || !isEmpty)) return;
    this.hasToldOfPlayers = isEmpty;
    const end = isEmpty ? 'has its players' : 'answers';
    console.error(`No rankings and no cloud save until ${this.name} ${end}. ${error}`);
    if (!this.isAway) this.outlast();
  }

  private async outlast(): Promise<void> {
    this.isAway = true;
    // What was asked during the outage may fail for as long after it.
    while (performance.now() < this.lastFailure + ANSWER_MS) {
      await setTimeout(RETRY_MS, undefined, { ref: false });
      await this.join();
      if (this.client.closed) return;
    }
    this.isAway = false;
    console.error(`Rankings and cloud save are back: ${this.name} answers.`);
  }
}
