import * as v from 'valibot';
import { Json } from './json';
import { Refusal } from './Refusal';

export interface Caller {
  uid: string;
  /** Books a row of `bytes` to the caller's address, less the row that it replaces. Refuses when that has had its share. */
  claimRoom(bytes: number, replacedBytes?: number): void;
}

/** A request's body in gzip. */
export type Packed = Buffer<ArrayBuffer>;

export interface Body {
  text: string;
  /** As it came, unless that was plain. */
  packed?: Packed;
}

export interface Command {
  /** In bytes. */
  largestBody: number;
  /** Carries the command out, and answers the fields of its result, or the body of an earlier request. */
  run(caller: Caller, body: Body): Promise<object | Packed>;
}

/** Enough for a few ids, or for a list of ranks. */
export const SMALL_BODY = 1500;

/** A command that runs only on data of the right shape. */
export function command<Schema extends v.GenericSchema>(
  schema: Schema,
  run: (caller: Caller, data: v.InferOutput<Schema>, packed?: Packed) => Promise<object | Packed> | object,
  largestBody = SMALL_BODY,
): Command {
  const bodySchema = v.pipe(Json, schema);
  return {
    largestBody,
    async run(caller, { text, packed }) {
      const { success, output, issues } = v.safeParse(bodySchema, text, { abortEarly: true });
      // The fault's own message would repeat what was sent.
      if (!success) throw new Refusal(`Malformed ${v.getDotPath(issues[0]) ?? 'request'}`, 400);
      return run(caller, output, packed);
    },
  };
}
