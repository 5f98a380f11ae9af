import { once } from 'node:events';
import { createReadStream, readFileSync, statSync } from 'node:fs';
import { createServer } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { pipeline } from 'node:stream';
import { headersFor, parseHeaderRules } from './header-rules.mjs';

const MEDIA_TYPES = {
  '.bin': 'application/octet-stream',
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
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

/** The path that a request asks for. Appended to the host, so that `//name` is not read as another host. */
function pathOf(request) {
  try {
    return request.url.startsWith('/') ? new URL(`http://localhost${request.url}`).pathname : '';
  } catch {
    return '';
  }
}

/** Null for every path that names no served file, also for one that the file system refuses. */
function fileAt(folder, path) {
  // Below a doubled slash the page would load, but its offline worker would get another scope.
  if (path.includes('//')) return null;
  try {
    const name = normalize(decodeURIComponent(path));
    const file = join(folder, name.endsWith(sep) ? join(name, 'index.html') : name);
    if (!file.startsWith(join(folder, sep)) || file === join(folder, '_headers')) return null;
    const stat = statSync(file);
    return stat.isFile() ? { file, size: stat.size } : null;
  } catch {
    return null;
  }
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
  // The page links to "./", which below a nested path would be the missing address again.
  const notFound = readFileSync(join(folder, '404.html'), 'utf8').replace(
    '<head>',
    '<head><base href="/" />',
  );
  return createServer((request, response) => {
    if (request.method !== 'GET' && request.method !== 'HEAD') {
      response.writeHead(405, { Allow: 'GET, HEAD' }).end();
      return;
    }
    const path = pathOf(request);
    const found = fileAt(folder, path);
    const headers = headersFor(rules, path);
    if (found) return sendFile(request, response, found, headers);
    // A missing file must not stay in a browser's cache under the year-long rule of its folder.
    response
      .writeHead(404, {
        ...headers,
        'Cache-Control': 'no-store',
        'Content-Type': MEDIA_TYPES['.html'],
      })
      .end(notFound);
  });
}

function sendFile(request, response, { file, size }, hostHeaders) {
  const headers = {
    ...hostHeaders,
    'Accept-Ranges': 'bytes',
    'Content-Type': MEDIA_TYPES[extname(file)] ?? 'application/octet-stream',
  };
  const range = byteRange(request.headers.range, size);
  if (range && (range.from >= size || range.from > range.to)) {
    response.writeHead(416, { ...headers, 'Content-Range': `bytes */${size}` }).end();
    return;
  }
  const { from, to } = range ?? { from: 0, to: size - 1 };
  headers['Content-Length'] = to - from + 1;
  if (range) headers['Content-Range'] = `bytes ${from}-${to}/${size}`;
  response.writeHead(range ? 206 : 200, headers);
  if (request.method === 'HEAD' || size === 0) response.end();
  // A file that can't be read ends this one answer, not the server.
  else pipeline(createReadStream(file, { start: from, end: to }), response, () => undefined);
}

/** Starts a server on this machine only and gives its address. Port 0 takes any free one. */
export async function listen(server, port) {
  await once(server.listen(port, '127.0.0.1'), 'listening');
  return `http://127.0.0.1:${server.address().port}/`;
}
