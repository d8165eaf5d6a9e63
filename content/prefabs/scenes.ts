/*
 * Defines the main scene, whose one child carries the `main` component.
 */
import { component, node, type Prefabs } from './kit';

export default {
  'scene/main': node('main', {}, [node('main', {}, [component('main')])]),
} satisfies Prefabs;
