/*
 * A game's tile as one button, with the transition that shakes the tile.
 */
import { customButton, widget } from '../kit/objects';
import { gameTile, shake } from './looks';

export default widget({ size: 96, transitions: [shake] }, [
  customButton('CC_button', { fill: true }, [gameTile({ fill: true })]),
]);
