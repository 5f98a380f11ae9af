/*
 * Converts real clips and reads the result back with a small CAF parser of its own, so the
 * converter is not checked against its own code.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { opusCaf } from './opus-caf.ts';

/**
 * The path is relative, so the tests must run from the project's root.
 */
const file = (name: string) => new Uint8Array(readFileSync(`public/audio/${name}.opus`));

/** The chunks of a CAF file by name, as its own rules say where each ends. */
function chunksOf(caf: Uint8Array<ArrayBuffer>): Record<string, DataView> {
  const chunks: Record<string, DataView> = {};
  const view = new DataView(caf.buffer);
  // Chunks begin after the 8-byte file header, each with a 4-byte name and an 8-byte length.
  for (let at = 8; at < caf.length; ) {
    const length = Number(view.getBigInt64(at + 4));
    chunks[String.fromCharCode(...caf.subarray(at, at + 4))] = new DataView(
      caf.buffer,
      at + 12,
      length,
    );
    at += 12 + length;
  }
  return chunks;
}

// Samples, packets and their length are those that ffprobe names.
test.each([
  ['words/win', 19_200, 21, 960],
  ['music/theme', 4_147_680, 1441, 2880],
])('%s keeps all its packets and its exact length', (name, samples, packets, perPacket) => {
  const { desc, pakt, data } = chunksOf(opusCaf(file(name))!);
  expect(desc!.getUint32(20)).toBe(perPacket);
  expect([pakt!.getBigInt64(0), pakt!.getBigInt64(8)]).toEqual([BigInt(packets), BigInt(samples)]);
  // For the word clip, 21 packets of 960 make 20,160 samples; 19,200 count, so the skipped and the
  // surplus ones must add up to 960.
  expect(pakt!.getInt32(16) + samples + pakt!.getInt32(20)).toBe(packets * perPacket);
  let [sum, size] = [0, 0];
  for (let at = 24; at < pakt!.byteLength; at += 1) {
    const byte = pakt!.getUint8(at);
    // The bytes 130 and 16 give 2 × 128 + 16 = 272; a byte below 128 ends a size.
    size = size * 128 + (byte & 127);
    if (byte < 128) [sum, size] = [sum + size, 0];
  }
  expect(sum).toBe(data!.byteLength - 4);
});

test('what is no whole Opus file is left alone', () => {
  const ogg = file('words/win');
  const cut = [0, 20, 60, 400].map(length => ogg.slice(0, length));
  expect([...cut, new Uint8Array(500)].map(opusCaf)).toEqual([null, null, null, null, null]);
});
