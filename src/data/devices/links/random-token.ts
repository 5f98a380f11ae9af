/*
 * Hands eight fresh random bytes to `newToken` and returns the result.
 */
import { randomBytes } from '../../../base/random-bytes.ts';
import { newToken } from '../../../rules/devices/remote/tokens.ts';

export function randomToken(): string {
  return newToken(randomBytes(8));
}
