import { base45Decode, base45Encode } from './base45.ts';
import { type Bytes, utf8Bytes } from './bytes.ts';
import { crc32, crc32Hex } from './crc32.ts';
import type { DeflateCodec } from './deflate.ts';

/*
 * Bytes travel between devices as a sequence of QR codes on one screen and a camera before it. Each
 * code is one frame: QV1:<batch>:<index>/<total>:<check>:<payload>. The batch is the checksum of all
 * compressed bytes, so frames of two sequences never mix.
 */

const FRAME =
  /^QV1:([0-9A-F]{8}):([1-9]\d{0,3})\/([1-9]\d{0,3}):([0-9A-F]{8}):([0-9A-Z $%*+\-./:]*)$/;
const HEADER_CHARS_WITHOUT_NUMBERS = 24;
const MIN_CHUNK_CHARS = 64;
const MAX_CHUNKS = 9999;

/** What a reader has collected of one sequence. */
export interface QrAssembly {
  /** Null before the first frame. */
  readonly batch: string | null;
  readonly total: number;
  /** One slot for each frame, null while it is missing. */
  readonly payloads: readonly (string | null)[];
}

/** What one scanned text did to an assembly. */
export type QrChunkEvent =
  | {
      readonly type: 'ACCEPTED';
      readonly index: number;
      readonly received: number;
      readonly total: number;
    }
  | { readonly type: 'DUPLICATE'; readonly index: number }
  | { readonly type: 'OTHER_BATCH'; readonly batch: string }
  | { readonly type: 'BAD_CRC'; readonly index: number }
  | { readonly type: 'MALFORMED' };

export type QrBytesFailure =
  | { readonly ok: false; readonly error: 'NO_CHUNKS' | 'CORRUPT' }
  | { readonly ok: false; readonly error: 'INCOMPLETE'; readonly missing: readonly number[] };
export type QrBytesResult = { readonly ok: true; readonly bytes: Bytes } | QrBytesFailure;
export type QrBundleResult<Bundle> =
  | { readonly ok: true; readonly bundle: Bundle }
  | { readonly ok: false; readonly error: 'UNSUPPORTED' }
  | QrBytesFailure;

/** How a sync bundle becomes bytes; it comes in with the compression. */
export interface BundleCodec<Bundle> {
  encodeBundle(bundle: Bundle): Uint8Array;
  decodeBundle(bytes: Uint8Array): Bundle | null;
}

type ParsedChunk =
  | { type: 'MALFORMED' }
  | { type: 'BAD_CRC' | 'FRAME'; batch: string; index: number; total: number; payload: string };

/** The texts of the QR codes, none longer than `chunkChars`. */
export async function encodeQrBytes(
  bytes: Uint8Array,
  chunkChars: number,
  codec: Pick<DeflateCodec, 'deflateRaw'>,
): Promise<string[]> {
  if (!Number.isInteger(chunkChars) || chunkChars < MIN_CHUNK_CHARS) {
    throw new RangeError(
      `encodeQrBytes: chunkChars must be an integer ≥ ${MIN_CHUNK_CHARS}, got ${chunkChars}`,
    );
  }
  const compressed = await codec.deflateRaw(bytes);
  const batch = crc32Hex(crc32(compressed));
  const letters = base45Encode(compressed);
  const { total, room } = chunksFor(letters.length, chunkChars);
  if (total > MAX_CHUNKS) {
    throw new RangeError(`encodeQrBytes: ${total} codes needed, at most ${MAX_CHUNKS} can be read`);
  }
  return Array.from({ length: total }, (_, i) => {
    const payload = letters.slice(i * room, (i + 1) * room);
    return `QV1:${batch}:${i + 1}/${total}:${checkOf(payload)}:${payload}`;
  });
}

export function encodeQrBundle<Bundle>(
  bundle: Bundle,
  chunkChars: number,
  codec: Pick<DeflateCodec, 'deflateRaw'> & Pick<BundleCodec<Bundle>, 'encodeBundle'>,
): Promise<string[]> {
  return encodeQrBytes(codec.encodeBundle(bundle), chunkChars, codec);
}

