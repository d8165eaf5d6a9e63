// Entries name these two, but they do nothing: the speeds are the hero's attributes RAMPAGE_SPEED and MARK_SPEED.
import { SkillBase } from './SkillBase';

export class SkillMarkPowerSpeed extends SkillBase {}

export class SkillMarkRecoverSpeed extends SkillBase {}
