import { rmSync } from 'node:fs';

/** Deletes a test's folder. Windows holds a database until the process ends, so there it stays among the temp files. */
export function deleteDatabases(folder: string): void {
  if (process.platform !== 'win32') rmSync(folder, { recursive: true, force: true });
}
