// Stores the stage map files that the map tool exports from a browser.
import { join } from 'node:path';
import * as v from 'valibot';
import { WebSocketServer } from 'ws';
import { FILE_SERVER, FrameReader } from '@/battle/actor/mapTool/link/frames';
import { writeWhole } from './content/files';
import { ROOT } from './paths';

/**
 * Both ends are anchored and `\w+` takes neither dots nor slashes: `.build/maps/Map12.json`
 * passes, while `.build/maps/../Map1.json` doesn't.
 */
const MAP_FILE = /^\.build\/maps\/Map\w+\.json$/;
/** Any page in the developer's browser could open the socket. Only those served from this machine may. */
const LOCAL_PAGE = /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/;

const KeepInFile = v.object({
  route: v.literal('keepInFile'),
  data: v.object({
    filePath: v.pipe(v.string(), v.regex(MAP_FILE, 'only map files in .build/maps are written')),
    data: v.looseObject({ map: v.looseObject({}), actors: v.array(v.unknown()) }),
  }),
});

export function startFileServer({ port = FILE_SERVER.port, root = ROOT, report = console.log } = {}): WebSocketServer {
  // A client that sends no origin fails the pattern as well, so it is refused.
  const verifyClient = ({ origin }: { origin: string }) => LOCAL_PAGE.test(origin);
  const server = new WebSocketServer({ host: FILE_SERVER.host, port, verifyClient });
  const reportError = (error: unknown) => report(`Map file server: ${error instanceof Error ? error.message : error}`);

  // Errors are caught for each body, so a bad one is reported and those after it are still
  // handled. The path is checked before it is joined to the root.
  function keepInFile(body: string): void {
    try {
      const { filePath, data } = v.parse(KeepInFile, JSON.parse(body)).data;
      writeWhole(join(root, filePath), JSON.stringify(data));
      report(`Wrote ${filePath}`);
    } catch (error) {
      reportError(error);
    }
  }

  // Without a listener, an error such as a port in use would be thrown and end the process.
  server.on('error', reportError);
  server.on('connection', socket => {
    // Each connection has its own reader, so whatever it keeps between messages can't mix with
    // another page's.
    const reader = new FrameReader();
    socket.on('error', reportError);
    socket.on('message', text => reader.read(text.toString()).forEach(keepInFile));
  });
  return server;
}
