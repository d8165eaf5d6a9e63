/** The text in a zlib or gzip stream. Rejects when that is damaged. */
export function unpackText(packed: Uint8Array<ArrayBuffer>, format: CompressionFormat): Promise<string> {
  const stream = new Response(packed).body;
  return new Response(stream?.pipeThrough(new DecompressionStream(format))).text();
}
