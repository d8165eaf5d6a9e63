/*
 * Opens two commands over a battle with the settings on top: both leave just PanelGame, but "sign"
 * also logs one warning that its panel class was not found.
 */
import { expect, test } from 'vitest';
import { Access } from '@/app/spare/Access';
import { startGame } from '../../tools/headless/startGame';
import { openTraining } from '../screens/battle/openScreen';

test.each([
  ['shop', 0],
  ['sign', 1],
])('the command %s closes all but the battle, and opens nothing', async (name, warnings) => {
  const game = await startGame();
  await openTraining(game);
  await game.open('PanelSetting');
  Access.open([name]);
  await game.rest();
  expect(game.panels).toEqual(['PanelGame']);
  expect(game.warnings.filter(text => text.includes('panelClass not found'))).toHaveLength(warnings);
});
