/*
 * Hands out both map tool views by name, on demand.
 */
import { PanelColorEditor } from './mapTool/editing/PanelColorEditor';
import { SceneMapEditer } from './mapTool/SceneMapEditer';

export const actorViews = () => ({ PanelColorEditor, SceneMapEditer });
