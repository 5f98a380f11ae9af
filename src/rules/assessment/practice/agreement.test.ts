/*
 * Compares the score cards of two or three adults on the built-in practice script and checks the
 * counts, the disputed words and the target. The unchanged cards agree with the standard answer,
 * so a test states only the marks that differ, keyed by word index in the passage.
 */
import { expect, test } from 'vitest';
import { aScoreCard, passageMarkedWith } from '../../../testing/assessment/score-cards.ts';
import { irrAgreement, percentText, verdictRatio } from './agreement.ts';
import { IRR_PRACTICE_V1 } from './built-in-script.ts';

const tap = { kind: 'tap' } as const;
const a1 = aScoreCard();
const a2 = (marks = a1.marks) => aScoreCard({ seat: 'T2', name: 'Obi', marks });
const compare = (...cards: (typeof a1)[]) => irrAgreement(IRR_PRACTICE_V1, cards);

test('two adults who mark like the standard answer agree on all 41 words', () => {
  // The cards go in as T2, T1, but irrAgreement sorts raters by key, so T1 is still rater_a.
  expect(compare(a2(), a1)).toMatchObject({
    total_cells: 41,
    pairs: [
      { rater_a: 'T1 ada', rater_b: 'T2 obi', total: 41, verdict_agree: 41, label_agree: 41 },
    ],
    min_pair_ratio: 1,
    meets_target: true,
    disagreements: [],
  });
});

test('an accent marked as an error counts as a difference, another accent tag only as a label', () => {
  const asError = passageMarkedWith({ 8: [{ kind: 'error', tag: 'E-cd' }] });
  expect(compare(a1, a2(asError)).disagreements).toEqual([
    {
      subtask: 'PARAGRAPH',
      item_index: 8,
      token: 'This',
      labels: { 'T1 ada': 'right · A-th', 'T2 obi': 'wrong · E-cd' },
      key_label: 'right · A-th',
      verdict_split: true,
      off_key: ['T2 obi'],
      label_only: false,
    },
  ]);
  const asOtherAccent = passageMarkedWith({ 8: [{ kind: 'accent', tag: 'A-vw' }] });
  // A-vw and A-th both count as right, so nobody is off the key and only the labels differ.
  expect(compare(a1, a2(asOtherAccent)).disagreements).toMatchObject([
    { verdict_split: false, off_key: [], label_only: true },
  ]);
});

test('words of the skipped line tapped one by one are wrong all the same', () => {
  const tapped = passageMarkedWith({ 23: [tap], 24: [tap], 25: [tap] });
  expect(compare(a1, a2(tapped)).pairs[0]).toMatchObject({ verdict_agree: 41, label_agree: 38 });
});

test('adults who agree with each other but not with the standard answer see the word', () => {
  const both = passageMarkedWith({ 0: [tap] });
  // A split needs some raters off the key but not all; here both are, so the word is listed
  // without one.
  expect(compare({ ...a1, marks: both }, a2(both)).disagreements).toMatchObject([
    { item_index: 0, verdict_split: false, off_key: ['T1 ada', 'T2 obi'], label_only: false },
  ]);
});

// 37 of 41 is 0.902 and meets the target of 0.9; 36 of 41 is 0.878 and misses it.
test.each([
  [4, '90.2%', true],
  [5, '87.8%', false],
])('with %i words apart a pair agrees on %s', (apart, percent, isMet) => {
  const slips = Object.fromEntries([0, 1, 2, 3, 4].slice(0, apart).map(index => [index, [tap]]));
  // The third card matches the first, so one pair has ratio 1, yet the lowest pair decides whether
  // the target is met.
  const result = compare(a1, a2(passageMarkedWith(slips)), aScoreCard({ seat: 'T3' }));
  expect(percentText(result.min_pair_ratio!)).toBe(percent);
  expect(result.meets_target).toBe(isMet);
  expect(result.pairs.map(verdictRatio)).toContain(1);
});

test('a share is rounded down', () => {
  // Two thirds would give 66.7% if rounded to the nearest tenth.
  expect([0.9, 2 / 3, 1].map(percentText)).toEqual(['90.0%', '66.6%', '100.0%']);
});
