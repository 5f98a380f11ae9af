/*
 * Pins the exact help lines that the key groups turn into, so a change to the wording, the order
 * or the grouping of the controls shows up here.
 */
import { expect, test } from 'vitest';
import { keysHelpLine } from '../course/run/live-keys.ts';
import { BLOCK_CONTROLS, controlsOnRunPage, gameControls, withoutStars } from './block-controls.ts';

// The groups block has five groups of keys, but its line has room for the first two only, so their
// order matters.
test.each([
  [
    'station_split',
    '→ next word, card or line · ← back · H shows or hides the sound dots, not on the sound pages',
  ],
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
  // The group that points to the run page is dropped whole, which leaves just the music key.
  expect(keysHelpLine(controlsOnRunPage('custom_card'))).toBe('= music');
});

// Without stars, the bingo board keeps the hint that shared a group with the star. In the card
// game the star was a group of its own, which disappears.
test.each([
  [
    'a bingo board',
    gameControls('BINGO'),
    'Space spins, then ticks the square · Backspace back · Click a square for the number a child calls · A gives the class a star',
  ],
  [
    'a game of cards',
    gameControls('REAL_OR_ALIEN'),
    'Space shows the answer, then the next card · Backspace back · A gives the class a star · R starts again',
  ],
  [
    'a bingo board without stars',
    withoutStars(gameControls('BINGO')),
    'Space spins, then ticks the square · Backspace back · Click a square for the number a child calls',
  ],
  [
    'a game of cards without stars',
    withoutStars(gameControls('TIER_CARDS')),
    'Space ticks the card, then the next card · Backspace back · R starts again',
  ],
])('the help line of %s names just its keys', (_, controls, line) => {
  expect(keysHelpLine(controls)).toBe(line);
});
