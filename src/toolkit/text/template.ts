export type TemplateVars = Record<string, string | number | undefined>;

/** Fills {name} and {name=default}. A backslash before a brace keeps it, and so do empty and unclosed braces. */
export function parseTemplate(template: string, vars: TemplateVars): string {
  return template.replace(/\\\{|\{([^}]*)\}/g, (match, content: string | undefined) => {
    if (content === undefined) return '{';
    if (content === '') return match;
    const [name, ...fallback] = content.split('=');
    const value = Object.hasOwn(vars, name) ? vars[name] : undefined;
    return String(value ?? fallback.join('='));
  });
}
