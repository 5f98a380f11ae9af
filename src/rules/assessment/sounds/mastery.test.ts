/*
 * Checks how a run of scores on one skill moves a child between the retention stages, and which
 * skills a week's reviews mark for teaching again. Scores are written as small overrides of a
 * default attempt, a passed review after 7 days in week 2. The helper dates them one day apart, so
 * their order in the list is the order in which they are replayed.
 */
import { expect, test } from 'vitest';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { masteryLadder, spacedReviewSummary, weakSkillsOfWeek } from './mastery.ts';
import type { QuizAttempt } from './quiz-attempt.ts';

type Score = Partial<QuizAttempt>;
/**
 * One pass of this kind is enough for durable mastery.
 */
const late: Score = { quiz_context: 'REVIEW_14D_PLUS' };
const sameDay: Score = { quiz_context: 'SAME_DAY_LEARN' };
const newWord: Score = { is_transfer_item: true };
const hint: Score = { rating: 'WITH_PROMPT' };
const missed: Score = { rating: 'NEEDS_SUPPORT' };

/** One score a week, each a passed review after 7 days unless told otherwise. */
const ladder = (...scores: Score[]) =>
  masteryLadder(
    scores.map((score, i) => anAttempt({ answered_on: `2026-02-0${i + 1}`, ...score })),
  );

// Two reviews without a long gap reach durable mastery only on different days, with a new word in
// the same streak. A hint in a review starts the streak again, so the last pass stands alone; a
// hint on the day of teaching does not. Each miss costs a mastered skill one step: first to
// RETAINING, then to EXPOSED. An exempt tag alone does no harm, but with an error tag beside it
// the score counts as a miss.
test.each<[string, Score[], string]>([
  ['nothing yet', [], 'EXPOSED'],
  ['right on the day it was taught', [sameDay], 'SHORT_TERM'],
  ['right after a week', [{}], 'RETAINING'],
  ['right after two weeks', [late], 'DURABLE_MASTERY'],
  ['right in two reviews, one with a new word', [newWord, {}], 'DURABLE_MASTERY'],
  ['right in two reviews without a new word', [{}, {}], 'RETAINING'],
  ['right twice on one day', [newWord, { answered_on: '2026-02-01' }], 'RETAINING'],
  ['a hint in a review between two right ones', [newWord, hint, {}], 'RETAINING'],
  [
    'a hint on the day of teaching between them',
    [newWord, { ...hint, ...sameDay }, {}],
    'DURABLE_MASTERY',
  ],
  ['forgotten after it was mastered', [late, missed], 'RETAINING'],
  ['forgotten twice', [late, missed, missed], 'EXPOSED'],
  ['only an accent', [late, { ...missed, exempt_tags: ['A-th'] }], 'DURABLE_MASTERY'],
  [
    'an accent and an error',
    [{}, { ...missed, exempt_tags: ['A-th'], error_tags: ['E-cd'] }],
    'EXPOSED',
  ],
])('%s', (_, scores, status) => {
  expect(ladder(...scores).status).toBe(status);
});

// The second late pass does not move the date. After a relapse the date is that of the new pass
// and the streak is 1, while the count of late passes still includes the one before the relapse.
test('mastery is dated by the score that reached it, again after a relapse', () => {
  expect(ladder(late, late).durable_mastery_at).toBe('2026-02-01T10:00:00.000Z');
  expect(ladder(late, missed).durable_mastery_at).toBeNull();
  expect(ladder(late, missed, late)).toMatchObject({
    durable_mastery_at: '2026-02-03T10:00:00.000Z',
    review_14d_passes: 2,
    review_7d_streak: 1,
    attempt_count: 3,
  });
});

// Three misses are too few to judge, and 1 of 4 is 0.25, below the limit of 0.35. The attempt from
// week 1 is left out.
test('a skill is taught again when over a third of at least four reviews needed help', () => {
  const scores = (skill_id: string, right: number, wrong: number) => [
    ...Array.from({ length: right }, () => anAttempt({ skill_id })),
    ...Array.from({ length: wrong }, () => anAttempt({ skill_id, ...missed })),
  ];
  const attempts = [
    ...scores('three', 0, 3),
    ...scores('quarter', 3, 1),
    ...scores('half', 2, 2),
    ...scores('all', 0, 4),
    anAttempt({ week_number: 1 }),
  ];
  expect(weakSkillsOfWeek(attempts, 2).map(({ skill_id, ratio }) => [skill_id, ratio])).toEqual([
    ['all', 1],
    ['half', 0.5],
  ]);
  // The score from the day of teaching is no spaced review, so only two count.
  expect(spacedReviewSummary([anAttempt(), anAttempt(missed), anAttempt(sameDay)])).toEqual({
    spaced: 2,
    independent: 1,
    ratio: 0.5,
  });
});
