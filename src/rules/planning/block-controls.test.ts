import { expect, test } from 'vitest';
import { keysHelpLine } from '../course/run/live-keys.ts';
import { BLOCK_CONTROLS, controlsOnRunPage } from './block-controls.ts';

test.each([
  ['station_split', '→ next word, card or line · ← back · H shows or hides the sound dots'],
  ['break', '= music · B eyes-on-teacher screen to call everyone back'],
  [
    'storytelling',
    '→ Space next page · Backspace back · K opens the Igbo meaning of a dotted word',
  ],
] as const)('the help line of %s keeps the keys that matter most', (type, line) => {
  expect(keysHelpLine(BLOCK_CONTROLS[type])).toBe(line);
});

test('the page "Run the session" is not told to look at itself', () => {
  expect(keysHelpLine(BLOCK_CONTROLS.custom_card)).toContain('on the page "Run the session"');
  expect(keysHelpLine(controlsOnRunPage('custom_card'))).toBe('= music');
});
