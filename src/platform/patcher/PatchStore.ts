import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { strFromU8, strToU8, unzipSync } from 'fflate';
import { type FileSystem, world } from '@/engine/world';
import { log } from '@/foundation/log';
import type { Patch, PatchInfo } from './patchInfo';

/** In a patch's folder: the file that holds its level. */
const LEVEL_FILE = '.pid';

const storedLevel = (key: string) => Number.parseInt(world.storage.getItem(key) ?? '', 10);
const leavesFolder = (name: string) =>
  name.split(/[/\\]/).some(part => part === '' || part === '..' || part.includes(':'));

/**
 * The applied patches on disk, in folders that are numbered as they were applied: a list need not rise. A folder counts
 * only once its level is recorded, so whenever the process dies, the game finds the old level or the new, never a mixture.
 */
export class PatchStore {
  readonly folder: string;

  constructor(
    private readonly files: FileSystem,
    private readonly packaged: PatchInfo,
  ) {
    this.folder = `${files.writablePath}${/[/\\]$/.test(files.writablePath) ? '' : '/'}patch/`;
  }

  /** The patch level in use. */
  get localPid(): number {
    return storedLevel('PATCH_PID') || this.packaged.P_ID;
  }

  /** Why what is on disk doesn't belong to this package, if so. */
  reasonToReset(): string | undefined {
    const { CHANNEL, P_ID } = this.packaged;
    const channel = world.storage.getItem('PATCH_CHANNEL');
    const packageLevel = storedLevel('PATCH_PACKAGE_PID');
    const applied = storedLevel('PATCH_PID') || 0;
    if (CHANNEL !== channel) return `channel not match! package = ${CHANNEL}, record = ${channel}`;
    if (P_ID !== packageLevel) return `package pid not match! package = ${P_ID}, record = ${packageLevel}`;
    return P_ID > applied ? `package pid is higher! package = ${P_ID}, record = ${applied}` : undefined;
  }

  /** Throws when the folder or the keys can't be written. */
  resetPatch(): void {
    if (this.files.exists(this.folder)) this.files.remove(this.folder);
    world.storage.setItem('PATCH_PID', `${this.packaged.P_ID}`);
    world.storage.setItem('PATCH_PACKAGE_PID', `${this.packaged.P_ID}`);
    world.storage.setItem('PATCH_CHANNEL', this.packaged.CHANNEL);
  }

  /** Throws, with the level unchanged, when the archive isn't the one that the list names or can't be unpacked. */
  apply(patch: Patch, archive: Uint8Array): void {
    if (bytesToHex(sha256(archive)) !== patch.sha256) throw new Error('The archive has another digest');
    const entries = Object.entries(unzipSync(archive)).filter(([name]) => !name.endsWith('/'));
    if (entries.some(([name]) => leavesFolder(name))) throw new Error('An entry leaves the patch folder');

    const draft = `${this.folder.slice(0, -1)}_draft`;
    const target = `${this.folder}${this.appliedFolders().length}`;
    for (const leftover of [draft, target]) if (this.files.exists(leftover)) this.files.remove(leftover);
    this.files.makeDirectory(draft);
    for (const [name, bytes] of entries) {
      this.files.makeDirectory(`${draft}/${name}`.replace(/\/[^/]*$/, ''));
      this.files.write(`${draft}/${name}`, bytes);
    }
    this.files.write(`${draft}/${LEVEL_FILE}`, strToU8(`${patch.pid}`));
    this.files.rename(draft, target);
    world.storage.setItem('PATCH_PID', `${patch.pid}`);
    log.log('save PATCH_PID', patch.pid);
  }

  /** The folders that count, the one applied last at the end. */
  appliedFolders(): string[] {
    const folders: string[] = [];
    let count = 0;
    for (let index = 0; this.files.exists(`${this.folder}${index}/${LEVEL_FILE}`); index++) {
      folders.push(`${this.folder}${index}`);
      const level = this.files.read(`${folders[index]}/${LEVEL_FILE}`);
      if (level && Number(strFromU8(level)) === this.localPid) count = folders.length;
    }
    return folders.slice(0, count);
  }
}
