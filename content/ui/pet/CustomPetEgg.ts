/*
 * Lays out one kind of egg with its number; CC_controllerSelect turns the card golden and shows
 * its ring.
 */
import { FLAG, loader, text, widget } from '../kit/objects';
import { outlined } from '../kit/style';
import { choiceCard } from './parts';

export default widget({ size: [140, 104], pivot: 0.5, controllers: { CC_controllerSelect: FLAG } }, [
  choiceCard({ CC_controllerSelect: true }, 'CC_nodeLight'),
  loader('CC_loaderEgg', { size: 86, center: [62, 48] }),
  text('CC_labelEggNum', '', { ...outlined(24), right: 8, midY: 82 }),
]);
