/*
 * Keeps the match's clock, the count of living heroes and the hero records in static fields that
 * the whole side game shares. clearData resets all three together, at init and when the player
 * leaves. Records come in through addHeroInfo, are replaced whole by refreshHeroInfo, which then
 * tells the listeners, and are read back in order by getStandings.
 */
import { db } from '@/config/db';
import { shuffle } from '@/foundation/helpers/random';
import { sortArrayByField } from '@/foundation/helpers/sorting';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { HERO_COUNT } from './rules';

/** What a hero has last published about his match. */
export interface SecondaryGameHeroInfo {
  heroId: string;
  name: string;
  totalAtkVal: number;
  score: number;
  bAlive: boolean;
}

/** The clock and the standings of the running match. Nothing of it is saved. */
export class mgrSecondaryGame extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrSecondaryGame';
  static readonly MAX_GAME_TIME = 180;
  static gameSecond = 0;
  private static heroInfoArr: SecondaryGameHeroInfo[] = [];
  private static aliveHeroCount = 0;

  static override init(): void {
    super.init();
    this.clearData();
  }

  static clearData(): void {
    this.heroInfoArr = [];
    this.gameSecond = 0;
    // The count starts full and isn't derived from the records. After this only
    // changeAliveHeroCount moves it.
    this.aliveHeroCount = HERO_COUNT;
  }

  static addHeroInfo(info: SecondaryGameHeroInfo): void {
    this.heroInfoArr.push(info);
  }

  static getHeroInfo(heroId: string): SecondaryGameHeroInfo | undefined {
    return this.heroInfoArr.find(info => info.heroId === heroId);
  }

  static refreshHeroInfo(heroId: string, info: SecondaryGameHeroInfo): void {
    const index = this.heroInfoArr.findIndex(known => known.heroId === heroId);
    // An id that was never added changes nothing and sends no message.
    if (index < 0) return;
    // The new record must be in place before the message goes out, because listeners read the
    // standings again.
    this.heroInfoArr[index] = info;
    MsgHandler.sendMsg(MESSAGE.GAME_REFRESH_HERO_INFO);
  }

  static getHeroInfoArr(): readonly SecondaryGameHeroInfo[] {
    return this.heroInfoArr;
  }

  /** The living before the dead, then by damage dealt. The player, who was added first, wins a tie. */
  static getStandings(): SecondaryGameHeroInfo[] {
    return sortArrayByField(this.heroInfoArr, ['-bAlive', '-score', '-totalAtkVal']);
  }

  static changeAliveHeroCount(delta: number): void {
    this.aliveHeroCount += delta;
  }

  static getAliveHeroCount(): number {
    return this.aliveHeroCount;
  }

  static randomActorNameArr(count: number): string[] {
    const names: string[] = [];
    db.foreach_from_random_name_db((_id, row) => {
      names.push(row.name);
    });
    // Shuffling before the cut gives every gathered name a chance. With fewer names than asked
    // for, the result is shorter.
    shuffle(names);
    return names.slice(0, count);
  }
}
