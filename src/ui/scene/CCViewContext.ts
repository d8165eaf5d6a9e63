import { Component } from '@/engine/Component';

/** On the root of a scene or prefab: the properties of a subclass are defaults for the context of its view. */
export class CCViewContext extends Component {
  getPropertyKeys(): string[] {
    const builtIn = Object.keys(new CCViewContext());
    return Object.keys(this).filter(key => !builtIn.includes(key));
  }
}
