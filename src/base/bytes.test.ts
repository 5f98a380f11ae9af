/*
 * Round trips through UTF-8 and Base64, and the input that each refuses: throwing for UTF-8, null
 * for Base64.
 */
import { describe, expect, it } from 'vitest';
import { base64Decode, base64Encode, utf8Bytes, utf8Text } from './bytes.ts';

describe('UTF-8', () => {
  it('a text comes back as it was, Igbo letters and a leading mark included', () => {
    const text = '\ufeffNnọọ, ṅụọ mmiri 🥭';
    expect(utf8Text(utf8Bytes(text))).toBe(text);
  });

  it('broken text and broken bytes fail instead of changing', () => {
    expect(() => utf8Bytes('half \ud83e')).toThrow();
    expect(() => utf8Text(Uint8Array.of(0xc0))).toThrow();
  });
});

describe('Base64', () => {
  it('bytes of every length and value come back', () => {
    // 33,000 bytes take two slices of 0x8000 in the encoder. `i * 7` wraps at 256, and as 7 is
    // odd, 256 items cover every byte value.
    for (const length of [0, 1, 2, 3, 256, 33_000]) {
      const bytes = Uint8Array.from({ length }, (_, i) => i * 7);
      expect(base64Decode(base64Encode(bytes))).toEqual(bytes);
    }
    expect(base64Encode(utf8Bytes('foob'))).toBe('Zm9vYg==');
  });

  it.each(['QUJDR', 'Q===', '====', 'QU==QUJD', 'QUJD\nQUJ', 'QU-_', 'QU J'])(
    '"%s" is no Base64',
    text => {
      expect(base64Decode(text)).toBeNull();
    },
  );
});
