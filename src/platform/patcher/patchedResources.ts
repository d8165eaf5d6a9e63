/*
 * Installs an overlay that redirects resources to the copies in applied patch folders. Without a
 * file system or a readable packaged description, nothing is installed.
 */
import { strFromU8 } from 'fflate';
import { fileHoldersOf, type Manifest } from '@/engine/resources/manifest';
import { MANIFEST_FILE, resources } from '@/engine/resources/resources';
import { type FileSystem, world } from '@/engine/world';
import { log } from '@/foundation/log';
import { PatchStore } from './PatchStore';
import { PACKAGED_DESCRIPTION, readPatchInfo } from './patchInfo';

/** Lets the files of applied patches take precedence over the packaged ones. */
export function usePatchedResources(): void {
  const files = world.fileSystem;
  const description = files?.exists(PACKAGED_DESCRIPTION) && readPatchInfo(files.read(PACKAGED_DESCRIPTION));
  if (!files || !description) return;

  const store = new PatchStore(files, description);
  resources.overlay(packaged => {
    // Folders left by another package are passed over here. Removing them is the updater's work.
    if (store.reasonToReset()) return packaged;
    try {
      return patchedManifest(packaged, store.appliedFolders(), files);
    } catch (error) {
      // Only a game that starts can fetch the patch that puts this right.
      log.error('The patched manifest is damaged, so the packaged files are used.', error);
      return packaged;
    }
  });
}

function patchedManifest(packaged: Manifest, folders: string[], files: FileSystem): Manifest {
  // Folders come in the order they were applied, so the last match wins: a file in folders 0 and 2
  // is taken from 2.
  const locate = (file: string) => folders.map(folder => `${folder}/${file}`).findLast(path => files.exists(path));
  const patchedPath = locate(MANIFEST_FILE);
  const patched = patchedPath && files.read(patchedPath);
  // Without a patched manifest, the packaged one is copied through JSON, because the loop below
  // overwrites file names in place.
  const manifest: Manifest = JSON.parse(patched ? strFromU8(patched) : JSON.stringify(packaged));
  for (const holder of Object.values(manifest.resources).flatMap(fileHoldersOf)) {
    holder.file = locate(holder.file) ?? holder.file;
  }
  return manifest;
}
