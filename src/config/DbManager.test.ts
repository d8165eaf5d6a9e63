/*
 * Drives the database loader through a headless world with made-up files, then tests the table
 * accessors on small tables. The loading tests pack a document as plain JSON, zlib or gzip, hand
 * it to `load`, and compare how each attempt ended and what `db` then answers. The accessor tests
 * get their tables from `worldWithTables` instead.
 */
import { gzipSync, strToU8, zlibSync } from 'fflate';
import { describe, expect, test } from 'vitest';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { MANIFEST_FILE } from '@/engine/resources/resources';
import { DbManager } from './DbManager';
import { db } from './db';
import { worldWithTables } from './testing/testTables';

const json = (value: unknown) => strToU8(JSON.stringify(value));
/**
 * The loader cuts off exactly these eight bytes before it unpacks the rest.
 */
const packed = (stream: Uint8Array) => Uint8Array.from([...strToU8('zip-json'), ...stream]);
/**
 * The name goes into both the export date and row 2, so one text shows that each was read. `gone`
 * is null and must not become a table.
 */
const documentWith = (name: string) =>
  json({ __export_date: name, gone: null, item_db: { name: 'item_db', rule: 'm', datas: { 2: { name } } } });

/** Each load gets the next of the files. Answers how each ended. */
async function load(kind: string, ...files: (Uint8Array | null)[]): Promise<string[]> {
  const manifest = json({ resources: { 'cfg/db': { kind, file: 'db' } } });
  let current: Uint8Array | null = null;
  // Reads `current` when called, so each attempt meets the file of its own turn; null plays a
  // failed read.
  const readFile = (file: string) => {
    if (file === MANIFEST_FILE) return manifest;
    if (!current) throw new Error('offline');
    return current;
  };
  const world = new HeadlessWorld({ readFile }).start();
  const endings: string[] = [];
  for (current of files) {
    DbManager.loadDb(
      () => endings.push('loaded'),
      error => endings.push(error.message),
    );
    await world.settle();
    world.advance(30);
  }
  return endings;
}

describe('loading', () => {
  test.each([
    ['文本', 'json', documentWith('文本')],
    ['zlib金币', 'bytes', packed(zlibSync(documentWith('zlib金币')))],
    ['gzip金币', 'bytes', packed(gzipSync(documentWith('gzip金币')))],
  ])('reads the form %s', async (name, kind, file) => {
    expect(await load(kind, file)).toEqual(['loaded']);
    expect(db.get_from_item_db(2)?.name).toBe(name);
    expect(DbManager.ExportDateString).toBe(name);
    expect(db.getDataBase('gone')).toBeUndefined();
  });

  test.each([zlibSync, gzipSync])('refuses a stream that still unpacks, but to something else', async pack => {
    const stream = pack(documentWith('1'), { level: 0 });
    // Level 0 stores the text as it is, so the first "1" found is the export date, and raising it
    // gives "2": still valid JSON, which only the checksum can refuse. The search starts at 12 to
    // pass the time field of a gzip header, where the same byte might turn up.
    stream[stream.indexOf('1'.charCodeAt(0), 12)] += 1;
    expect(await load('bytes', packed(stream))).toEqual([expect.stringContaining('data check')]);
  });

  test('reports each failure, and a later attempt still succeeds', async () => {
    const good = packed(zlibSync(documentWith('again')));
    // In turn: a failed read, a header cut short, a packed stream cut after 16 bytes, and the
    // whole file.
    expect(await load('bytes', null, strToU8('zip'), good.slice(0, 24), good)).toEqual([
      'DbManager配置表加载失败！',
      'DbManager配置表加载失败！data.bin出现未知文件头。',
      expect.not.stringMatching('loaded'),
      'loaded',
    ]);
  });
});

describe('accessors', () => {
  const start = () =>
    worldWithTables({
      item_db: ['m', { b: { name: 'b' }, 10: { name: 'ten' }, a: null, 9: { name: 'nine' } }],
      skill_db: ['mm', { cut: { 1: { CD: 1 }, 2: { CD: 2 } }, bolt: { 1: { CD: 3 } } }],
      drop_db: ['ma', { chest: [{ count: 1 }, null] }],
    });

  test('a missing row is logged unless the lookup is quiet, and inherited members are no rows', () => {
    const world = start();
    const found = [
      db.get_from_item_db('a'),
      db.get_from_skill_db('none', 1),
      db.get_from_skill_db('cut', 3),
      db.get_from_item_db('constructor', true),
      db.get_from_skill_db('cut', '__proto__', true),
      db.get_from_drop_db('chest', 'length', true),
    ];
    // Null would stay in the filtered list and fail the test, so a missing row has to be
    // undefined.
    expect(found.filter(row => row !== undefined)).toEqual([]);
    expect(world.logs.map(({ text }) => text)).toEqual([
      '在表[item_db]中找不到id[a]',
      '在表[skill_db]中找不到id[none]',
      '在表[skill_db][cut]中找不到id[3]',
    ]);
  });

  test('lookups hand out the stored rows', () => {
    start();
    db.get_item_db().added = db.get_item_db().b;
    expect(db.get_from_item_db('added')).toBe(db.get_from_item_db('b'));
    expect(db.get_from_drop_db('chest', 0)).toBe(db.getArr_from_drop_db('chest')?.[0]);
    expect(db.getMap_from_skill_db('cut')?.[2].CD).toBe(2);
    expect(db.getDataBase('skill_db')?._getAnyData()).toEqual({ CD: 1 });
    expect(() => db.get_from_wing_db('any')).toThrow('wing_db');
  });

  test('walks follow key order, skip null only in maps, and stop at a true answer', () => {
    start();
    const visits: unknown[] = [];
    db.foreach_from_item_db(id => void visits.push(id));
    db.foreach_from_drop_db((_, position) => void visits.push(position));
    db.foreachMap_from_skill_db(id => void visits.push(id));
    // `push` answers the new length, here 8, which counts as true and ends the walk after one row;
    // the `void` above keeps the other walks going.
    db.foreach_from_skill_db((id, level) => visits.push([id, level]));
    expect(visits).toEqual(['9', '10', 'b', 0, 1, 'cut', 'bolt', ['cut', '1']]);
  });
});
