/*
 * Pins the reading profiles at the edges of their limits, with real timing results, so a change to
 * how words are counted shows up here too.
 */
import { expect, test } from 'vitest';
import { readingProfile } from './reading-profile.ts';
import { ratePerMinute, resultOfReading, SKIPPED_BY_RULE } from './timed-results.ts';

const WORDS = 54;
const allRight = { asked: 5, correct: 5 };

// Index 19 is the twentieth word: 20 a minute is still a beginner, 21 is not. Four of five answers
// just meet 0.8.
test.each([
  { profile: 'NONREADER', orf: SKIPPED_BY_RULE, answers: { asked: 0, correct: 0 } },
  { profile: 'BEGINNER', orf: resultOfReading(19, [], 60), answers: allRight },
  { profile: 'INSTRUCTIONAL', orf: resultOfReading(20, [], 60), answers: allRight },
  { profile: 'INSTRUCTIONAL', orf: resultOfReading(52, [], 53), answers: allRight },
  {
    profile: 'NEXT_LEVEL_READY',
    orf: resultOfReading(53, [], 55),
    answers: { asked: 5, correct: 4 },
  },
  { profile: 'FLUENT', orf: resultOfReading(53, [], 55), answers: { asked: 5, correct: 3 } },
  { profile: 'FLUENT', orf: resultOfReading(53, [], 55), answers: { asked: 0, correct: 0 } },
])('$orf.correct_count right of 54 words and $answers.correct right answers: $profile', test => {
  expect(readingProfile(test.orf, WORDS, test.answers)).toBe(test.profile);
});

// 54 words in 55 seconds are about 58.9 a minute, under the raised 70.
test("a club's own limits replace the usual ones", () => {
  const cutoffs = { beginner_max_cwpm: 70, next_level_min_comp_ratio: 0.5 };
  expect(readingProfile(resultOfReading(53, [], 55), WORDS, allRight, cutoffs)).toBe('BEGINNER');
});

// Half a second counts as a whole one, and 53.617 becomes 53.6.
test.each([
  [25, 30, 50],
  [10, 0.5, 600],
  [42, 47, 53.6],
  [0, 30, 0],
])('%d right items in %d seconds are %d a minute', (count, seconds, rate) => {
  expect(ratePerMinute(count, seconds)).toBe(rate);
});
