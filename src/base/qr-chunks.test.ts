/*
 * Sends bytes along the whole path of a QR sequence: encoded into frames, collected one by one in
 * an assembly, then finished back into bytes or a bundle. The first group covers sequences that
 * work and sizes that are refused, the second frames that are malformed, misread, foreign or
 * missing. An assembly is replaced and not changed in place, so the tests can tell by identity
 * whether a frame brought anything new.
 */
import { describe, expect, it } from 'vitest';
import { type Bytes, utf8Bytes } from './bytes.ts';
import { deflateCodec } from './deflate.ts';
import {
  addQrChunk,
  encodeQrBundle,
  encodeQrBytes,
  finishQrBundle,
  finishQrBytes,
  isQrAssemblyComplete,
  newQrAssembly,
} from './qr-chunks.ts';

/** Leaves bytes as they are, so that a test can say how long a sequence gets. */
const uncompressed = {
  deflateRaw: async (bytes: Uint8Array) => bytes as Bytes,
  inflateRaw: async (bytes: Uint8Array) => bytes as Bytes,
};

/**
 * With the seeds 1 to 5 the state stays between 1 and 2,147,483,646, so results lie strictly
 * between 0 and 1 and a failing run can be repeated exactly.
 */
function seededRandom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

function read(frames: readonly string[]) {
  return frames.reduce((assembly, frame) => addQrChunk(assembly, frame).assembly, newQrAssembly());
}

describe('a sequence of QR codes', () => {
  it.each([1, 2, 3, 4, 5])(
    'read in random order with repeats gives back its bytes (seed %i)',
    async seed => {
      const random = seededRandom(seed);
      const bytes = Uint8Array.from({ length: 3000 * seed }, () => random() * 256);
      const frames = await encodeQrBytes(bytes, 100 + seed * 150, deflateCodec);
      let assembly = newQrAssembly();
      // Frames are drawn with replacement, so repeats come up by chance, and the loop ends once
      // each slot is filled.
      while (!isQrAssemblyComplete(assembly)) {
        const frame = frames[Math.floor(random() * frames.length)]!;
        const before = assembly;
        const { assembly: after, event } = addQrChunk(before, frame);
        expect(event.type).toBe(after === before ? 'DUPLICATE' : 'ACCEPTED');
        assembly = after;
      }
      expect(await finishQrBytes(assembly, deflateCodec)).toEqual({ ok: true, bytes });
    },
  );

  it('never has a code longer than asked, however many digits its numbers take', async () => {
    for (const [length, codes] of [
      [20, 1],
      [228, 9],
      [229, 10],
      [2400, 106],
    ] as const) {
      // Two bytes become three letters. 228 bytes make 342 letters, exactly 9 frames of 38; one
      // byte more needs a tenth frame, whose two-digit numbers cut the room to 36. For 2400 bytes
      // the count goes from 95 to 100 to 106 before it settles.
      const frames = await encodeQrBytes(new Uint8Array(length), 64, uncompressed);
      expect(frames).toHaveLength(codes);
      expect(Math.max(...frames.map(frame => frame.length))).toBeLessThanOrEqual(64);
    }
  });

  it('is refused when the codes are too small or too many to read', async () => {
    for (const size of [63, 64.5, '600' as unknown as number]) {
      await expect(encodeQrBytes(new Uint8Array(), size, deflateCodec)).rejects.toThrow(
        `encodeQrBytes: chunkChars must be an integer ≥ 64, got ${size}`,
      );
    }
    // These are 375,000 letters. At 38 a frame they would need 9,869 codes, within the limit of
    // 9,999, but longer numbers shrink the room to 30 and the count settles at 12,500.
    const tooMuch = new Uint8Array(250_000);
    await expect(encodeQrBytes(tooMuch, 64, uncompressed)).rejects.toThrow(RangeError);
  });

  it('carries a bundle and tells when it holds something else', async () => {
    const codec = {
      ...deflateCodec,
      encodeBundle: (bundle: { kind: string }) => utf8Bytes(JSON.stringify(bundle)),
      decodeBundle: (bytes: Uint8Array) => (bytes.length > 2 ? { kind: 'roster' } : null),
    };
    const roster = read(await encodeQrBundle({ kind: 'roster' }, 600, codec));
    expect(await finishQrBundle(roster, codec)).toEqual({ ok: true, bundle: { kind: 'roster' } });
    const other = read(await encodeQrBytes(utf8Bytes('hi'), 600, codec));
    expect(await finishQrBundle(other, codec)).toEqual({ ok: false, error: 'UNSUPPORTED' });
  });
});

describe('a code that does not fit', async () => {
  // 100 bytes make 150 letters, so there are four frames, and number 5 in the cases below lies
  // beyond the total.
  const frames = await encodeQrBytes(new Uint8Array(100), 64, uncompressed);
  const first = frames[0]!;

  it.each([
    ['in small letters', first.toLowerCase()],
    ['with a padded number', first.replace(':1/', ':01/')],
    ['numbered beyond its total', first.replace(':1/', ':5/')],
    ['with text around it', ` ${first}`],
    ['of something else', 'https://example.org'],
  ])('%s is no part of a sequence', (_, text) => {
    const assembly = read(frames.slice(0, 2));
    expect(addQrChunk(assembly, text)).toEqual({ assembly, event: { type: 'MALFORMED' } });
  });

  it('misread or from another sequence changes nothing', async () => {
    const assembly = read(frames.slice(0, 2));
    // Without its last letter the frame still has the right form, so its number can be reported
    // although the check fails.
    const misread = addQrChunk(assembly, frames[2]!.slice(0, -1));
    expect(misread.event).toEqual({ type: 'BAD_CRC', index: 3 });
    // 101 bytes also make four frames, so only the batch tells this sequence apart.
    const [stranger] = await encodeQrBytes(new Uint8Array(101), 64, uncompressed);
    expect(addQrChunk(assembly, stranger!).event.type).toBe('OTHER_BATCH');
    // The check covers the payload alone, so a frame with a changed total passes it and must be
    // caught by comparing totals.
    const shorter = first.replace(/\/\d+/, '/3');
    expect(addQrChunk(assembly, shorter).event.type).toBe('OTHER_BATCH');
    expect(misread.assembly).toBe(assembly);
  });

  it('or is missing keeps the sequence from finishing', async () => {
    expect(await finishQrBytes(newQrAssembly(), uncompressed)).toEqual({
      ok: false,
      error: 'NO_CHUNKS',
    });
    const half = read([frames[0]!, frames[2]!]);
    expect(await finishQrBytes(half, uncompressed)).toEqual({
      ok: false,
      error: 'INCOMPLETE',
      missing: [2, 4],
    });
    // Each frame is intact here; only the checksum over the joined bytes disagrees with the batch.
    const swapped = { ...read(frames), batch: '00000000' };
    expect(await finishQrBytes(swapped, uncompressed)).toEqual({ ok: false, error: 'CORRUPT' });
  });
});
