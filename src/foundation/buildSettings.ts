export interface BuildSettings {
  isDevelopment: boolean;
  /** The commit's time with zone, builder and commit. */
  hash: string;
  /** The commit's time as save records carry it. A cloud copy of a later version is refused. */
  time: string;
  /** False for a build without Git: its times are those of a mere file, and tell nothing of which version is later. */
  isCommitKnown: boolean;
  /** The Ed25519 key, in hexadecimal, that patch lists must be signed with. Without one no patch is applied. */
  patchPublicKey: string;
  /** The taps on the settings' music (1) and sound (2) icons that open the debug menu for a white-listed player. */
  debugTapCode: string;
}

/** Filled in by the bundler. Absent where the source runs unbuilt, as in tests and tools. */
declare const BUILD_SETTINGS: Partial<BuildSettings> | undefined;

export const buildSettings: Readonly<BuildSettings> = {
  isDevelopment: false,
  hash: '2025-06-23 16:11:36 +0800-unbuilt-000000000',
  time: '2025年06月23日-16时11分36秒',
  isCommitKnown: true,
  patchPublicKey: '',
  debugTapCode: '12221222',
  ...(typeof BUILD_SETTINGS === 'undefined' ? {} : BUILD_SETTINGS),
};
