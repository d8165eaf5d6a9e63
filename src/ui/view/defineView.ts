import type { BindingConfig, IView, MemberKind } from './IView';

type FieldName<Name> = Name extends `${string}_${infer Field}` ? Field : Name;
type LastPiece<Address extends string> = Address extends `${string}/${infer Rest}` ? LastPiece<Rest> : Address;
type Member<Entry> = Entry extends MemberKind
  ? InstanceType<Entry>
  : Entry extends readonly [infer Kind extends MemberKind, ...unknown[]]
    ? InstanceType<Kind>
    : never;

/** The fields that binding fills: `CC_labelTitle: UiText` gives `labelTitle`. */
export type BoundMembers<Config> = { -readonly [Name in keyof Config as FieldName<Name>]: Member<Config[Name]> };

type ViewBase = abstract new (context?: never) => IView;

type DefinedView<Base extends ViewBase, Address extends string, Config> = Omit<
  Base,
  'prototype' | 'VIEW_NAME' | 'getResourceName'
> & {
  readonly VIEW_NAME: LastPiece<Address>;
  getResourceName(): string;
} & (abstract new (
    context?: InstanceType<Base>['context'],
  ) => InstanceType<Base> & BoundMembers<Config>);

/**
 * Makes the base class of one view: its address, its name and a typed field for every bound member.
 *
 *     class PanelPrompt extends defineView(PanelBase<PromptContext>, 'ui://base/PanelPrompt', () => ({
 *       CC_labelTitle: UiText,
 *       CC_buttonClose: UiButton, // clicks go to onClickButtonClose
 *     })) {}
 *
 * The members come from a function so that a view may name classes whose modules are still loading.
 */
export function defineView<
  Base extends ViewBase,
  Address extends string,
  const Config extends BindingConfig = Record<never, never>,
>(base: Base, address: Address, members?: () => Config): DefinedView<Base, Address, Config>;
export function defineView(base: ViewBase, address: string, members?: () => BindingConfig): unknown {
  abstract class View extends base {
    static readonly VIEW_NAME = viewNameOf(address);

    static getResourceName(): string {
      return address;
    }

    override _getResourceName(): string {
      return address;
    }

    override _getResourceBindingConfig(): BindingConfig {
      return { ...super._getResourceBindingConfig(), ...members?.() };
    }
  }
  return View;
}

export function viewNameOf(address: string): string {
  return address.slice(address.lastIndexOf('/') + 1);
}

/** One entry of a binding map. */
export interface Binding {
  name: string;
  field: string;
  kind: MemberKind;
  handler?: string;
}

export function bindingsOf(view: IView): Binding[] {
  return Object.entries(view._getResourceBindingConfig()).map(([name, entry]) => {
    const [kind, handler] = typeof entry === 'function' ? [entry] : entry;
    return { name, field: name.slice(name.indexOf('_') + 1), kind, handler };
  });
}
