import { Inflate } from 'fflate';
import type { Bytes } from './bytes.ts';
import { crc32 } from './crc32.ts';

const END_RECORD = 0x06054b50;
const WIDE_END_LOCATOR = 0x07064b50;
const DIRECTORY_RECORD = 0x02014b50;
const STORED = 0;
const DEFLATED = 8;
/** A slice unpacks to at most a thousand times its size. */
const SLICE_BYTES = 16 * 1024;

/**
 * The files of a ZIP archive by path; null when it is damaged or unpacks to more than `maxBytes`.
 * The library's own reader checks no sums and inflates an entry to its end whatever size it claims.
 */
export function zipEntries(archive: Bytes, maxBytes: number): Map<string, Bytes> | null {
  try {
    const entries = new Map<string, Bytes>();
    let room = maxBytes;
    for (const { path, method, packed, size, crc } of directoryOf(archive)) {
      room -= Math.max(size, packed.length);
      if (room < 0 || (method !== STORED && method !== DEFLATED)) return null;
      const bytes =
        method === STORED || size === 0 ? packed.subarray(0, size) : inflate(packed, size);
      if (crc32(bytes) !== crc) return null;
      entries.set(path, bytes);
    }
    return entries;
  } catch {
    // Whatever points outside the archive or outgrows its stated size throws.
    return null;
  }
}

function* directoryOf(archive: Bytes) {
  const view = new DataView(archive.buffer, archive.byteOffset, archive.byteLength);
  const short = (at: number) => view.getUint16(at, true);
  const long = (at: number) => view.getUint32(at, true);
  let end = archive.length - 22;
  while (long(end) !== END_RECORD) end--;
  // A 64-bit end record, where there is one, is named just before the plain one.
  const wideEnd = end >= 20 && long(end - 20) === WIDE_END_LOCATOR ? long(end - 12) : null;
  let at = long(wideEnd === null ? end + 16 : wideEnd + 48);
  for (let left = wideEnd === null ? short(end + 10) : long(wideEnd + 32); left > 0; left--) {
    if (long(at) !== DIRECTORY_RECORD) throw new RangeError('no directory record');
    const afterName = at + 46 + short(at + 28);
    // Writers that stream put the sizes of even small files into the 64-bit extension.
    let wide = wideSizesAt(view, afterName, afterName + short(at + 30));
    const widened = (value: number) => {
      if (value !== 0xffffffff) return value;
      wide += 8;
      return Number(view.getBigUint64(wide - 8, true));
    };
    const size = widened(long(at + 24));
    const packedSize = widened(long(at + 20));
    const header = widened(long(at + 42));
    const start = header + 30 + short(header + 26) + short(header + 28);
    yield {
      path: new TextDecoder().decode(archive.subarray(at + 46, afterName)),
      method: short(at + 10),
      crc: long(at + 16),
      packed: archive.subarray(start, start + packedSize),
      size,
    };
    at = afterName + short(at + 30) + short(at + 32);
  }
}

function wideSizesAt(view: DataView, from: number, to: number): number {
  let at = from;
  while (at < to && view.getUint16(at, true) !== 1) at += 4 + view.getUint16(at + 2, true);
  return at + 4;
}

function inflate(packed: Bytes, size: number): Bytes {
  const bytes = new Uint8Array(size);
  let filled = 0;
  const stream = new Inflate(chunk => {
    bytes.set(chunk, filled);
    filled += chunk.length;
  });
  for (let at = 0; at < packed.length; at += SLICE_BYTES) {
    stream.push(packed.subarray(at, at + SLICE_BYTES), at + SLICE_BYTES >= packed.length);
  }
  return bytes;
}
