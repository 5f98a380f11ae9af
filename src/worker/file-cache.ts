import { cacheAddress, type PrecacheEntry } from '../base/precache-version.ts';
import { LineWatch } from './line-watch.ts';

const FILES_CACHE = 'qv-files';
const ENTRY_PAGE = 'index.html';
/** Among the files: a whole cache, deleted, would keep its space until the worker ends. */
const ROOM = '__qv/room';
/** For what a child practises or a club records while the copy is loaded, and after it found no more space. */
const ROOM_BYTES = 1_000_000;
/** More than any file has. */
const FILE_ROOM_BYTES = 2_000_000;
/** A browser opens six connections to a plain host: one stays free for the window. */
const DOWNLOADS_AT_ONCE = 5;

/**
 * Stores every file that is not there yet. A file that fails ends the installation, but what has arrived
 * stays: over a weak line the next try goes on from there.
 */
export async function storeMissingFiles(
  entries: readonly PrecacheEntry[],
  base: string,
): Promise<void> {
  const cache = await caches.open(FILES_CACHE);
  const stored = new Set((await cache.keys()).map(request => request.url));
  const missing = entries
    .filter(entry => !stored.has(cacheAddress(entry, base)))
    .sort((a, b) => turnOf(a) - turnOf(b));
  if (missing.length === 0) return;
  try {
    await setRoomAside(cache, base);
    await storeFiles(missing, cache, base);
  } finally {
    await cache.delete(base + ROOM);
  }
}

/** Asks for room for the next file, too: where one found no space, the next try ends here and loads nothing in vain. */
async function setRoomAside(cache: Cache, base: string): Promise<void> {
  for (const bytes of [ROOM_BYTES + FILE_ROOM_BYTES, ROOM_BYTES]) {
    await cache.delete(base + ROOM);
    await cache.put(base + ROOM, new Response(new Uint8Array(bytes)));
  }
}

async function storeFiles(
  missing: readonly PrecacheEntry[],
  cache: Cache,
  base: string,
): Promise<void> {
  const line = new LineWatch();
  let next = 0;
  let storeEntryPage = async () => {};
  const download = async () => {
    for (let entry = missing[next++]; entry; entry = missing[next++]) {
      const address = cacheAddress(entry, base);
      const file = await fetchFile(entry, base, line);
      if (entry.url === ENTRY_PAGE) storeEntryPage = () => cache.put(address, file);
      else await cache.put(address, file);
    }
  };
  const downloads = await Promise.allSettled(Array.from({ length: DOWNLOADS_AT_ONCE }, download));
  line.end();
  const failed = downloads.find(result => result.status === 'rejected');
  if (failed) throw failed.reason;
  // Stored without all its scripts, it would open as an empty window once the host has a newer build.
  await storeEntryPage();
}

/**
 * The entry page comes first: minutes later the host may hold a newer one, which names other scripts.
 * Code is next: the open window then finds its pages in the browser's cache when the line is gone.
 */
function turnOf({ url }: PrecacheEntry): number {
  if (url === ENTRY_PAGE) return 0;
  return /\.(js|css|woff2)$/.test(url) ? 1 : 2;
}

async function fetchFile(entry: PrecacheEntry, base: string, line: LineWatch): Promise<Response> {
  // Files without a hash in their name may still lie in the browser's own cache as the old build had them.
  const cache = entry.revision ? 'reload' : 'default';
  const address = hostAddress(new URL(entry.url, base).href);
  // What an adult is waiting for on the screen goes before the copy.
  const response = await line.fetchWhole(address, {
    cache,
    credentials: 'same-origin',
    priority: 'low',
  });
  const isPage = response.headers.get('Content-Type')?.startsWith('text/html') ?? false;
  // The sign-in page of a public network answers every address with a page of its own.
  if (!response.ok || response.redirected || isPage !== entry.url.endsWith('.html')) {
    throw new Error(`could not download ${entry.url}`);
  }
  return response;
}

/** Some hosts redirect the entry page's own name to its folder, and a redirected page opens no window. */
function hostAddress(url: string): string {
  return url.replace(/\/index\.html$/, '/');
}

/** Deletes the stored files that the given build does not have. */
export async function dropOtherFiles(
  entries: readonly PrecacheEntry[],
  base: string,
): Promise<void> {
  const cache = await caches.open(FILES_CACHE);
  const wanted = new Set(entries.map(entry => cacheAddress(entry, base)));
  const others = (await cache.keys()).filter(request => !wanted.has(request.url));
  await Promise.all(others.map(request => cache.delete(request)));
}

/** Answers from the stored files of one build. */
export class BuildFiles {
  readonly #addresses: Map<string, string>;

  constructor(entries: readonly PrecacheEntry[], base: string) {
    this.#addresses = new Map(
      entries.map(entry => [new URL(entry.url, base).href, cacheAddress(entry, base)]),
    );
  }

  /** Whether the build has a file at this address; what follows "?" or "#" does not count. */
  has(url: string): boolean {
    return this.#addresses.has(withoutQuery(url));
  }

  /** The stored file. One that the browser threw away to save space comes from the network again. */
  async answer(url: string, range: string | null = null): Promise<Response> {
    const plain = withoutQuery(url);
    const cache = await caches.open(FILES_CACHE);
    const stored = await cache.match(this.#addresses.get(plain) ?? plain);
    if (!stored) return fetch(hostAddress(plain));
    return range ? partOf(stored, range) : stored;
  }
}

function withoutQuery(url: string): string {
  return url.replace(/[?#].*$/, '');
}

/** Sound and video elements ask for a part of a file, and some browsers play nothing unless they get it. */
async function partOf(stored: Response, range: string): Promise<Response> {
  const match = /^bytes=(\d*)-(\d*)$/.exec(range);
  if (!match || (!match[1] && !match[2])) return stored;
  const file = await stored.blob();
  const from = match[1] ? Number(match[1]) : Math.max(0, file.size - Number(match[2]));
  const to = match[1] && match[2] ? Math.min(Number(match[2]), file.size - 1) : file.size - 1;
  const headers = new Headers(stored.headers);
  if (from > to) {
    headers.set('Content-Range', `bytes */${file.size}`);
    return new Response(null, { status: 416, headers });
  }
  headers.set('Content-Range', `bytes ${from}-${to}/${file.size}`);
  headers.set('Content-Length', String(to - from + 1));
  return new Response(file.slice(from, to + 1), { status: 206, headers });
}
