/*
 * Checks how key presses on the live big screen become actions, who gets a step, and how the key
 * help is cut to fit one line. The tests pass in plain values and compare the results, so no
 * screen is needed.
 */
import { expect, test } from 'vitest';
import { keysHelpLine, liveKey, passStep } from './live-keys.ts';

test.each([
  ['b', false, { type: 'QUIET' }],
  ['B', true, { type: 'BLACK' }],
  ['Escape', false, { type: 'CLOSE' }],
  ['Escape', true, { type: 'EXIT' }],
  ['PageUp', false, { type: 'STEP', delta: -1 }],
  [' ', false, null],
])('%s with shift %s', (key, shift, action) => {
  expect(liveKey(key, shift)).toEqual(action);
});

test('a view takes the step that it has left; otherwise the screen gets it', () => {
  expect(passStep(() => true, 1)).toBeNull();
  expect(passStep(() => false, 1)).toBe(1);
  expect(passStep(null, 1)).toBe(1);
});

test('the key help drops its last groups when it gets too long', () => {
  const group = (does: string) => [{ keys: ['='], does }];
  const short = [group('music'), [{ keys: ['B'], does: 'eyes on the teacher' }], group('x')];
  expect(keysHelpLine(short)).toBe('= music · B eyes on the teacher · = x');
  // The third group would bring the line to 126 characters, over the limit of 110, so only the
  // first two stay.
  const long = [...short.slice(0, 2), group('x'.repeat(90))];
  expect(keysHelpLine(long)).toBe('= music · B eyes on the teacher');
  expect(keysHelpLine([[{ keys: [], does: 'Just talk' }]])).toBe('Just talk');
  expect(keysHelpLine([])).toBeNull();
});
