import { world } from '@/engine/world';
import { log } from '@/foundation/log';

/** The storage key of the patch list's file name. Empty stands for the normal list. */
export const PATCH_FILE_NAME_KEY = 'patch_file_name';

export function changeToTestPatchInfo(): void {
  world.storage.setItem(PATCH_FILE_NAME_KEY, 'patch_info_test.json');
  log.log('---> 切换到测试补丁库.');
}

export function changeToNormalPatchInfo(): void {
  world.storage.setItem(PATCH_FILE_NAME_KEY, '');
  log.log('---> 切换到正式补丁库.');
}
