import { spawnSync } from 'node:child_process';
import { cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { listen, serveFolder } from '../../scripts/lib/server.mjs';

/** The build to try: that of `npm run build`, or of another folder. */
const dist = process.env.JOURNEYS_DIST ?? fileURLToPath(new URL('../../dist', import.meta.url));
const finishBuild = fileURLToPath(new URL('../../scripts/finish-build.mjs', import.meta.url));

/** A host of the built application whose line can be watched and cut, and which can get a new build. */
export interface Host {
  address: string;
  /** The paths asked for so far. */
  requests: string[];
  /** Requests for which this says true break off, as over a bad line. */
  isCut: (path: string) => boolean;
  /** Puts another build in place: the same one with a changed entry page. */
  release(mark: string): void;
  close(): Promise<void>;
}

export async function startHost(): Promise<Host> {
  let files = serveFolder(dist);
  // The build is some 30 MB: it is copied only for a release.
  const copies: string[] = [];
  const server = createServer((request, response) => {
    const path = new URL(request.url ?? '/', 'http://localhost').pathname;
    if (host.isCut(path)) {
      request.socket.destroy();
      return;
    }
    host.requests.push(path);
    files.emit('request', request, response);
  });
  const host: Host = {
    address: await listen(server, 0),
    requests: [],
    isCut: () => false,
    release(mark) {
      const folder = mkdtempSync(join(tmpdir(), 'lumbrel-host-'));
      copies.push(folder);
      cpSync(dist, folder, { recursive: true });
      const entryPage = join(folder, 'index.html');
      const page = readFileSync(entryPage, 'utf8').replace('</head>', `<!-- ${mark} --></head>`);
      writeFileSync(entryPage, page);
      const { status, stderr } = spawnSync(process.execPath, [finishBuild, folder]);
      if (status !== 0) throw new Error(String(stderr));
      files = serveFolder(folder);
    },
    async close() {
      server.closeAllConnections();
      await new Promise(resolve => server.close(resolve));
      for (const folder of copies) rmSync(folder, { recursive: true });
    },
  };
  return host;
}
