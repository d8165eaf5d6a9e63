import { defineView } from '@/ui/view/defineView';
import { SceneBase } from './SceneBase';

/** Lies under the main screen once the player has left the side game. */
export class SceneEmpty extends defineView(SceneBase, 'scene/SceneEmpty') {}

/** An empty scene for a developer's experiments. */
export class SceneDevtest extends defineView(SceneBase, 'scene/SceneDevtest') {}
