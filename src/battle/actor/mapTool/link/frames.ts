// What the map tool and the developer's file server say to each other.

export const FILE_SERVER = { host: '127.0.0.1', port: 8082 };

export interface RoutedMessage {
  route: string;
  data?: unknown;
}

const HEADER = /\{.+?\}/;

/** A header with the length of the body in code units, then the body. */
export function toFrame(message: RoutedMessage): string {
  const body = JSON.stringify(message);
  return JSON.stringify({ dataLength: body.length }) + body;
}

/** Finds the frames in a text that arrives in pieces. */
export class FrameReader {
  private revDataBuffer = '';
  /** Set between a header and its body. */
  private dataLength: number | undefined;

  /** The bodies that this piece completes. */
  read(text: string): string[] {
    this.revDataBuffer += text;
    const bodies: string[] = [];
    while (true) {
      this.dataLength ??= this.takeHeader();
      if (this.dataLength === undefined || this.revDataBuffer.length < this.dataLength) return bodies;

      bodies.push(this.revDataBuffer.slice(0, this.dataLength));
      this.revDataBuffer = this.revDataBuffer.slice(this.dataLength);
      this.dataLength = undefined;
    }
  }

  /** A header without a length has an empty body. */
  private takeHeader(): number | undefined {
    const header = HEADER.exec(this.revDataBuffer);
    if (!header) return undefined;

    this.revDataBuffer = this.revDataBuffer.slice(header.index + header[0].length);
    return Number(header[0].match(/"dataLength":(\d+)/)?.[1] ?? 0);
  }
}
