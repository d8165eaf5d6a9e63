import { EXPRESSION } from './EXPRESSION';
import { type Formula, parseCondition, type Resolver } from './parseCondition';

/** Evaluates the conditions of table rows, such as `B_MAIN_STAGE_PASS(14)&&WING_LEVEL>=2`. */
export class Condition {
  /** Each text is parsed once. Values are asked for anew every time. */
  private static readonly formulas = new Map<string, Formula>();

  /** An empty or missing condition passes. A resolver takes the place of the game's terms. */
  static tryAnalysisCondition(text?: string | null, resolver: Resolver = EXPRESSION.getAttriValueById): boolean {
    if (!text) return true;

    let formula = Condition.formulas.get(text);
    if (!formula) {
      formula = parseCondition(text);
      Condition.formulas.set(text, formula);
    }
    return Boolean(formula(resolver));
  }

  static removeBlanks(text: string): string {
    return text.replaceAll(' ', '');
  }

  /** Writes a drawn number in place of each call of the term. */
  static replaceDraws(text: string, term: 'RANDOM' | 'GRANDOM'): string {
    return text.replace(new RegExp(`\\b${term}(\\(\\d+,\\d+\\))?`, 'g'), (call, bounds?: string) => {
      if (!bounds) throw new Error(`${text} 条件配置错误: 随机数格式错误`);
      return String(EXPRESSION.getAttriValueById(call));
    });
  }
}
