import { createHash, createPrivateKey, generateKeyPairSync, sign } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { zipSync } from 'fflate';
import { filesOf } from '@/engine/resources/manifest';
import { type PatchInfo, signedBytes } from '@/platform/patcher/patchInfo';

export function makeKeys(): { privateKey: string; publicKey: string } {
  const { privateKey, publicKey } = generateKeyPairSync('ed25519');
  return {
    privateKey: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    publicKey: Buffer.from(publicKey.export({ format: 'jwk' }).x ?? '', 'base64url').toString('hex'),
  };
}

/** The new manifest, and the files of it that the old one lacks. File names change with their content. */
export function archiveOfChanges(oldResources: string, newResources: string): Uint8Array {
  const filesIn = (folder: string) => filesOf(JSON.parse(readFileSync(join(folder, 'manifest.json'), 'utf8')));
  const known = filesIn(oldResources);
  const changed = ['manifest.json', ...[...filesIn(newResources)].filter(file => !known.has(file))];
  return zipSync(Object.fromEntries(changed.map(file => [file, readFileSync(join(newResources, file))])));
}

/** The list with one more patch, signed anew. */
export function withPatch(list: PatchInfo, archive: Uint8Array, privateKey: string): PatchInfo {
  const sha256 = createHash('sha256').update(archive).digest('hex');
  const pid = list.P_ID + 1;
  const patch = { pid, hash: sha256.slice(0, 6), size: archive.length, sha256 };
  return signed({ ...list, PATCH_LIST: [...list.PATCH_LIST, patch], P_ID: pid }, privateKey);
}

export function signed(list: PatchInfo, privateKey: string): PatchInfo {
  return { ...list, SIGNATURE: sign(null, signedBytes(list), createPrivateKey(privateKey)).toString('hex') };
}
