/*
 * Gives the three marks their effect paths.
 */
import type { MarkRow } from '@/config/tables/combat';
import type { Rows } from '@/config/tables/list';

/**
 * Show, boom and fly must lie in one folder, while the link picture is named apart: mark-hp goes
 * with recovery.
 */
function mark(effects: string, link: string): MarkRow {
  return {
    skillPrefab: `game/fx/${effects}/show`,
    skillPrefab2: `game/fx/${effects}/boom`,
    combineFlyEff: `game/fx/${effects}/fly`,
    linkEff: `art/mark-links/${link}`,
  };
}

export default {
  ATTACK: mark('mark-attack', 'attack'),
  DEFENCE: mark('mark-defence', 'defence'),
  HP: mark('mark-hp', 'recovery'),
} satisfies Rows<'mark_db'>;
