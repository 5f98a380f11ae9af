/*
 * Checks how a failure becomes text for a screen, in two tables of cases. The first gives
 * messageOf errors with a message, errors that carry only a name, a plain string and empty values.
 * The second checks that reasonOf gives the same text without its closing full stop.
 */
import { expect, test } from 'vitest';
import { messageOf, reasonOf } from './message-of.ts';

// A full disk arrives as an UnknownError with a technical message, so it has to be recognised
// before messages are passed through as they are.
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
  [
    new DOMException('The requested version (8) is less than …', 'VersionError'),
    'The data on this device comes from a newer version of the app. Try again. If that does not help, turn on the internet and update the app: “Update now” appears here. Nothing is lost.',
  ],
  [new DOMException('', 'OperationError'), 'OperationError'],
  [new TypeError(), 'TypeError'],
  ['No camera', 'No camera'],
  ['', 'Unknown error'],
  [null, 'Unknown error'],
])('a failure always has something to say: %o', (error, message) => {
  expect(messageOf(error)).toBe(message);
});

test.each([
  [
    new DOMException('', 'QuotaExceededError'),
    'This device’s storage is full. Free some space, then try again',
  ],
  [new Error('HTTP 404'), 'HTTP 404'],
])('in brackets it leaves the full stop to the sentence around them: %o', (error, reason) => {
  expect(reasonOf(error)).toBe(reason);
});
