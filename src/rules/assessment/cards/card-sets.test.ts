/*
 * Runs the real placement, skill check and big assessment content through cardSets and compares a
 * one-line outline of each card. The list fixes the order of the sets, the order of cards within a
 * form, and the corner titles. A second case passes null for two of the bundles and expects their
 * sets to be left out.
 */
import { assert, expect, test } from 'vitest';
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { cardSets, type ScreenCard } from './card-sets.ts';

// Stops the whole file at once if either bundle failed its check, and lets the compiler see that
// both have a bundle below.
assert(placementBundle.ok && waveBundle.ok);
const sets = cardSets(placementBundle.bundle, skillCheckBank, waveBundle.bundle);

/**
 * Shows only the traits that are set, since filter(Boolean) drops the false and undefined ones.
 * Column counts appear for grids alone, and a practice line shows as a word without its text.
 */
const outline = ({ corner, layout, cols, letters, practice, numbers, gapBefore }: ScreenCard) =>
  [
    `${corner}: ${layout}${layout === 'grid' ? ` of ${cols}` : ''}`,
    letters && 'letters',
    practice && 'practice',
    numbers && `from ${numbers[0]}`,
    gapBefore && `gap before ${gapBefore}`,
  ]
    .filter(Boolean)
    .join(', ');

// Only the first form of each set is outlined, so the other forms are not covered by this list.
test('each card is named as the run pages ask for it, and laid out as on paper', () => {
  expect(sets.flatMap(set => set.forms[0]!.cards.map(outline))).toEqual([
    'Placement · Form A · Paragraph: passage',
    'Placement · Form A · Story: passage',
    'Placement · Form A · Words: grid of 5',
    'Placement · Form A · Made-up words: grid of 5, practice',
    'Placement · Form A · Letter sounds: grid of 5, letters',
    'Skill check · Form A · 1. Letters: grid of 5, letters',
    'Skill check · Form A · 2. Sounds: grid of 5, letters',
    'Skill check · Form A · 3. Blend: grid of 5, gap before 1',
    'Skill check · Form A · 4A Words: grid of 4',
    'Skill check · Form A · 4B Passage: passage',
    'Skill check · Form A · 6. Grammar 1–6: numbered, from 1',
    'Skill check · Form A · 6. Grammar 7–11: numbered, from 7',
    'Big assessment · Big form 1 · Paragraph: passage',
    'Big assessment · Big form 1 · Passage: passage',
    'Big assessment · Big form 1 · Words: grid of 5',
    'Big assessment · Big form 1 · Made-up words: grid of 5, practice',
    'Big assessment · Big form 1 · Letter sounds: grid of 5, letters',
    'Big assessment · Big form 1 · Letter-sound grid: grid of 10, letters',
    'Big assessment · Big form 1 · Made-up word grid: grid of 5',
  ]);
});

// The skill bank has no null case, so its set is the one that remains.
test('content that failed its check is not offered', () => {
  expect(cardSets(null, skillCheckBank, null).map(set => set.kind)).toEqual(['skill']);
});
