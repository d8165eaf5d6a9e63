/*
 * Looks at another player's card and at the copying of his id. The panel gets a ranking entry
 * wrapped by cardOf, whose snapshot comes either from a hero grown in an earlier game or from a
 * blank one. What the card shows must therefore come from that entry and not from the running
 * game's own hero.
 */
import { expect, test } from 'vitest';
import { blankSnapshot } from '@/contract/snapshot';
import { FAILURE, type Feature, SUCCESS } from '@/host/Host';
import type { BatchUserData } from '@/systems/data/RankUserItem';
import { mgrPVP } from '@/systems/mgrPVP';
import { startGame } from '../../../tools/headless/startGame';
import { growToMaximum } from '../../systems/growHero';
import { SHADE } from '../taps';

/**
 * A null uid stays null here, because the default applies to undefined alone.
 */
const cardOf = (batchUserData: BatchUserData, uid: string | null = 'a1b2') => ({
  rankUserItem: { uid, base64Name: '', score: '1010', rank: '1', batchUserData },
});

test("shows another player's growth, and opens his pieces read-only", async () => {
  // This game serves just to produce the snapshot. Treasure 2 is the one kept and must appear in
  // cell 1; the ring and relic 2 are taken out to leave empty cells.
  const grown = await startGame({ stage: 40 });
  growToMaximum();
  const snapshot = mgrPVP.getRankingInfo();
  snapshot.wearedTreasures = { 2: snapshot.wearedTreasures[2] };
  snapshot.wearedEquipments.RING = undefined;
  snapshot.wearedRelics[2] = undefined;
  expect(grown.errors).toEqual([]);

  const game = await startGame();
  await game.open('PanelRoleInfo', cardOf(snapshot));
  expect(game.texts()).toEqual(expect.arrayContaining(['3000', '角色UID:a1b2']));
  expect([1, 2, 3].map(cell => game.texts(`CC_nodeRuneStone${cell}`).length)).toEqual([1, 0, 0]);

  // Answers the panel that the tap laid over the card, or undefined, and closes it so that the
  // next tap meets the bare card.
  const opened = async (target: string) => {
    await game.tap(target);
    const [, above] = game.panels;
    if (above) await game.tapAt(SHADE);
    return above;
  };
  expect([await opened('CC_nodePart7'), await opened('CC_nodePart8')]).toEqual([undefined, 'PanelEquipmentInfoNormal']);
  await game.tap('CC_buttonMenuRelic');
  expect([await opened('CC_nodeRemain2'), await opened('CC_nodeRemain1')]).toEqual([
    undefined,
    'PanelRemainWearedInfo',
  ]);
  await game.tap('CC_buttonMenuGemstone');
  expect(game.isShown('CC_slot9/CC_loaderGemstone')).toBe(true);
  expect(game.errors).toEqual([]);
});

// The message needs both an id and a SUCCESS from the host.
test.each([
  { uid: 'a1b2', code: SUCCESS, isTold: true },
  { uid: 'a1b2', code: FAILURE, isTold: false },
  { uid: null, code: SUCCESS, isTold: false },
])('says "copied" only when the host took an id: %j', async ({ uid, code, isTold }) => {
  const clipboard: Feature = { commands: { '/c/setClipboardData': data => ({ ...data, code }) } };
  const game = await startGame({ host: [clipboard] });
  await game.open('PanelRoleInfo', cardOf(blankSnapshot(1), uid));
  await game.tap('CC_buttonCopy');
  game.step(0.3);
  expect(game.texts().includes('角色UID已复制到粘贴板')).toBe(isTold);
  expect(game.errors).toEqual([]);
});
