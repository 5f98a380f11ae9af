/*
 * Tests the codec on small fixed streams, against Node's zlib and on broken input. Both sides use
 * raw DEFLATE, without a header or checksum.
 */
import { deflateRawSync, inflateRawSync } from 'node:zlib';
import { expect, it } from 'vitest';
import { utf8Bytes, utf8Text } from './bytes.ts';
import { deflateCodec } from './deflate.ts';

const fromHex = (hex: string) => new Uint8Array(Buffer.from(hex, 'hex'));

it.each([
  ['stored', '010500faff68656c6c6f', 'hello'],
  ['fixed codes', 'cb48cdc9c90700', 'hello'],
  ['empty', '0300', ''],
])('reads a %s block', async (_, hex, text) => {
  expect(utf8Text(await deflateCodec.inflateRaw(fromHex(hex)))).toBe(text);
});

it('agrees with another implementation in both directions', async () => {
  // Repeated keys with changing values give the compressor something to shorten, and `Ọ` takes
  // several bytes in UTF-8.
  const text = JSON.stringify(
    Array.from({ length: 2000 }, (_, i) => ({ child: `Ọ${i % 37}`, mark: i ** 3 % 101 })),
  );
  const bytes = utf8Bytes(text);
  expect(inflateRawSync(await deflateCodec.deflateRaw(bytes)).toString()).toBe(text);
  expect(utf8Text(await deflateCodec.inflateRaw(new Uint8Array(deflateRawSync(bytes))))).toBe(text);
});

it.each(['', 'cb48cdc9', 'ffffff'])('refuses what is no whole stream (%s)', async hex => {
  // The `await` matters: without it the test could end before the rejection is checked.
  await expect(deflateCodec.inflateRaw(fromHex(hex))).rejects.toThrow();
});
