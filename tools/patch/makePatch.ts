import { createHash, createPrivateKey, generateKeyPairSync, sign } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { strToU8, zipSync } from 'fflate';
import { filesOf, type Manifest } from '@/engine/resources/manifest';
import { type PatchInfo, signedBytes } from '@/platform/patcher/patchInfo';

export function makeKeys(): { privateKey: string; publicKey: string } {
  const { privateKey, publicKey } = generateKeyPairSync('ed25519');
  return {
    privateKey: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    publicKey: Buffer.from(publicKey.export({ format: 'jwk' }).x ?? '', 'base64url').toString('hex'),
  };
}

/** A build's `manifest.json` holds what a page starts with, and names the file that has everything. */
function wholeManifest(folder: string): string {
  const read = (file: string) => readFileSync(join(folder, file), 'utf8');
  const start = read('manifest.json');
  const { whole }: Manifest = JSON.parse(start);
  return whole ? read(whole) : start;
}

/** The new manifest, and the files of it that the old one lacks. File names change with their content. */
export function archiveOfChanges(oldResources: string, newResources: string): Uint8Array {
  const manifest = wholeManifest(newResources);
  const known = filesOf(JSON.parse(wholeManifest(oldResources)));
  const changed = [...filesOf(JSON.parse(manifest))].filter(file => !known.has(file));
  const files = Object.fromEntries(changed.map(file => [file, readFileSync(join(newResources, file))]));
  return zipSync({ 'manifest.json': strToU8(manifest), ...files });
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
