/*
 * Passes socket callbacks on as events. Outgoing messages are framed by `toFrame`; incoming text
 * goes through `reader`, which holds unfinished frames between calls, and each completed body is
 * parsed and emitted as `data`.
 */
import { Emitter } from '@/engine/Emitter';
import type { Socket, SocketListener } from '@/engine/world';
import { log } from '@/foundation/log';
import { FrameReader, type RoutedMessage, toFrame } from './frames';

type Events = { open: []; close: []; error: []; data: [message: unknown] };

/** One web-socket connection that carries JSON messages in frames. */
export class SeasionWS extends Emitter<Events> implements SocketListener {
  /**
   * Unset until `setSocket`; until then `write` and `close` do nothing.
   */
  private socket: Socket | undefined;
  private readonly reader = new FrameReader();

  setSocket(socket: Socket): void {
    this.socket = socket;
  }

  write(message: RoutedMessage): void {
    this.socket?.send(toFrame(message));
  }

  close(): void {
    this.socket?.close();
  }

  onOpen(): void {
    this.emit('open');
  }

  onClose(): void {
    this.emit('close');
  }

  onError(): void {
    this.emit('error');
  }

  onMessage(text: string): void {
    for (const body of this.reader.read(text)) {
      // Caught inside the loop, so a body that does not parse costs none of those after it.
      try {
        this.emit('data', JSON.parse(body));
      } catch (error) {
        log.error('ST_READ_DATA error:', error);
      }
    }
  }
}
