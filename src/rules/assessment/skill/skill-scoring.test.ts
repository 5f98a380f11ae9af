/*
 * Checks how the responses to one part turn into a score and a status, mostly by calling scorePart
 * directly. `marked` builds a list of right, wrong and unreached items, and `score` fills in the
 * input that a case leaves out, so a case names only what it is about. Many cases sit on or just
 * beside a limit of SKILL_CHECK_THRESHOLDS, so changing a limit shows up here. One table goes
 * further and plays a check through runSkillCheck and computeSkillCheck, to see that words left
 * out of the percentage also stay out of the weak words.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { aNewSkillCheck, runSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { partItems } from './part-items.ts';
import type { SkillCheckPartResult } from './part-results.ts';
import { skillCheckFormOf } from './skill-check-bank.ts';
import { computeSkillCheck } from './skill-check-outcome.ts';
import { type PartToScore, scorePart } from './skill-scoring.ts';

/** `right` and then `wrong` items, with the rest of `count` not reached. */
function marked(right: number, wrong: number, count = right + wrong): PartToScore['responses'] {
  // The index decides the mark: marked(2, 3, 15) gives two true, three false and ten null.
  // Unreached items thus come last, as when the time runs out.
  return Array.from({ length: count }, (_, i) =>
    i < right ? true : i < right + wrong ? false : null,
  );
}

/**
 * The default of 60 seconds makes a rate equal to the number of right items, so the cases can be
 * checked by eye. `input` is spread last and overrides the defaults.
 */
function score(input: Partial<PartToScore>): SkillCheckPartResult {
  return scorePart({
    part: 'subtest1_letters',
    purpose: 'ON_DEMAND',
    responses: [],
    elapsed_sec: 60,
    early_stop: false,
    ...input,
  });
}

// The rates come from perMinute: 26 letters in 40 seconds are 39 a minute, while 0.4 seconds count
// as one, so 3 letters give 180. The 4B cases show that accuracy is taken over the words reached:
// 38 right and 4 wrong are 90 percent, although the passage here has 45 words. At 38 a minute the
// speed still misses the 40 that MASTERED needs.
test.each<[string, Partial<PartToScore>, Partial<SkillCheckPartResult>]>([
  [
    'all letters in 40 seconds',
    { responses: marked(26, 0), elapsed_sec: 40 },
    { score: 39, status: 'MASTERED' },
  ],
  [
    'three letters in no time',
    { responses: marked(3, 0, 26), elapsed_sec: 0.4 },
    { score: 180, status: 'MASTERED' },
  ],
  ['no letter', { responses: marked(0, 9, 26), elapsed_sec: 0 }, { score: 0, status: 'GAP' }],
  [
    'twelve sounds in a minute',
    { part: 'subtest2_sounds', responses: marked(12, 3, 25) },
    { score: 12, status: 'DEVELOPING' },
  ],
  [
    '4A with half of the words right',
    { part: '4A', responses: marked(6, 6) },
    { score: 6, status: 'DEVELOPING' },
  ],
  [
    '4B read well but slowly',
    { part: '4B', responses: marked(38, 4, 45), self_corrections: 2 },
    { wcpm: 38, accuracy_pct: 90, self_corrections: 2, status: 'DEVELOPING' },
  ],
  [
    '4B read fast with errors',
    { part: '4B', responses: marked(45, 6) },
    { accuracy_pct: 88, status: 'DEVELOPING' },
  ],
  ['4B read very slowly', { part: '4B', responses: marked(19, 0, 45) }, { status: 'GAP' }],
  ['4B not read', { part: '4B', responses: marked(0, 0, 45) }, { accuracy_pct: 0, status: 'GAP' }],
  [
    'nine grammar items',
    { part: 'subtest6_grammar', responses: marked(9, 2) },
    { score: 9, status: 'MASTERED' },
  ],
])('%s', (_, input, result) => {
  expect(score(input)).toMatchObject(result);
});

// Five real words come first, so 7 made-up words make 12 right in the minute. That rate is enough
// for MASTERED, but 70 percent of the made-up words is not, which leaves DEVELOPING. At 60 percent
// the result is GAP whatever the rate.
test.each([
  [7, 12, 'DEVELOPING'],
  [9, 14, 'MASTERED'],
  [6, 11, 'GAP'],
] as const)(
  'blending: %i of 10 made-up words with all real ones is %i a minute, %s',
  (right, perMinute, status) => {
    const responses = [...marked(5, 0), ...marked(right, 10 - right)];
    expect(score({ part: 'subtest3_blend', responses })).toMatchObject({
      real_correct: 5,
      nonword_pct: right * 10,
      score: perMinute,
      status,
    });
  },
);

test('a minute that ends before the made-up words leaves them at 0 percent', () => {
  // All five items that were reached are real words. The ten made-up ones are null and still count
  // in the whole, so the result is 0 of 10.
  const slow = score({ part: 'subtest3_blend', responses: marked(2, 3, 15) });
  expect(slow).toMatchObject({ real_correct: 2, nonword_pct: 0, status: 'GAP' });
});

