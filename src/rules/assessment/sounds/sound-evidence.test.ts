/*
 * Checks how quiz ratings, assessments and skill checks turn into one list of right and wrong
 * sounds, and what state a child gets from that list. Each test hands over just the records it is
 * about; the helpers fill in empty lists and the same letters for whatever form is asked for.
 * Answers are compared as a short string in the order they come out, so the order of the letters
 * matters too.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { soundOfGrapheme } from './grapheme-sounds.ts';
import { compareEvidence, type SoundEvidenceInput, soundEvidence } from './sound-evidence.ts';
import { cellState } from './sound-matrix.ts';

/**
 * Both c and k stand for the sound ck, so these ten letters give nine sounds.
 */
const LETTERS = ['s', 'a', 't', 'p', 'i', 'n', 'c', 'k', 'e', 'h'];

const evidenceOf = (records: Partial<SoundEvidenceInput>) =>
  soundEvidence({
    quizAttempts: [],
    assessments: [],
    diagnostics: [],
    phonemes: PHONEMES,
    placementLetters: () => LETTERS,
    waveLetters: () => LETTERS,
    // Matched by place with the responses of a skill check: response 0 is for th, 1 for v, 2 for
    // sh.
    skillCheckSounds: () => ['th', 'v', 'sh'],
    ...records,
  });
/** `s+ a-`: the sound s right, a wrong. */
const answersIn = (records: Partial<SoundEvidenceInput>) =>
  evidenceOf(records)
    .map(({ sound, correct }) => sound + (correct ? '+' : '-'))
    .join(' ');

/**
 * Marks three letters only; a letter without a mark comes out as right. The fields given go last,
 * so they can override any of these.
 */
const letterPart = (fields: object): Partial<Assessment> => ({
  subtasks: {
    letter_sounds: {
      correct_count: 0,
      letter_name_prompt_used: false,
      early_stop_triggered: false,
      marks: [
        { subtask: 'LETTER', item_index: 0, token: 's', outcome: 'ERROR' },
        { subtask: 'LETTER', item_index: 1, token: 'a', outcome: 'SELF_CORRECTED' },
        { subtask: 'LETTER', item_index: 7, token: 'k', outcome: 'ERROR' },
      ],
      ...fields,
    },
  },
});

test('a placement tells of ten letters, or of five when it was stopped early', () => {
  const whole = aPlacement(letterPart({}));
  // The c at index 6 has no mark but the k at index 7 is an error: one wrong answer makes the
  // shared sound wrong.
  expect(answersIn({ assessments: [whole] })).toBe('s- a+ t+ p+ i+ n+ ck- e+ h+');
  const stopped = aPlacement(letterPart({ early_stop_triggered: true }));
  // Only the first five letters were asked, so the error on k falls away and ck gets no item at
  // all, not a right one.
  expect(answersIn({ assessments: [stopped] })).toBe('s- a+ t+ p+ i+');
});

// Each copy differs from a countable placement in one field, so each must be turned away for that
// field alone.
test('scoring practice, unfinished runs and copies without marks tell nothing', () => {
  const assessments = [
    { is_irr_practice: true },
    { status: 'ABANDONED' as const },
    { has_marks: false },
  ].map(fields => aPlacement({ ...letterPart({}), ...fields }));
  expect(answersIn({ assessments })).toBe('');
});

test('the timed letters of a big assessment count as far as the child came', () => {
  const big = aBigAssessment('L1', 'BASELINE', { subtasks: {} });
  // Here 4 is how many letters were read, and the wrong ones are numbered from 1: 3 is the t,
  // while 9 lies beyond the p and is ignored.
  const letter = { ...big.wave!.letter, last_item_index: 4, incorrect_indices: [3, 9] };
  const record = { ...big, wave: { ...big.wave!, letter } };
  expect(answersIn({ assessments: [record] })).toBe('s+ a+ t- p+');
});

