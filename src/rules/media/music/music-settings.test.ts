/*
 * Feeds stored texts to the parser and checks that a missing field or one of the wrong type falls
 * back alone, while its neighbours keep their values.
 */
import { expect, test } from 'vitest';
import { parseMusicSettings } from './music-settings.ts';

test.each([
  [null, {}],
  ['{broken', {}],
  ['null', {}],
  ['{"volume":250,"on":false}', { volume: 100, on: false }],
  ['{"volume":-5,"transitions":false}', { volume: 0, transitions: false }],
  ['{"volume":29.5}', { volume: 30 }],
  ['{"volume":"20","on":0}', {}],
])('%s is read with the defaults for whatever is wrong', (text, changed) => {
  expect(parseMusicSettings(text)).toEqual({ on: true, volume: 60, transitions: true, ...changed });
});
