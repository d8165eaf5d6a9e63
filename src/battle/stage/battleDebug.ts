const allOff = () => ({
  /** Heroes take no damage. */
  bInvincible: false,
  /** Above 1, it multiplies the attack and hit points with which the hero enters a battle. */
  attackHpScale: 1,
  /** Above 0, it is the battle's speed, whatever the player chose. */
  gameTimeScale: 0,
  bCanDrawRoleRange: false,
  bCanDrawMonsterRange: false,
});

/** The switches that the debug menu flips in battles. */
export const battleDebug = allOff();

export function resetBattleDebug(): void {
  Object.assign(battleDebug, allOff());
}
