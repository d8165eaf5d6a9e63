/*
 * Makes signing keys, or turns the difference between two builds into a signed patch for a
 * channel. Both ways take their arguments by position, and a call that fits neither prints the
 * usage and exits with 1.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { readPatchInfo } from '@/platform/patcher/patchInfo';
import { archiveOfChanges, makeKeys, withPatch } from './makePatch';

const USAGE = `npm run patch -- keys KEY_FILE
    Writes a private key, which belongs in no repository, and prints the PATCH_PUBLIC_KEY to build with.
npm run patch -- make KEY_FILE OLD_BUILD NEW_BUILD CHANNEL_FOLDER
    Adds what changed between two builds to the channel's folder, and signs its patch_info.json.`;

const [action, keyFile, oldBuild, newBuild, channelFolder] = process.argv.slice(2);

if (action === 'keys' && keyFile) {
  const { privateKey, publicKey } = makeKeys();
  // The `wx` flag makes this fail if the file exists, so a key already in use can't be
  // overwritten. Mode 0o600 leaves it to its owner.
  writeFileSync(keyFile, privateKey, { mode: 0o600, flag: 'wx' });
  console.log(`PATCH_PUBLIC_KEY=${publicKey}`);
} else if (action === 'make' && channelFolder) {
  const listFile = join(channelFolder, 'patch_info.json');
  const list = readPatchInfo(readFileSync(listFile));
  if (!list) throw new Error(`${listFile} is no patch description`);
  const archive = archiveOfChanges(join(oldBuild, 'res'), join(newBuild, 'res'));
  const signed = withPatch(list, archive, readFileSync(keyFile, 'utf8'));
  // The archive goes first: if writing it fails, the old list still stands and names no missing
  // file.
  writeFileSync(join(channelFolder, `${signed.P_ID}.zip`), archive);
  writeFileSync(listFile, JSON.stringify(signed, null, 2));
  console.log(`Patch ${signed.P_ID}: ${Math.ceil(archive.length / 1000)} kB`);
} else {
  console.error(USAGE);
  process.exit(1);
}