test('a sound that a skill check finds weak is wrong even where the child once said it', () => {
  const check = aSkillCheck({ parts: { subtest2_sounds: {} } });
  // The null is an item without an answer: v gives no evidence, neither right nor wrong.
  const responses = [true, null, false];
  const sounds = { ...check.subtests.subtest2_sounds!, responses };
  // The response for th was right, but its weak entry turns it wrong in its first place in the
  // list. ng is added although it was not asked, and sn is dropped because it is no single sound.
  const weak_phonemes = [{ phoneme: 'th' }, { phoneme: 'ng' }, { phoneme: 'sn' }];
  const weakness_profile = { ...check.computed!.weakness_profile, weak_phonemes };
  const marked = {
    ...check,
    subtests: { subtest2_sounds: sounds },
    computed: { ...check.computed!, weakness_profile },
  };
  expect(answersIn({ diagnostics: [marked] })).toBe('th- sh- ng-');
  expect(answersIn({ diagnostics: [{ ...marked, status: 'ABANDONED' }] })).toBe('');
});

// A hint is not enough for a right answer. The second rating has an accent tag and no error tag,
// so it counts as done alone; the blending skill names no sound and gives no item.
test('quiz ratings count for sounds only, an accent as right', () => {
  const quizAttempts = [
    anAttempt({ skill_id: 'PHONEME_c_k', rating: 'WITH_PROMPT' }),
    anAttempt({ skill_id: 'PHONEME_th_voiced', rating: 'NEEDS_SUPPORT', exempt_tags: ['A-th'] }),
    anAttempt({ skill_id: 'BLEND_CVC' }),
  ];
  expect(answersIn({ quizAttempts })).toBe('ck- th+');
});

test('a remark on an old skill check does not undo what the child has learned since', () => {
  const check = aSkillCheck({
    assessed_on: '2026-03-07',
    updated_at: '2026-03-22T10:00:00.000Z',
    parts: { subtest2_sounds: { wrong: [0] } },
  });
  // Both are newer than the check's own day but older than its last update. Dated by the update,
  // the wrong answer would come last and the state would be NEEDS_WORK.
  const rightOn = (answered_on: string) =>
    anAttempt({ skill_id: 'PHONEME_th_voiced', answered_on });
  const evidence = evidenceOf({
    diagnostics: [check],
    quizAttempts: [rightOn('2026-03-14'), rightOn('2026-03-21')],
  });
  expect(cellState(evidence.filter(({ sound }) => sound === 'th'))).toBe('SECURE');
});

test.each([
  ['INDEPENDENT', 'NEEDS_SUPPORT', 'NEEDS_WORK'],
  ['NEEDS_SUPPORT', 'INDEPENDENT', 'SEEN_ONCE'],
] as const)(
  '%s the week before, typed in after a newer %s, leaves the sound %s',
  (before, newest, state) => {
    // The newer score stands first in the list and the older one was saved after the newer one's
    // day, so only the day of the session can put them right.
    const quizAttempts = [
      anAttempt({ answered_on: '2026-03-14', rating: newest }),
      anAttempt({
        answered_on: '2026-03-07',
        created_at: '2026-03-15T10:00:00.000Z',
        rating: before,
      }),
    ];
    expect(cellState(evidenceOf({ quizAttempts }))).toBe(state);
  },
);

test('a check that is stamped before its day is newer than a placement of the weeks between', () => {
  const check = aSkillCheck({
    assessed_on: '2026-03-21',
    updated_at: '2026-01-03T10:00:00.000Z',
    parts: { subtest2_sounds: {} },
  });
  const placement = aPlacement({ ...letterPart({}), assessed_on: '2026-02-07' });
  const evidence = evidenceOf({
    assessments: [placement],
    diagnostics: [check],
    // Both records must tell of the same sound to be compared: s is wrong in the placement and
    // right in the check.
    skillCheckSounds: () => ['s'],
  });
  const ofS = evidence.filter(({ sound }) => sound === 's').sort(compareEvidence);
  expect(ofS.map(({ source }) => source)).toEqual(['PLACEMENT', 'SKILL_CHECK']);
  expect(cellState(ofS)).not.toBe('NEEDS_WORK');
});

// A doubled letter falls together with the single one, and a cluster of two sounds gives null,
// which leaves it out of the evidence.
test.each([
  ['oo', 'oo'],
  ['th', 'th'],
  ['ck', 'ck'],
  ['zz', 'z'],
  ['sn', null],
])('the letters “%s” stand for the sound %s', (grapheme, sound) => {
  expect(soundOfGrapheme(PHONEMES, grapheme)).toBe(sound);
});
