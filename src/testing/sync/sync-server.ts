/*
 * Plays the server's side of a bundle sync: it checks the token, lists a folder page by page,
 * joins uploaded chunks and serves byte ranges. `fetch` records a request, lets `interfere` answer
 * first and otherwise leaves it to `#serve`, which routes by path and method. An upload grows in
 * `files` without `info` until its last chunk; then `hold` numbers it, and from there on `#list`
 * shows it.
 */
import type { Bytes } from '../../base/bytes.ts';
import { sha256Hex } from '../../base/sha256.ts';
import type { BundleInfo } from '../../rules/sync/cloud/cloud-listing.ts';

export const SYNC_CONFIG = { server: 'https://sync.test/club', token: 'device-token-0123456789' };

/**
 * Captures the folder, the id and `/status`; without an id the path means the folder's list. The
 * start is left open, so the `/club` before `/v1` passes.
 */
const PATH = /\/v1\/cohorts\/([\da-f]{64})\/bundles(?:\/([\w-]+)(\/status)?)?$/;

interface ServerFile {
  readonly folder: string;
  bytes: Bytes;
  /** Set once the file is whole. */
  info?: BundleInfo;
}

/**
 * A sync server in memory; `fetch` stands in for the platform's. A real one on another origin must also
 * allow the headers Authorization, Content-Type and Range, and expose Content-Range.
 */
export class SyncServer {
  readonly files = new Map<string, ServerFile>();
  readonly requests: Request[] = [];
  maxChunk = 1000;
  pageSize = 100;
  /** Answers in the server's place when it gives a response, and cuts the line when it throws. */
  interfere: (request: Request) => Response | undefined = () => undefined;
  #seq = 0;

  readonly fetch = async (url: string, init: RequestInit): Promise<Response> => {
    const request = new Request(url, init);
    // Recorded before `interfere` runs, so a request whose line is cut still counts. `#serve` uses
    // up the body of an upload, so a test can't read it from here afterwards.
    this.requests.push(request);
    return this.interfere(request) ?? this.#serve(request);
  };

  /** Puts a whole file into a folder, as another device's upload would. */
  async hold(folder: string, device: string, created_at: string, bytes: Bytes, id?: string) {
    this.#seq += 1;
    const info = {
      id: id ?? `bundle-${device}-${this.#seq}`,
      seq: this.#seq,
      size: bytes.length,
      sha256: await sha256Hex(bytes),
      device,
      created_at,
      uploaded_at: created_at,
    };
    this.files.set(info.id, { folder, bytes, info });
    return info;
  }

  async #serve(request: Request): Promise<Response> {
    if (request.headers.get('Authorization') !== `Bearer ${SYNC_CONFIG.token}`) return answer(401);
    const { pathname, searchParams: query } = new URL(request.url);
    if (pathname.endsWith('/v1/info')) {
      return answer(200, { protocol: 1, max_chunk: this.maxChunk, max_bundle: 25_000_000 });
    }
    const [, folder, id, status] = PATH.exec(pathname) ?? [];
    if (!folder) return answer(404);
    if (!id) return this.#list(folder, Number(query.get('since')));
    if (request.method === 'PUT') {
      return this.#take(folder, id, query, new Uint8Array(await request.arrayBuffer()));
    }
    const file = this.files.get(id);
    if (file?.folder !== folder) return answer(404);
    if (status) return answer(200, { complete: !!file.info, received: file.bytes.length });
    // Both ends of a range are inclusive: `bytes=0-999` asks for 1000 bytes, hence `last + 1` in
    // the slice.
    const [first = 0, last = 0] = request.headers.get('Range')!.match(/\d+/g)!.map(Number);
    const headers = { 'Content-Range': `bytes ${first}-${last}/${file.bytes.length}` };
    return new Response(file.bytes.slice(first, last + 1), { status: 206, headers });
  }

  #list(folder: string, since: number): Response {
    const later = [...this.files.values()]
      .flatMap(file => (file.folder === folder && file.info ? [file.info] : []))
      .filter(({ seq }) => seq > since)
      .sort((a, b) => a.seq - b.seq);
    // With a page size of 2 and files 3, 4 and 7, the first page holds 3 and 4, with `next` as
    // `'4'` and `more` true; asking since 4 then gives 7.
    const bundles = later.slice(0, this.pageSize);
    const next = bundles.at(-1)?.seq.toString() ?? null;
    return answer(200, { bundles, next, more: later.length > bundles.length });
  }

  async #take(folder: string, id: string, query: URLSearchParams, chunk: Bytes): Promise<Response> {
    const { bytes: held = new Uint8Array(), info } = this.files.get(id) ?? {};
    // A chunk repeated after the file is whole changes nothing.
    if (info) return answer(200, { complete: true });
    if (chunk.length > this.maxChunk) return answer(413);
    // Chunks must follow each other without gap or overlap: with 1000 bytes held, only offset 1000
    // is taken, and the refusal tells the sender where to go on.
    if (Number(query.get('offset')) !== held.length) {
      return answer(409, { error: 'OFFSET', received: held.length });
    }
    const bytes = new Uint8Array(await new Blob([held, chunk]).arrayBuffer());
    this.files.set(id, { folder, bytes });
    if (bytes.length < Number(query.get('size'))) return answer(202, { received: bytes.length });
    // Dropped before the checksum, so that after a mismatch the upload starts again from offset 0;
    // a match puts the file back through `hold` under the same id.
    this.files.delete(id);
    if ((await sha256Hex(bytes)) !== query.get('sha256')) return answer(422, { error: 'CHECKSUM' });
    await this.hold(folder, query.get('device')!, query.get('created')!, bytes, id);
    return answer(201, { complete: true });
  }
}

export function answer(status: number, body: object = {}): Response {
  return Response.json(body, { status });
}

/**
 * Fits `interfere` as it is; since `fetch` is async, the throw reaches the caller as a rejected
 * promise, as a network failure does.
 */
export function cutLine(): never {
  throw new TypeError('Failed to fetch');
}
