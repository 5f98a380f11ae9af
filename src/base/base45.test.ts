/*
 * Checks the codec in both directions against published pairs, then its refusals.
 */
import { describe, expect, it } from 'vitest';
import { base45Decode, base45Encode } from './base45.ts';
import { utf8Bytes } from './bytes.ts';

describe('Base45', () => {
  it.each([
    ['AB', 'BB8'],
    ['Hello!!', '%69 VD92EX0'],
    ['base-45', 'UJCLQE7W581'],
    ['ietf!', 'QED8WEX0'],
    ['', ''],
  ])('the published example "%s" is written %s', (plain, encoded) => {
    expect(base45Encode(utf8Bytes(plain))).toBe(encoded);
    expect(base45Decode(encoded)).toEqual(utf8Bytes(plain));
  });

  // Length four leaves one letter over; `GGW` makes 65536 and `::` 2024, each just too large.
  it.each(['GGW', '::', 'A', 'BB8B', 'bb8', 'BBü'])('"%s" is no Base45', text => {
    expect(base45Decode(text)).toBeNull();
  });
});
