/** Without l, I, O, 0 and 1: these codes are read from one screen and typed on another. */
const LETTERS = 'abcdefghijkmnopqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789';

/** Larger bytes would make the first letters more likely than the rest. */
const BYTE_LIMIT = 256 - (256 % LETTERS.length);

export function readableCode(length: number, randomBytes: (count: number) => Uint8Array): string {
  let code = '';
  while (code.length < length) {
    for (const byte of randomBytes(2 * length)) {
      if (byte < BYTE_LIMIT) code += LETTERS[byte % LETTERS.length];
    }
  }
  return code.slice(0, length);
}
