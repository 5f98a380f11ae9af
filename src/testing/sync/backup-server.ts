/*
 * Runs a small HTTP server that keeps backups in a map, so that tests can see what a client sends
 * and choose what it gets. A request other than a preflight is recorded, its body is read to the
 * end, and then either the test's `answer` or `serve` replies. `serve` works on the same `files`
 * map that the test holds, so a test can plant a file or look at one directly.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';

type Answer = (response: ServerResponse) => void;

export interface BackupServer {
  readonly base: string;
  /** The stored files under `<token>/<name>`. */
  readonly files: Map<string, string>;
  readonly requests: IncomingMessage[];
  /** Takes the place of the server's own answers while it is set. */
  answer: Answer | null;
  close(): Promise<void>;
}

/** A club's backup server on this machine: one space for each token. */
export async function startBackupServer(): Promise<BackupServer> {
  const server = createServer(async (request, response) => {
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Methods', 'PUT, DELETE');
    response.setHeader('Access-Control-Allow-Headers', 'Authorization, Content-Type');
    // A browser's preflight ends here, so `requests` holds just the calls proper.
    if (request.method === 'OPTIONS') return void response.end();
    backups.requests.push(request);
    const body = await text(request);
    if (backups.answer) backups.answer(response);
    else serve(backups.files, request, body, response);
  });
  // Port 0 lets the system choose a free port, which is known once the server listens; hence
  // `base` is built after this wait.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  const backups: BackupServer = {
    base: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
    files: new Map(),
    requests: [],
    answer: null,
    async close() {
      // `server.close` waits for open connections to end, so these are cut first.
      server.closeAllConnections();
      await new Promise(resolve => server.close(resolve));
    },
  };
  return backups;
}

function serve(
  files: Map<string, string>,
  { method, url = '', headers }: IncomingMessage,
  body: string,
  response: ServerResponse,
): void {
  const send = (status: number, answer = '') => void response.writeHead(status).end(answer);
  const token = /^Bearer ([\w-]{43})$/.exec(headers.authorization ?? '')?.[1];
  const path = /^\/v1\/backups(?:\/([^/]+))?$/.exec(url);
  // Without a name in the path the key is `<token>/`, the prefix by which the listing below finds
  // that token's files.
  const key = `${token}/${path?.[1] ?? ''}`;
  if (!token) send(401);
  else if (!path) send(404);
  else if (!path[1]) {
    const at = new Date().toISOString();
    const own = [...files].filter(([stored]) => stored.startsWith(key));
    const backups = own.map(([stored, file]) => ({
      name: stored.slice(key.length),
      bytes: file.length,
      at,
    }));
    send(200, JSON.stringify({ backups }));
  } else if (method === 'PUT') {
    files.set(key, body);
    send(201);
  } else if (!files.has(key)) send(404, '{"error":"No such backup"}');
  else if (method === 'GET') send(200, files.get(key));
  else {
    files.delete(key);
    send(204);
  }
}
