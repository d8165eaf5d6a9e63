// Stamps are seconds since the epoch. Days begin at local midnight, weeks on Monday.

const MINUTE = 60;
const HOUR = 3600;
const DAY = 86400;
const WEEK = 7 * DAY;
const DOUBLE_HOURS = ['子时', '丑时', '寅时', '卯时', '辰时', '巳时', '午时', '未时', '申时', '酉时', '戌时', '亥时'];
const QUARTERS = ['一刻', '两刻', '三刻', '四刻', '五刻', '六刻', '七刻', '八刻'];

/** Seconds since the stamp's midnight. */
export function calcTimeInDay(stamp: number): number {
  return stamp - dateOf(stamp).setHours(0, 0, 0, 0) / 1000;
}

/** Seconds since the stamp's week began. */
export function calcTimeInWeek(stamp: number): number {
  const monday = dateOf(stamp);
  monday.setDate(monday.getDate() - daysSinceMonday(monday));
  return stamp - monday.setHours(0, 0, 0, 0) / 1000;
}

export function isOneDay(a: number, b: number): boolean {
  return isOneMonth(a, b) && dateOf(a).getDate() === dateOf(b).getDate();
}

export function isOneMonth(a: number, b: number): boolean {
  const first = dateOf(a);
  const second = dateOf(b);
  return first.getFullYear() === second.getFullYear() && first.getMonth() === second.getMonth();
}

/** Whether `b` lies in the week of `a`. The first instant of the next Monday still counts. */
export function isOneWeek(a: number, b: number): boolean {
  const date = dateOf(a);
  const intoDay = date.getHours() * HOUR + date.getMinutes() * MINUTE + date.getSeconds();
  const weekStart = a - (daysSinceMonday(date) * DAY + intoDay);
  return weekStart <= b && b <= weekStart + WEEK;
}

/** The stamp of a local date and time. Months count from 1. */
export function getTimeByParam(
  year: number,
  month: number,
  day: number,
  hour = 0,
  minute = 0,
  second = 0,
  millisecond = 0,
): number {
  return new Date(year, month - 1, day, hour, minute, second, millisecond).getTime() / 1000;
}

/** A duration by a pattern with `%h`, `%m` and `%s`; in capitals they have two digits. Hours don't wrap. */
export function formatTime(seconds: number, pattern: string): string {
  return replaceTokens(pattern, {
    h: Math.floor(seconds / HOUR),
    m: Math.floor(seconds / MINUTE) % 60,
    s: Math.floor(seconds) % 60,
  });
}

/** A stamp in milliseconds by a pattern with `%y`, `%m`, `%d`, `%h`, `%tm` and `%s`; capitals as in `formatTime`. */
export function formatFullTime(milliseconds: number, pattern: string): string {
  const date = new Date(milliseconds);
  return replaceTokens(pattern.replace('%y', String(date.getFullYear())), {
    m: date.getMonth() + 1,
    d: date.getDate(),
    h: date.getHours(),
    tm: date.getMinutes(),
    s: date.getSeconds(),
  });
}

/** A date by a pattern such as `yyyy-MM-dd hh:mm:ss`; `q` is the quarter and `S` the milliseconds. */
export function formatDate(date: Date, pattern: string): string {
  const fields: [RegExp, number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/h+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
    [/S/, date.getMilliseconds()],
  ];
  let text = pattern.replace(/y+/, run => String(date.getFullYear()).slice(-run.length));
  for (const [letters, value] of fields) {
    text = text.replace(letters, run => (run.length === 1 ? String(value) : twoDigits(value)));
  }
  return text;
}

/** The two largest units of a duration, as in 1天1小时. */
export function calcTimeInDayHourMinute(seconds: number): string {
  if (seconds >= DAY) return `${Math.floor(seconds / DAY)}天${formatTime(seconds % DAY, '%h小时')}`;
  return formatTime(seconds, seconds >= HOUR ? '%h小时%m分' : '%m分%s秒');
}

/** 9.5 reads 09:30. */
export function hour2Str(hours: number): string {
  const whole = Math.floor(hours);
  return `${twoDigits(whole)}:${twoDigits(Math.floor((hours - whole) * 60))}`;
}

/** The traditional double-hour, the first of which begins at 23:00, and its quarter. */
export function formatHour2ShiChen(hour: number): string {
  const doubleHours = ((hour + 1) % 24) / 2;
  return DOUBLE_HOURS[Math.floor(doubleHours)] + QUARTERS[Math.floor((doubleHours % 1) * 4)];
}

/** Replaces the first `%token` by its value, and the first `%TOKEN` by its value in two digits. */
function replaceTokens(pattern: string, values: Record<string, number>): string {
  let text = pattern;
  for (const [token, value] of Object.entries(values)) {
    text = text.replace(`%${token}`, String(value)).replace(`%${token.toUpperCase()}`, twoDigits(value));
  }
  return text;
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}

function dateOf(stamp: number): Date {
  return new Date(stamp * 1000);
}

function daysSinceMonday(date: Date): number {
  return (date.getDay() + 6) % 7;
}
