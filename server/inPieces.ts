const PIECE_BYTES = 16 * 1024;

/** A body that is sent no faster than it is read. All who download the same bytes share their memory. */
export function inPieces(bytes: Uint8Array<ArrayBuffer>): ReadableStream<Uint8Array<ArrayBuffer>> {
  let sent = 0;
  return new ReadableStream({
    pull(stream) {
      stream.enqueue(bytes.subarray(sent, sent + PIECE_BYTES));
      sent += PIECE_BYTES;
      if (sent >= bytes.length) stream.close();
    },
  });
}
