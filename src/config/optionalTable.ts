import * as v from 'valibot';
import { DbManager } from './DbManager';

// The framework's condition and item managers read tables that a game need not ship, so no row type covers them.

export const text = v.optional(v.string(), '');
export const texts = v.optional(v.array(v.string()), []);
export const number = v.optional(v.number(), 0);

/** The members of a table, checked against their shape; none when the database has no such table. */
export function readOptionalTable<Member>(name: string, shape: v.GenericSchema<unknown, Member>): Map<string, Member> {
  const members = new Map<string, Member>();
  DbManager.getDataBase(name)?._foreachData1((id, member) => {
    members.set(String(id), v.parse(shape, member));
  });
  return members;
}
