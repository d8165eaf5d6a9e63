import * as v from 'valibot';

/** Carries out a command for the player with this user id, and answers the fields of its result. */
export type Command = (uid: string, data: unknown) => Promise<object>;

/** A command that runs only on data of the right shape. */
export function command<Schema extends v.GenericSchema>(
  schema: Schema,
  run: (uid: string, data: v.InferOutput<Schema>) => Promise<object> | object,
): Command {
  return async (uid, data) => run(uid, v.parse(schema, data));
}
