import * as v from 'valibot';
import { Json } from './json';
import { Refusal } from './Refusal';

export interface Caller {
  uid: string;
  /** Books a row of `bytes` to the caller's address, less the row that it replaces. Refuses when that has had its share. */
  claimRoom(bytes: number, replacedBytes?: number): void;
}

/** A body as it comes over the network. */
export type Bytes = Buffer<ArrayBuffer>;

export interface Body {
  text: string;
  /** The same in gzip, if it came so. */
  packed?: Bytes;
}

export interface Command {
  /** In bytes. */
  largestBody: number;
  /** Carries the command out, and answers the fields of its result, or the body of an earlier request. */
  run(caller: Caller, body: Body): Promise<object | Bytes>;
}

/** Enough for a few ids, or for a list of ranks. */
export const SMALL_BODY = 1500;

/** A command that runs only on data of the right shape. */
export function command<Schema extends v.GenericSchema>(
  schema: Schema,
  run: (caller: Caller, data: v.InferOutput<Schema>, packed?: Bytes) => Promise<object | Bytes> | object,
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
