/*
 * Brings each content step's result up to date and joins them all into one manifest.
 * `buildContent` lets several runners draw steps from one shared iterator, and `resultOf` answers
 * each from a stored JSON file or runs the step anew. Merging, aliases and the check of references
 * wait until all steps are done, since a reference may lead to what another step made.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesOf, type Manifest } from '@/engine/resources/manifest';
import { BUILD, RESOURCES } from '../paths';
import { effectStep, skeletonStep } from './animations';
import { databaseStep, packageSteps, plainDataStep, prefabStep } from './data';
import { digest, digestOf, importDefault, writeWhole } from './files';
import { fontSteps } from './fonts';
import { withImports } from './imports';
import { mapStep } from './maps';
import { Output, type Step, type StepResult } from './Output';
import { pictureSteps } from './pictures';
import { danglingReferences, referencesInCode } from './references';
import { soundStep } from './sounds';

const ALIASES = 'content/aliases.ts';
/** More would build no faster, and take memory that a small machine lacks. */
const STEPS_AT_ONCE = 8;

const allSteps = (): Step[] => [
  ...pictureSteps(),
  effectStep(),
  skeletonStep(),
  soundStep(),
  databaseStep(),
  ...packageSteps(),
  prefabStep(),
  plainDataStep(),
  mapStep(),
  ...fontSteps(),
];

const isShipped = (result: StepResult) => [...filesOf(result)].every(file => existsSync(join(RESOURCES, file)));

async function resultOf(step: Step, mayBeStale: boolean, onRun: (name: string) => void): Promise<StepResult> {
  const cacheFile = join(BUILD, 'steps', `${step.name}.json`);
  const cached: { key: string; result: StepResult } | undefined = existsSync(cacheFile)
    ? JSON.parse(readFileSync(cacheFile, 'utf8'))
    : undefined;
  // A step left out keeps its stored result even if its sources have changed. One without a stored
  // result goes on and runs, or the manifest would lack its resources.
  if (cached && mayBeStale) return cached.result;
  // `withImports` adds the code behind the inputs, and the salt covers what they don't show, such
  // as the characters a font needs.
  const key = digestOf(withImports([...step.inputs, 'tools/content/Output.ts'])) + digest(step.salt ?? '');
  if (cached?.key === key && isShipped(cached.result)) return cached.result;

  const output = new Output();
  await output.attempt(step.name, () => step.run(output));
  onRun(step.name);
  const { result } = output;
  // With problems the stored file keeps its old key, so the step runs again at the next build that
  // looks at it, until it succeeds or its sources are as before.
  if (result.problems.length === 0) writeWhole(cacheFile, JSON.stringify({ key, result }));
  // What was built before keeps the game running while a fault is being mended.
  else result.resources = { ...cached?.result.resources, ...result.resources };
  return result;
}

/**
 * Brings the built content up to date and answers what is wrong with it.
 * With `only`, just the steps whose names begin with one of these texts are looked at again.
 */
export async function buildContent(only: string[] = [], onRun = (_name: string) => {}): Promise<string[]> {
  const isLeftOut = (step: Step) => only.length > 0 && !only.some(prefix => step.name.startsWith(prefix));
  const results: StepResult[] = [];
  const waiting = allSteps().entries();
  const runInTurn = async () => {
    // Results land by index: if the third step ends before the first, the merge below still meets
    // the first one's resources and problems first.
    for (const [index, step] of waiting) results[index] = await resultOf(step, isLeftOut(step), onRun);
  };
  await Promise.all(Array.from({ length: STEPS_AT_ONCE }, runInTurn));

  const manifest: Manifest = { resources: {} };
  const problems = results.flatMap(result => result.problems);
  const references = [...results.flatMap(result => result.references), ...referencesInCode()];
  for (const [path, entry] of results.flatMap(result => Object.entries(result.resources))) {
    if (path in manifest.resources) problems.push(`${path} is defined twice`);
    manifest.resources[path] = entry;
  }
  const aliases = await importDefault<Record<string, string>>(ALIASES);
  for (const [path, target] of Object.entries(aliases ?? {})) {
    // An alias without a target gets no entry, and this reference is what makes it known. An alias
    // of another alias works only if that one is listed earlier.
    references.push({ source: ALIASES, target });
    if (target in manifest.resources) manifest.resources[path] = manifest.resources[target];
  }

  // Pictures are listed as they get ready, which is another order each time.
  const byPath = Object.entries(manifest.resources).sort(([one], [other]) => (one < other ? -1 : 1));
  manifest.resources = Object.fromEntries(byPath);
  writeWhole(join(RESOURCES, 'manifest.json'), `${JSON.stringify(manifest)}\n`);
  const components = results.flatMap(result => result.addresses);
  return [...problems, ...danglingReferences(references, manifest, components)];
}
