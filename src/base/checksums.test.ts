/*
 * Holds both checksums to known answers for fixed input.
 */
import { expect, it } from 'vitest';
import { utf8Bytes } from './bytes.ts';
import { crc32, crc32Hex } from './crc32.ts';
import { sha256Hex } from './sha256.ts';

it('CRC-32 gives the published check value', () => {
  expect(crc32Hex(crc32(utf8Bytes('123456789')))).toBe('CBF43926');
  // Without bytes the register is only inverted twice, giving 0, which must still fill eight
  // digits.
  expect(crc32Hex(crc32(new Uint8Array()))).toBe('00000000');
});

it('SHA-256 gives the published digest of "abc"', async () => {
  expect(await sha256Hex(utf8Bytes('abc'))).toBe(
    'ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad',
  );
});
