// The page's side of the side game's test.
import { screen } from '@/engine/screen';
import { StageGame } from '@/sidegame/arena/StageGame';
import { openMelee } from '../../../tools/battle/openMelee';
import { findObject } from '../../../tools/headless/findObjects';
import { passLoading } from '../../../tools/shot/passLoading';
import { step, until } from '../../../tools/shot/scene';

export async function open(): Promise<void> {
  await passLoading();
  await openMelee(until);
  await step(0.5);
}

export function heroSpot() {
  const node = StageGame.instance?.getPlayerHero().node;
  return { x: node?.x, y: node?.y };
}

/** Where the stick's centre is drawn, in the window's pixels. */
export function stickSpot() {
  const { x, y } = findObject('CC_bar_center').node.worldPosition;
  const ratio = (screen.scale * innerWidth) / screen.frameSize.width;
  return { x: x * ratio, y: innerHeight - y * ratio };
}
