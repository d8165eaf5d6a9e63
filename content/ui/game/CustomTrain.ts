/*
 * Turns two tables of tools into two columns of buttons, one down each side of the training
 * screen. A row's place in its table is its place on the screen.
 */
import { button, type Tone } from '../kit/buttons';
import { widget } from '../kit/objects';
import type { Options } from '../kit/options';

/**
 * The name, prefixed with "cc_", becomes the button's name, so renaming a tool changes the name it
 * is found by.
 */
type Tool = [name: string, title: string, color: Tone];

const LEFT: Tool[] = [
  ['addMonster', '加怪', 'jade'],
  ['clearMonster', '清怪', 'jade'],
  ['enemyAttack', '怪攻击', 'blue'],
  ['normalAttack', '普攻', 'blue'],
  ['find', '寻敌', 'blue'],
  ['kuang', '满怒', 'jade'],
  ['relicSkill', '特性', 'jade'],
  ['markSwitch', '印记', 'blue'],
  ['die', '阵亡', 'red'],
  ['exit', '退出', 'red'],
];

const SKILLS: Tool[] = [
  ['skillAttack', '攻', 'red'],
  ['skillDefence', '守', 'blue'],
  ['skillHp', '疗', 'jade'],
];

/**
 * Each skill yields three buttons, such as skillAttack1 to skillAttack3, so 9 and the last one
 * make 10, as many as on the left.
 */
const RIGHT: Tool[] = [
  ...SKILLS.flatMap(([name, title, color]) => [1, 2, 3].map((size): Tool => [name + size, title + size, color])),
  ['hide', '隐藏', 'grey'],
];

/**
 * The tenth button starts at 96 + 9 * 56 = 600 and ends at 648, inside the widget's 660.
 */
const strip = (tools: Tool[], side: Options) =>
  tools.map(([name, title, color], index) =>
    button(`cc_${name}`, title, { ...side, top: 96 + index * 56, size: [104, 48], color, fontSize: 22 }),
  );

export default widget({ size: [720, 660], opaque: false }, [strip(LEFT, { left: 20 }), strip(RIGHT, { right: 20 })]);