// All ten responses are made-up words here, with no real words before them, and only the
// percentage sets the status. The three rows lie just under 70, on 70 and on 90.
test.each([
  [6, 'GAP'],
  [7, 'DEVELOPING'],
  [9, 'MASTERED'],
] as const)('before a move-up %i of 10 made-up words are %s', (right, status) => {
  const result = score({
    part: 'subtest3_blend',
    purpose: 'MOVE_UP_CHECK',
    responses: marked(right, 10 - right),
    elapsed_sec: 30,
  });
  expect(result).toMatchObject({ nonword_pct: right * 10, variant: 'NONWORDS_30S', status });
  // The variant has no real words, so the field has to be absent and not 0.
  expect(result.real_correct).toBeUndefined();
});

// For B1 before a move-up, six of the ten words are untaught and drop out when read wrong. Four
// right are then 4 of 4, and three right are 3 of 4, or 75 percent. "vep" is untaught but read
// right, so it counts: 3 of 5, or 60 percent. For B2, and for B1 on demand, no word drops out, and
// the same four words give 4 of 10.
test.each([
  ['B1', 'MOVE_UP_CHECK', 'hif jod heg blim', 100, 'MASTERED', ''],
  ['B1', 'MOVE_UP_CHECK', 'hif jod blim', 75, 'DEVELOPING', 'heg'],
  ['B1', 'MOVE_UP_CHECK', 'hif jod vep', 60, 'GAP', 'heg blim'],
  ['B2', 'MOVE_UP_CHECK', 'hif jod heg blim', 40, 'GAP', 'zab yud shog thip vep chib'],
  [
    'B1',
    'ON_DEMAND',
    'jab fin brim gulp hif jod heg blim',
    40,
    'GAP',
    'zab yud shog thip vep chib',
  ],
] as const)(
  'a %s child (%s) who reads only %s: %i % of the made-up words',
  (track, purpose, words, nonword_pct, status, weak) => {
    const form = skillCheckFormOf(skillCheckBank, 'A');
    const at = '2026-01-17T09:00:00.000Z';
    const planned_subtests = ['subtest3_blend'] as const;
    // The marks are built from the items that this purpose really has, so each index fits the list
    // that the check scores. A word missing from `words` is marked wrong, not left unreached.
    const marks = partItems(form, 'subtest3_blend', purpose).map(({ text }, index) => {
      const correct = words.split(' ').includes(text);
      return { type: 'MARK', index, correct } as const;
    });
    const check = runSkillCheck(aNewSkillCheck({ track, purpose, planned_subtests }), [
      { type: 'OPEN', part: 'subtest3_blend' },
      { type: 'START', at },
      ...marks,
      { type: 'TIME_UP', at },
      { type: 'FINISH_PART', at },
    ]);
    expect(check.subtests.subtest3_blend).toMatchObject({ nonword_pct, status });
    const { weakness_profile, memorisation_alert } = computeSkillCheck(form, check, {
      reads_familiar_text: true,
    });
    // With familiar text read well, a gap in made-up words is what raises the alert, so in these
    // rows it must go together with GAP.
    expect(memorisation_alert).toBe(status === 'GAP');
    const weakWords = weakness_profile.weak_words.nonwords.map(({ word }) => word);
    expect(weakWords.join(' ')).toBe(weak);
  },
);

test('whoever reaches few made-up words does not pass because some of them were never taught', () => {
  // Only untaught words that were marked wrong are left out, here 0 and 1. The whole is 10 - 2 =
  // 8, and 3 of 8 rounds to 38 percent. If the four unreached untaught words were dropped too, 3
  // of 4 would give 75 percent and a pass.
  const responses = [false, false, true, true, true, ...Array(5).fill(null)];
  const untaught = [0, 1, 5, 6, 7, 9];
  const wordCheck = { part: 'subtest3_blend', purpose: 'MOVE_UP_CHECK', untaught } as const;
  expect(score({ ...wordCheck, responses, elapsed_sec: 30 })).toMatchObject({
    nonword_pct: 38,
    status: 'GAP',
    left_out: [0, 1],
  });
});

test('retelling the story well makes up for no question', () => {
  // The sixth response is the retelling. It is right, but the score stays at 2: one of the first
  // three questions and one of the next two. Without a `passage` the story counts as read to the
  // child.
  const responses = [true, false, false, true, false, true];
  expect(score({ part: 'subtest5_understand', responses, used_igbo_bridge: true })).toMatchObject({
    score: 2,
    status: 'GAP',
    literal_correct: 1,
    inferential_correct: 1,
    used_igbo_bridge: true,
    passage_read_to_child: true,
  });
});

// The number right is scaled to five questions before it is judged: 2 of 3 become 3.33 and pass
// the limit of 3, while 2 of 4 become 2.5 and do not. Two questions asked are too few for a
// status.
test.each([
  [2, 0, null],
  [1, 2, 'GAP'],
  [2, 1, 'DEVELOPING'],
  [3, 0, 'MASTERED'],
  [2, 2, 'GAP'],
  [3, 1, 'DEVELOPING'],
] as const)('of the questions asked %i right and %i wrong: %s', (right, wrong, status) => {
  const responses = marked(right, wrong, 6);
  expect(score({ part: 'subtest5_understand', responses })).toMatchObject({ score: right, status });
});

test('a part that was stopped early is a gap whatever its figures', () => {
  // At 60 seconds these figures alone would give DEVELOPING for both parts, so GAP can only come
  // from early_stop.
  const early = { responses: marked(26, 0), early_stop: true };
  expect(score(early).status).toBe('GAP');
  expect(score({ ...early, part: '4B' }).status).toBe('GAP');
});
