/*
 * Pins down which rule wins when several fit, for the music key, its notice, the jingles and the
 * score effects.
 */
import { expect, test } from 'vitest';
import { jingleForMove, musicForBlock, musicNotice, scoreSound } from './block-music.ts';

// The start goes before the end, so a block that is both gets the theme. The end goes before the
// view, so QA as the last block gets the goodbye.
test.each([
  ['P1', true, true, { lead: null, music: 'theme' }],
  ['QA', false, true, { lead: 'sfx-badge', music: 'goodbye' }],
  ['QA', false, false, { lead: null, music: 'thinking' }],
  ['P5', false, false, { lead: null, music: 'calm' }],
  ['P2', false, false, null],
])('the music key on %s (first: %s, last: %s)', (view, atStart, isLast, music) => {
  expect(musicForBlock(view, { atStart, isLast })).toEqual(music);
});

test('music that is off is named before a screen that has none', () => {
  expect(musicNotice(null, false)).toBe('Music is off');
  expect(musicNotice(null, true)).toBe('No music on this screen');
  expect(musicNotice({ lead: null, music: 'calm' }, true)).toBeNull();
});

test.each([
  [false, true, true, null],
  [true, true, false, 'story-intro'],
  [true, false, true, 'transition'],
  [true, false, false, null],
])('forward: %s, first story: %s, tunes on: %s', (forward, firstStory, transitions, jingle) => {
  expect(jingleForMove({ forward, firstStory, transitions })).toBe(jingle);
});

// The cheer needs a rise that ends at or above the target. With target 0 the same rise from 2 to 3
// is just right.
test.each([
  [2, 3, 3, 'sfx-cheer'],
  [1, 2, 3, 'sfx-right'],
  [2, 3, 0, 'sfx-right'],
  [3, 2, 3, 'sfx-soft'],
  [3, 3, 3, null],
])('a score from %i to %i of %i sounds %s', (before, after, target, effect) => {
  expect(scoreSound(before, after, target)).toBe(effect);
});
