/*
 * Offers a level's gains as three cards and hands the names taken to the context's callback. The
 * panel itself neither raises the level nor grants points; `offerGains` in levelUp.ts opens it and
 * has both done in that callback. A card and the ad button both end in `choose`, which may run
 * twice for one panel, since an ad can finish after a card was taken.
 */
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { CTools } from '@/foundation/CTools';
import { showMoreGamesWhileOpen } from '@/screens/moreGames';
import { attributeName } from '@/screens/names';
import { numbered, THREE } from '@/screens/numbered';
import { watchAd } from '@/screens/watchAd';
import { type Attributes, baseValue } from '@/systems/data/BatchData';
import { mgrRole } from '@/systems/mgrRole';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';

export interface PanelRoleLevelUpContext {
  /** The level that the hero is about to reach. */
  level: number;
  /** The three gains on offer. */
  attributes: Attributes;
  /** Called again, with all gains, when their ad ends after the player has chosen one. */
  callback: (chosenNames: string[]) => void;
}

const CARDS: Record<string, string> = {
  ATTACK: 'ui://levelUp/card-attack',
  DEFENSE: 'ui://levelUp/card-defence',
  HP: 'ui://levelUp/card-recovery',
};

/** One of a level's three gains, or all of them for an ad. The player leaves it only by choosing. */
export class PanelRoleLevelUp extends defineView(
  PanelBase<PanelRoleLevelUpContext>,
  'ui://levelUp/PanelRoleLevelUp',
  () => ({
    CC_labelLastLevel: UiText,
    CC_labelCurLevel: UiText,
    ...numbered('CC_labelAttri', THREE, UiText),
    ...numbered('CC_labelCurAttr', THREE, UiText),
    ...numbered('CC_buttonAttri', THREE, UiButton),
    CC_buttonAllGet: UiButton,
    CC_buttonAllGetNormal: UiButton,
  }),
) {
  override readonly PANEL_NAME = 'PanelRoleLevelUp';

  /**
   * The key order of `attributes` ties a card to its button: card 2 shows `names[1]`, and its
   * click takes the same one. The object's keys must not change while the panel is open.
   */
  private get names(): string[] {
    return Object.keys(this.context.attributes);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { level, attributes } = this.context;
    const { baseData } = mgrRole.getBatchData();
    // The context holds the level to be reached, so 8 is shown as a step from Lv.7 to Lv.8.
    this.labelLastLevel.text = `Lv.${level - 1}`;
    this.labelCurLevel.text = `Lv.${level}`;
    for (const place of THREE) {
      const name = this.names[place - 1];
      this[`buttonAttri${place}`].icon = CARDS[name] ?? '';
      this[`labelAttri${place}`].text = `${attributeName(name)}+${CTools.formatSigal2Chinese(attributes[name])}`;
      // This is the base value, without the ratios that PanelPlayerAttributeDetail multiplies in.
      this[`labelCurAttr${place}`].text = CTools.formatSigal2Chinese(baseValue(baseData, name));
    }

    this.buttonAllGetNormal.visible = false;
    this.onAdUiShow(AD_EVENT_DB_ID.reward_level_up_all_get);
    showMoreGamesWhileOpen(this, 1);
  }

  onClickButtonAttri1(): void {
    this.choose([this.names[0]]);
  }

  onClickButtonAttri2(): void {
    this.choose([this.names[1]]);
  }

  onClickButtonAttri3(): void {
    this.choose([this.names[2]]);
  }

  onClickButtonAllGet(): void {
    // All names go out even if one was taken earlier; with ATTACK already taken, `offerGains` adds
    // just DEFENSE and HP.
    watchAd(AD_EVENT_DB_ID.reward_level_up_all_get, () => this.choose(this.names));
  }

  private choose(names: string[]): void {
    this.close();
    this.context.callback(names);
  }
}
