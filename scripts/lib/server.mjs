import { createReadStream, readFileSync, statSync } from 'node:fs';
import { createServer } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { headersFor, parseHeaderRules } from './header-rules.mjs';

const MEDIA_TYPES = {
  '.bin': 'application/octet-stream',
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.opus': 'audio/ogg',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.wav': 'audio/wav',
  '.webm': 'video/webm',
  '.webmanifest': 'application/manifest+json; charset=utf-8',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

function fileAt(folder, path) {
  let name;
  try {
    name = normalize(decodeURIComponent(path));
  } catch {
    return null;
  }
  const file = join(folder, name.endsWith(sep) ? join(name, 'index.html') : name);
  if (!file.startsWith(join(folder, sep))) return null;
  const stat = statSync(file, { throwIfNoEntry: false });
  return stat?.isFile() ? { file, size: stat.size } : null;
}

function byteRange(header, size) {
  const match = /^bytes=(\d*)-(\d*)$/.exec(header ?? '');
  if (!match || (match[1] === '' && match[2] === '')) return null;
  const [from, to] =
    match[1] === ''
      ? [Math.max(0, size - Number(match[2])), size - 1]
      : [Number(match[1]), match[2] === '' ? size - 1 : Math.min(Number(match[2]), size - 1)];
  return { from, to };
}

/**
 * Serves a built application as its real host does: the host's header rules, each file's media type,
 * byte ranges, and the not-found page with status 404 for everything that is not there.
 */
export function serveFolder(folder) {
  const rules = parseHeaderRules(readFileSync(join(folder, '_headers'), 'utf8'));
  return createServer((request, response) => {
    const path = new URL(request.url ?? '/', 'http://localhost').pathname;
    if (request.method !== 'GET' && request.method !== 'HEAD') {
      response.writeHead(405, { Allow: 'GET, HEAD' }).end();
      return;
    }
    const found = path === '/_headers' ? null : fileAt(folder, path);
    const { file, size } = found ?? fileAt(folder, '/404.html');
    const headers = {
      ...headersFor(rules, path),
      'Accept-Ranges': 'bytes',
      'Content-Type': MEDIA_TYPES[extname(file)] ?? 'application/octet-stream',
    };
    // A missing file must not stay in a browser's cache under the year-long rule of its folder.
    if (!found) headers['Cache-Control'] = 'no-store';
    const range = found ? byteRange(request.headers.range, size) : null;
    if (range && (range.from >= size || range.from > range.to)) {
      response.writeHead(416, { ...headers, 'Content-Range': `bytes */${size}` }).end();
      return;
    }
    const { from, to } = range ?? { from: 0, to: size - 1 };
    headers['Content-Length'] = to - from + 1;
    if (range) headers['Content-Range'] = `bytes ${from}-${to}/${size}`;
    response.writeHead(found ? (range ? 206 : 200) : 404, headers);
    if (request.method === 'HEAD' || size === 0) response.end();
    else createReadStream(file, { start: from, end: to }).pipe(response);
  });
}

/** Starts a server on this machine only, on the given port or the next free one; gives its address. */
export function listen(server, port) {
  return new Promise((resolve, reject) => {
    const attempt = candidate => {
      server.once('error', error => {
        if (error.code === 'EADDRINUSE' && candidate !== 0 && candidate < port + 20)
          attempt(candidate + 1);
        else reject(error);
      });
      server.listen(candidate, '127.0.0.1', () => {
        server.removeAllListeners('error');
        resolve(`http://localhost:${server.address().port}/`);
      });
    };
    attempt(port);
  });
}
