import { PathFindingAction } from '@/battle/actor/actions/PathFindingAction';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { act, aimAt } from '../branches';
import type { ROLE_STATE } from './ROLE_STATE';
import type { Role } from './Role';

/** The steps of walking to the road's next point, where the hero looks for a fight. */
export function roadWalk(role: Role, state: ROLE_STATE): BTNode[] {
  return [
    act(() => {
      role.state = state;
      role.database.setData('bNormalAttack', false);
      const point = role.controller.getNextPathElement();
      if (point) aimAt(role, point.pos);
    }),
    new PathFindingAction(role),
    act(() => {
      role.bFighting = true;
      role.curAttackEnemy = role.findAttackEnemy();
    }),
  ];
}
