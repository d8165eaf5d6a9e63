const TOKEN = /\\[[\\]|\[(\/?)(b|i|u|color|size|url|img)(?:=([^\]]*))?\]/gi;

/** Reads bracket markup: b, i, u, color=, size=, url= and img. A backslash keeps a bracket or a backslash; unknown tags stay text. */
export class UbbParser {
  linkUnderline = true;
  linkColor: string | undefined;
  /** The last colour and size that the last text named. */
  lastColor: string | undefined;
  lastSize: string | undefined;

  /** Makes a text from outside, such as a player's name, show as it is inside a rich text with bracket markup. */
  static escape(text: string): string {
    return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replace(/[[\\]/g, '\\$&');
  }

  /** To the markup of the engine's rich text. */
  toMarkup(text: string): string {
    return this.convert(text, (tag, value, closes) => (closes ? this.closing(tag) : this.opening(tag, value)));
  }

  toPlainText(text: string): string {
    return this.convert(text.replace(/\[img\].*?\[\/img\]/gi, ''), () => '');
  }

  private convert(text: string, write: (tag: string, value: string, closes: boolean) => string): string {
    this.lastColor = undefined;
    this.lastSize = undefined;
    return text.replace(TOKEN, (match, slash: string, name: string | undefined, value = '') => {
      if (name === undefined) return match[1];
      const tag = name.toLowerCase();
      if (tag === 'color' && value) this.lastColor = value;
      if (tag === 'size' && value) this.lastSize = value;
      return write(tag, value, slash !== '');
    });
  }

  private opening(tag: string, value: string): string {
    if (tag === 'img') return "<img src='";
    if (tag !== 'url') return value ? `<${tag}=${value}>` : `<${tag}>`;
    return `<on click='${value}'>${this.linkUnderline ? '<u>' : ''}${this.linkColor ? `<color=${this.linkColor}>` : ''}`;
  }

  private closing(tag: string): string {
    if (tag === 'img') return "'/>";
    if (tag !== 'url') return `</${tag}>`;
    return `${this.linkColor ? '</color>' : ''}${this.linkUnderline ? '</u>' : ''}</on>`;
  }
}