export function newQrAssembly(): QrAssembly {
  return { batch: null, total: 0, payloads: [] };
}

/** Takes one scanned text; the very same assembly comes back when it brought nothing new. */
export function addQrChunk(
  assembly: QrAssembly,
  text: string,
): { readonly assembly: QrAssembly; readonly event: QrChunkEvent } {
  const chunk = parseQrChunk(text);
  if (chunk.type === 'MALFORMED') return { assembly, event: { type: 'MALFORMED' } };
  const { batch, index, total, payload } = chunk;
  if (chunk.type === 'BAD_CRC') return { assembly, event: { type: 'BAD_CRC', index } };
  if (assembly.batch !== null && (assembly.batch !== batch || assembly.total !== total)) {
    return { assembly, event: { type: 'OTHER_BATCH', batch } };
  }
  const slots: readonly (string | null)[] =
    assembly.batch === null ? new Array(total).fill(null) : assembly.payloads;
  if (slots[index - 1] !== null) return { assembly, event: { type: 'DUPLICATE', index } };
  const grown: QrAssembly = {
    batch,
    total,
    payloads: slots.map((held, i) => (i === index - 1 ? payload : held)),
  };
  const received = receivedChunkCount(grown);
  return { assembly: grown, event: { type: 'ACCEPTED', index, received, total } };
}

export function receivedChunkCount(assembly: QrAssembly): number {
  return assembly.payloads.filter(payload => payload !== null).length;
}

/** Numbers of the missing frames, from 1. */
export function missingChunks(assembly: QrAssembly): number[] {
  return assembly.payloads.flatMap((payload, i) => (payload === null ? [i + 1] : []));
}

export function isQrAssemblyComplete(assembly: QrAssembly): boolean {
  return assembly.batch !== null && !assembly.payloads.includes(null);
}

/** Joins the frames into the bytes that were sent. */
export async function finishQrBytes(
  assembly: QrAssembly,
  codec: Pick<DeflateCodec, 'inflateRaw'>,
): Promise<QrBytesResult> {
  if (assembly.batch === null) return { ok: false, error: 'NO_CHUNKS' };
  const missing = missingChunks(assembly);
  if (missing.length > 0) return { ok: false, error: 'INCOMPLETE', missing };
  const compressed = base45Decode(assembly.payloads.join(''));
  if (!compressed || crc32Hex(crc32(compressed)) !== assembly.batch) {
    return { ok: false, error: 'CORRUPT' };
  }
  try {
    return { ok: true, bytes: await codec.inflateRaw(compressed) };
  } catch {
    return { ok: false, error: 'CORRUPT' };
  }
}

export async function finishQrBundle<Bundle>(
  assembly: QrAssembly,
  codec: Pick<DeflateCodec, 'inflateRaw'> & Pick<BundleCodec<Bundle>, 'decodeBundle'>,
): Promise<QrBundleResult<Bundle>> {
  const result = await finishQrBytes(assembly, codec);
  if (!result.ok) return result;
  const bundle = codec.decodeBundle(result.bytes);
  return bundle === null ? { ok: false, error: 'UNSUPPORTED' } : { ok: true, bundle };
}

function parseQrChunk(text: string): ParsedChunk {
  const match = FRAME.exec(text);
  if (!match) return { type: 'MALFORMED' };
  const [, batch, indexText, totalText, check, payload] = match as unknown as string[];
  const [index, total] = [Number(indexText), Number(totalText)];
  if (index > total) return { type: 'MALFORMED' };
  const type = checkOf(payload!) === check ? 'FRAME' : 'BAD_CRC';
  return { type, batch: batch!, index, total, payload: payload! };
}

/** More frames mean longer numbers in every header and so less room: count until it settles. */
function chunksFor(letterCount: number, chunkChars: number): { total: number; room: number } {
  let total = 1;
  for (;;) {
    const room = chunkChars - HEADER_CHARS_WITHOUT_NUMBERS - 2 * String(total).length;
    const needed = Math.max(1, Math.ceil(letterCount / room));
    if (needed <= total) return { total, room };
    total = needed;
  }
}

function checkOf(payload: string): string {
  return crc32Hex(crc32(utf8Bytes(payload)));
}
