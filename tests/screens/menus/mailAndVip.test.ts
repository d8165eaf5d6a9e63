/*
 * Checks the mailbox and the VIP panel against prepared records. The mail tests claim and delete
 * from the list and from the detail, then compare the items, the open marks and the panels that
 * remain. The VIP tests start at a fixed hour, so the countdown is predictable, and report a
 * watched ad by message to see the level rise while the panel is open.
 */
import { describe, expect, test } from 'vitest';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPostbox } from '@/systems/mgrPostbox';
import { mgrVip } from '@/systems/mgrVip';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { ViewManager } from '@/ui/ViewManager';
import { sampleMailbox } from '../../../tools/headless/sampleMailbox';
import { startGame } from '../../../tools/headless/startGame';
import { sees } from '../taps';

/**
 * Gives the selected page of the named controller for each row, in order. A child that is no
 * component yields false, which is not the same as the page 'false'.
 */
const pagesOf = (list: UiComponent, controller: string) =>
  list.children.map(row => row instanceof UiComponent && row.getController(controller)?.selectedPage);

describe('mail', () => {
  const start = () => startGame({ record: { mgrPostbox: sampleMailbox() } });

  test('the list takes everything with one key and deletes what is read with the other', async () => {
    const game = await start();
    const { listItems } = await game.open('PanelEmail');
    expect(game.texts('CC_listItems/1')).toEqual(['掌柜的礼物', '2027/3/5']);
    expect(pagesOf(listItems, 'bOpen')).toEqual(['true', 'false', 'false']);
    // The label and the taps below count, not the button's name: this one claims everything, and
    // CC_buttonOneKeyGet deletes what has been read.
    expect(game.texts('CC_buttonOneKeyDelete')).toEqual(['一键领取']);

    await game.tap('CC_buttonOneKeyDelete');
    expect(mgrItems.getItemAmount('2')).toBe(5000);
    // Claiming opens the second mail but leaves the third unread, and that is why the third
    // survives the deletion below.
    expect(pagesOf(listItems, 'bOpen')).toEqual(['true', 'true', 'false']);
    await game.until(() => game.panels.includes('PanelGetItemDialog'));
    // Closes the item dialog but keeps the list, so that the next tap reaches the button again.
    ViewManager.closeAllPanelsFliter(['PanelEmail'], true);
    await game.tap('CC_buttonOneKeyDelete');
    await sees(game, '暂无可领取的邮件！');

    await game.tap('CC_buttonOneKeyGet');
    game.step();
    expect(game.texts('CC_listItems')).toEqual(['石狮子的来信', '2027/3/6']);
    expect(game.errors).toEqual([]);
  });

  // Both buttons hand over the contents. Obtaining keeps the mail and its panel, while deleting
  // removes both, without losing the gift.
  test.each([
    ['CC_buttonObtain', true],
    ['CC_buttonDelete', false],
  ])('%s of the detail gives what the mail holds', async (button, isKept) => {
    const game = await start();
    await game.open('PanelEmailDetail', { uid: 2 });
    expect(game.texts()).toEqual(expect.arrayContaining(['发送日期:2027/3/5', 'x5000', 'x1']));
    await game.tap(button);
    expect(mgrItems.getItemAmount('2')).toBe(5000);
    expect(game.isShown('CC_buttonObtain')).toBe(false);
    expect([mgrPostbox.getPostUuids().includes(2), game.panels.includes('PanelEmailDetail')]).toEqual([isKept, isKept]);
    expect(game.errors).toEqual([]);
  });

  test.each([2, 99])('the detail closes when its mail %i is gone', async uid => {
    const game = await start();
    await game.open('PanelEmailDetail', { uid });
    // Deletes through the manager and not through the panel, which therefore has to notice the
    // loss by itself.
    mgrPostbox.doDeletePost(uid);
    await game.until(() => game.panels.length === 0, 1);
    expect(game.errors).toEqual([]);
  });
});

describe('VIP', () => {
  // Months count from zero, so this is the fifth of March at 21:00 local time, three hours before
  // midnight.
  const NINE_AT_NIGHT = new Date(2027, 2, 5, 21).getTime();

  async function open(record: object) {
    const game = await startGame({ now: NINE_AT_NIGHT, record: { mgrVip: record } });
    // The game never loads it by itself.
    mgrVip.onLoad();
    return { game, panel: await game.open('PanelVip') };
  }

  test('level 0 shows an empty bar', async () => {
    const { game, panel } = await open({ adCount: 3 });
    expect([panel.labelVipLvl2.text, panel.progressLvlUp.value]).toEqual(['VIP0', 0]);
    expect(game.errors).toEqual([]);
  });

  test('the panel follows the ads that are watched, and a new level may claim again', async () => {
    // With 39 ads the player is one short of the 40 that VIP3 needs. The claim lies at the current
    // moment, given in seconds, so today's reward is already taken and the countdown runs.
    const claimed = { bUnlocked: true, adCount: 39, lastVipLevel: 2, lastObtainTime: NINE_AT_NIGHT / 1000 };
    const { game, panel } = await open(claimed);
    expect(panel.labelVipLvlUpProgress.text).toBe(
      '再观看[color=#58e6fb]1[/color]个视频,  可晋升至[color=#58e6fb]VIP3[/color]',
    );
    expect([panel.progressLvlUp.value, panel.progressLvlUp.max]).toEqual([39, 40]);
    // Three hours less the few seconds that starting and opening may take; the last digit is left
    // open.
    expect(panel.labelTime.text).toMatch(/^02:59:5\d$/);
    expect(game.texts('CC_nodePrivilegeNext')).toEqual(['VIP3', '秘境材料', '3%', '印记充能', '3%']);
    expect(pagesOf(panel.nodePrivilegeCur.listPrivileges, 'bValueChanged')).toEqual(['false', 'false']);
    expect(pagesOf(panel.nodePrivilegeNext.listPrivileges, 'bValueChanged')).toEqual(['true', 'true']);

    // Stands in for an ad watched to its end. The open panel has to pick up the change without
    // being opened again.
    MsgHandler.sendMsg(BaseMsg.AD_MANAGER_REWARD_AD_SUCCESS, { adEventId: 'reward_energy_coupen', serialNumber: 1 });
    game.step(0.1);
    expect(mgrVip.getAdCount()).toBe(40);
    // The countdown goes away because the new level has a reward of its own to claim.
    expect([panel.labelVipLvl1.text, game.isShown('CC_labelTime')]).toEqual(['3', false]);
    expect(game.errors).toEqual([]);
  });

  test('the top level has nothing above it', async () => {
    // A count far beyond the top level must neither fail nor promise another one: the next level's
    // name and its list of privileges stay empty.
    const { game, panel } = await open({ bUnlocked: true, adCount: 9999 });
    expect([panel.labelVipLvlUpProgress.text, panel.labelVipLvl2.text]).toEqual(['已满级', '']);
    expect(panel.nodePrivilegeNext.listPrivileges.numItems).toBe(0);
    expect(game.errors).toEqual([]);
  });
});
