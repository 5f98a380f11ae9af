/*
 * Encrypts a short text and opens it again, then checks that decryption rejects once the secret,
 * the additional data or a single bit of the encrypted bytes differs.
 */
import { expect, it } from 'vitest';
import { utf8Bytes, utf8Text } from './bytes.ts';
import { randomBytes } from './random-bytes.ts';
import { transferCipher } from './transfer-cipher.ts';

const sealed = {
  secret: '7KX4QPWM',
  salt: randomBytes(16),
  iterations: 1000,
  iv: randomBytes(12),
  aad: utf8Bytes('club'),
};

it('only the right transfer code opens what was sent, and only unchanged', async () => {
  const data = await transferCipher.encrypt({ ...sealed, data: utf8Bytes('Ada reads L2') });
  // Twelve bytes of text, then the 16-byte tag that GCM appends.
  expect(data.length).toBe(12 + 16);
  expect(utf8Text(await transferCipher.decrypt({ ...sealed, data }))).toBe('Ada reads L2');
  await expect(transferCipher.decrypt({ ...sealed, data, secret: '7KX4QPWN' })).rejects.toThrow();
  await expect(
    transferCipher.decrypt({ ...sealed, data, aad: utf8Bytes('Club') }),
  ).rejects.toThrow();
  // Flips the lowest bit of the first byte, which the tag check must notice.
  const changed = data.map((byte, i) => (i === 0 ? byte ^ 1 : byte));
  await expect(transferCipher.decrypt({ ...sealed, data: changed })).rejects.toThrow();
});
