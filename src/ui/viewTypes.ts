import type { Panels } from '@/config/Panels';
import type { FguiView } from './view/FguiViewBase';
import type { PanelBase } from './view/PanelBase';

// The types of views by name. They are read off the registry's lists, so that whoever opens a view by name has its
// context checked without importing its class.

/** Every view class by its name. The start-up, which has the lists, fills it. */
// biome-ignore lint/suspicious/noEmptyInterface: only an interface can be filled from above
export interface Views {}

export type PanelName = `${Panels}`;

/** The view of that name, or `Fallback` when the name is not known until the game runs. */
type ViewNamed<Name extends string, Fallback> = `${Name}` extends keyof Views
  ? InstanceType<Views[`${Name}`]>
  : Fallback;

export type PanelNamed<Name extends string> = ViewNamed<Name, PanelBase>;
export type CustomNamed<Name extends string> = ViewNamed<Name, FguiView>;
export type ContextOf<Name extends string> = ViewNamed<Name, { context: object }>['context'];

/** The context of the named view and further arguments. It may be left out when the view needs nothing. */
export type WithContext<Name extends string, Rest extends unknown[] = []> =
  Record<never, never> extends ContextOf<Name>
    ? [context?: ContextOf<Name> | null, ...Rest]
    : [context: ContextOf<Name>, ...Rest];
