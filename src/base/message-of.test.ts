import { expect, test } from 'vitest';
import { messageOf } from './message-of.ts';

test.each([
  [new Error('Wrong PIN.'), 'Wrong PIN.'],
  [
    new DOMException('', 'QuotaExceededError'),
    'This device’s storage is full. Free some space, then try again.',
  ],
  [
    new DOMException('Connection is closing: IO error: FILE_ERROR_NO_SPACE (8)', 'UnknownError'),
    'This device’s storage is full. Free some space, then try again.',
  ],
  [new DOMException('', 'OperationError'), 'OperationError'],
  [new TypeError(), 'TypeError'],
  ['No camera', 'No camera'],
  ['', 'Unknown error'],
  [null, 'Unknown error'],
])('a failure always has something to say: %o', (error, message) => {
  expect(messageOf(error)).toBe(message);
});
