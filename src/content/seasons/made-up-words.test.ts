/*
 * Makes sure that no made-up word of an assessment turns up in the lessons or in home practice.
 * The words of the placement, big and skill check forms go into one set, and every string found in
 * the content is split into words and looked up there.
 */
import { expect, test } from 'vitest';
import { KNOWN_ALIEN_WORDS } from '../../rules/home/alien-words.ts';
import { builtInBigForms } from '../../testing/assessment/big-assessments.ts';
import { builtInPlacement } from '../../testing/assessment/placement-runs.ts';
import { skillCheckBank } from '../assessment/skill-check-bank.ts';
import { SEASON_PACKS } from './registry.ts';
import { SAMPLE_LESSON } from './sample-lesson.ts';

const bigForms = builtInBigForms().forms;
const gates = [...builtInPlacement().forms, ...bigForms.map(({ gate }) => gate)];

/** A child who has met one of these in a lesson remembers it, and the check shows nothing. */
const ASSESSED = new Set([
  ...gates.flatMap(({ nonwords }) => [nonwords.practice_item, ...nonwords.items.map(i => i.word)]),
  ...bigForms.flatMap(({ nonword_grid }) => nonword_grid.items),
  ...skillCheckBank.forms.flatMap(({ blend }) => blend.nonwords.map(({ word }) => word)),
]);

// Object.values finds nothing in a Set, so textsIn needs the words of home practice spread into an
// array.
test.each([
  ...SEASON_PACKS.map(pack => [pack.pack, pack] as const),
  ['the sample lesson', SAMPLE_LESSON] as const,
  ['home practice', [...KNOWN_ALIEN_WORDS]] as const,
])('no text of %s holds a made-up word of an assessment', (_, content) => {
  const words = textsIn(content).flatMap(text => text.toLowerCase().match(/\p{L}+/gu) ?? []);
  // Guards against a search that finds no text and would therefore pass.
  expect(words.length).toBeGreaterThan(50);
  expect([...new Set(words)].filter(word => ASSESSED.has(word))).toEqual([]);
});

function textsIn(value: unknown): string[] {
  if (typeof value === 'string') return [value];
  // Walks objects and arrays to any depth. Keys are not searched, and numbers and null give
  // nothing.
  return typeof value === 'object' && value !== null ? Object.values(value).flatMap(textsIn) : [];
}
