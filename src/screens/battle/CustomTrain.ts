/*
 * Gives the training battle its buttons: they bring in and clear monsters, set off skills, hand
 * out and take back traits, and switch the marks. Nearly all of them reach the battle through
 * `panel`, which stays null until the battle screen hands itself in, so a press before that does
 * nothing. Adding a monster takes several steps: a stage is picked, its map is loaded, a monster
 * is picked, and the battle then holds that choice for the tap on the map.
 */
import { RoleTrain } from '@/battle/fight/roles/RoleTrain';
import { db } from '@/config/db';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { Panels } from '@/config/Panels';
import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { log } from '@/foundation/log';
import { entry, openMenu } from '@/screens/modes/debug/menus';
import type { EntryData } from '@/systems/data/BatchData';
import { UiButton } from '@/toolkit/components/UiButton';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import type { PanelGame } from './PanelGame';

/** In the order of the first three runes. Each has a button for every size of combo. */
const SKILL_KINDS = ['Attack', 'Defence', 'Hp'];
const COMBO_SIZES = [1, 2, 3];

/** The makers' tools in the training battle. */
export class CustomTrain extends defineView(CustomComponentBase, 'ui://game/CustomTrain', () => ({
  cc_addMonster: UiButton,
  cc_clearMonster: UiButton,
  cc_enemyAttack: UiButton,
  cc_normalAttack: UiButton,
  cc_find: UiButton,
  cc_kuang: UiButton,
  cc_relicSkill: UiButton,
  cc_markSwitch: UiButton,
  cc_die: UiButton,
  cc_exit: UiButton,
  cc_hide: UiButton,
})) {
  /** The battle screen hands itself in when it opens for training. */
  panel: PanelGame | null = null;
  private bShow = true;
  private bShowMarkInTrainMode = true;

  /**
   * Looked up afresh at each use, so that no role of a battle that has ended is held on to. Any
   * role but a `RoleTrain` counts as none, which turns the buttons that need one into no-ops.
   */
  private get hero(): RoleTrain | undefined {
    const role = this.panel?.gameController?.role;
    return role instanceof RoleTrain ? role : undefined;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Three kinds by three sizes make nine buttons, which the view has to contain under these
    // composed names. `cc_skillDefence2`, for one, calls `triggerSkill(1, 2)`: the kind counts
    // from 0, the size from 1.
    for (const [kindIndex, kind] of SKILL_KINDS.entries()) {
      for (const size of COMBO_SIZES) {
        const button = this.child(`cc_skill${kind}${size}`, UiButton);
        button.onClick(() => this.hero?.markSystem?.triggerSkill(kindIndex, size));
      }
    }
  }

  onClickAddMonster(): void {
    const stages = Object.keys(db.get_monster_db()).map(id => entry(id, () => this.loadMonstersOf(Number(id))));
    openMenu('选择关卡', stages);
  }

  onClickClearMonster(): void {
    this.panel?.gameController?.cleanMonster();
  }

  onClickEnemyAttack(): void {
    if (this.hero) this.hero.bCanEnemyAttack = !this.hero.bCanEnemyAttack;
  }

  onClickNormalAttack(): void {
    this.hero?.setNormalAttack();
  }

  onClickFind(): void {
    this.hero?.findEnemy();
  }

  onClickKuang(): void {
    this.hero?.markSystem?._fullFinalSkillPower();
  }

  onClickRelicSkill(): void {
    // Each trait carries a list of one skill or none. A trait without a skill still gets its row
    // in the menu, and both giving and clearing then work on an empty list.
    const traits = Object.values(db.get_relic_charact_db()).map(({ name, skillId }) => {
      const skill = skillId ? db.get_from_skill_db(skillId, 1) : undefined;
      return { name, skills: skill ? [skill] : [] };
    });
    // Goes through the skills of all traits, not just those picked, so no record of what was given
    // is needed.
    const clear = () => {
      for (const skill of traits.flatMap(({ skills }) => skills)) this.takeAway(skill);
    };
    mgrTip.showMsgTip('选择要获得的特性');
    openMenu('选择要获得的特性', [
      ...traits.map(({ name, skills }) => entry(name, () => this.hero?.createEntries(skills))),
      entry('清除遗物特性', clear),
    ]);
  }

  onClickMarkSwitch(): void {
    // Flipped first, so the branches below act on the new state.
    this.bShowMarkInTrainMode = !this.bShowMarkInTrainMode;
    if (this.bShowMarkInTrainMode) this.panel?.showMarksAndLinkEffs();
    else this.panel?.hideMarksAndLinkEffs();
  }

  onClickDie(): void {
    if (this.hero) this.hero.hp = 0;
  }

  onClickExit(): void {
    // Closing has to come first, or the main panel would be closed along with the rest.
    ViewManager.closeAllPanels();
    ViewManager.openPanel(Panels.PanelMain);
  }

  onClickHide(): void {
    this.bShow = !this.bShow;
    // The hide button itself stays, since it is the only way to bring the others back.
    for (const button of this.children) button.visible = this.bShow || button === this.hide;
  }

  /** A row without an identifier of its own stands for every copy of its entry. */
  private takeAway({ entryId, uuid }: EntryData): void {
    // Searched again after every removal until no copy is left. The copy's own `UUID` is used to
    // remove it, since the row may have none. The loop ends only because `removeEntry` makes the
    // found copy disappear; without a hero it ends at once.
    const find = () => this.hero?.getEntryObj(entryId, uuid);
    for (let held = find(); held; held = find()) this.hero?.removeEntry(entryId, held.UUID);
  }

  /** A monster takes its looks from the map of its stage, or else from the training map, which has one of each. */
  private loadMonstersOf(stageId: number): void {
    const stage = db.get_from_stage_db(stageId);
    const mapModule = stage && db.get_from_stage_module_db(stage.mapModuleId);
    // Covers both a stage that isn't in the tables and one whose map module is missing.
    if (!mapModule) return;

    resources.load(mapModule.readPath, JsonAsset, (_error, asset) => {
      if (asset) this.pickMonster(stageId, asset.read<StageMapJson>());
      else log.error('地图json加载失败!关卡：', mapModule.readPath);
    });
  }

  private pickMonster(stageId: number, { actors }: StageMapJson): void {
    const battle = this.panel?.gameController;
    // Checked again because the map loads in the background, and the battle may have ended in the
    // meantime.
    if (!this.panel || !battle) return;
    // A copy: the loaded training map serves the next training too.
    const training = this.panel.context.stageMapJson;
    // The stage's own actors stand in front, so a search from the start meets them before those of
    // the training map.
    battle.stageMapJson = { ...training, actors: [...actors, ...training.actors] };
    battle.willCreateTrainMonsterStageId = stageId;
    const choose = (monsterId: string) => {
      battle.willCreateTrainMonsterId = monsterId;
      mgrTip.showMsgTip('点击地图生成怪物');
    };
    // A stage without monsters opens an empty menu.
    const monsters = Object.keys(db.getMap_from_monster_db(stageId) ?? {}).map(id => entry(id, () => choose(id)));
    openMenu('选择关卡', monsters);
  }
}
