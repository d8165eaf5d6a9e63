import * as v from 'valibot';

/** A number, as a command line spells it. */
export const number = v.pipe(v.string(), v.transform(Number), v.finite());

/** The options of a command. It ends the process, saying why, when one is wrong. */
export function checked<Schema extends v.GenericSchema>(schema: Schema, values: unknown): v.InferOutput<Schema> {
  const result = v.safeParse(schema, values, { abortPipeEarly: true });
  if (result.success) return result.output;

  for (const issue of result.issues) console.error(`--${v.getDotPath(issue)}: ${issue.message}`);
  process.exit(1);
}
