/*
 * Returns the side game's view classes keyed by class name. Being a function, it reads the imports
 * only when called, so modules that import one another in a circle can finish loading first.
 */
import { CustomJoystick } from './screens/CustomJoystick';
import { CustomSecondaryGameResultRankListItem } from './screens/CustomSecondaryGameResultRankListItem';
import { PanelPreSecondaryGame } from './screens/PanelPreSecondaryGame';
import { PanelSecondaryGame } from './screens/PanelSecondaryGame';
import { PanelSecondaryGameResultRank } from './screens/PanelSecondaryGameResultRank';
import { SceneGame02 } from './screens/SceneGame02';

export const sideGameViews = () => ({
  PanelPreSecondaryGame,
  SceneGame02,
  PanelSecondaryGame,
  CustomJoystick,
  PanelSecondaryGameResultRank,
  CustomSecondaryGameResultRankListItem,
});
