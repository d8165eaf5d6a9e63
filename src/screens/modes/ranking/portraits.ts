import { isGuard } from '@/contract/rankings';

const FACES = ['boy', 'bun', 'fox', 'general', 'master', 'monk', 'opera', 'panda', 'scholar', 'straw', 'sword', 'veil'];

/** The face beside a name in a ranking. A player has the same one on every device, and all guards share one. */
export function portraitOf(uid: string | null): string {
  if (!uid || isGuard({ uid })) return 'art/portraits/portrait-guard';
  const sum = [...uid].reduce((total, letter) => total + letter.charCodeAt(0), 0);
  return `art/portraits/portrait-${FACES[sum % FACES.length]}`;
}
