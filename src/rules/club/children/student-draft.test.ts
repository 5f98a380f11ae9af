/*
 * Checks the way of a child's form from typed text to record: the messages, a new profile, an
 * edit, and the next learner code. `GOOD` has no problems as it stands, so a message in a case
 * comes from the one field changed there.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import type { Student } from '../../model/student.ts';
import { nextLearnerCode } from './learner-codes.ts';
import {
  applyStudentDraft,
  draftFromStudent,
  emptyStudentDraft,
  newStudentProfile,
  type StudentDraft,
  validateStudentDraft,
} from './student-draft.ts';

/**
 * `isNew` brings in the consent fields, `today` is the latest date a consent may have, and ZLM-001
 * is the code already taken.
 */
const CONTEXT = { otherCodes: ['ZLM-001'], isNew: true, today: '2026-03-07' };

/**
 * Blanks around the name, code and form number, and small letters in the code, are allowed in a
 * draft: validation accepts them and saving tidies them.
 */
const GOOD: StudentDraft = {
  display_name: ' Ada ',
  age_years: 7,
  igbo_dialect_note: '',
  learner_code: ' zlm-7 ',
  consent_checked: true,
  consent_ref: ' F-12 ',
  consent_date: '2026-03-07',
};

const problemsWith = (fields: Partial<StudentDraft>, context = {}) =>
  validateStudentDraft({ ...GOOD, ...fields }, { ...CONTEXT, ...context });

test('a child is saved with cleaned names and the consent form in one text', () => {
  expect(problemsWith({})).toEqual({});
  const child = newStudentProfile(GOOD, {
    student_id: 'child-9',
    cohort_id: 'club-1',
    now: '2026-03-07T12:00:00.000Z',
    device_id: 'device-1',
  });
  // Form number and date end up in one text, and the cohort 2026-Q1 follows from `now`, a day in
  // March.
  expect(child).toMatchObject({
    display_name: 'Ada',
    learner_code: 'ZLM-7',
    guardian_consent_verified: true,
    guardian_consent_ref: 'F-12 · 2026-03-07',
    entry_cohort: '2026-Q1',
    active: true,
    current_group: null,
  });
  // An empty choice must leave the key out instead of storing an empty text.
  expect(child).not.toHaveProperty('igbo_dialect_note');
});

// The last column holds all messages expected, so an empty object means that the draft passes. The
// name is tried on both sides of its limit: 60 letters pass and 61 don't.
test.each<[string, Partial<StudentDraft>, Partial<Record<keyof StudentDraft, string>>]>([
  ['a name of 60 letters', { display_name: 'a'.repeat(60) }, {}],
  [
    'a name of 61 letters',
    { display_name: 'a'.repeat(61) },
    { display_name: 'Keep the name under 60 characters.' },
  ],
  ['a name of blanks', { display_name: '  ' }, { display_name: "Enter the child's name." }],
  ['a three-year-old', { age_years: 3 }, {}],
  ['half a year', { age_years: 7.5 }, { age_years: 'Age must be a whole number from 3 to 14.' }],
  [
    'a fifteen-year-old',
    { age_years: 15 },
    { age_years: 'Age must be a whole number from 3 to 14.' },
  ],
  [
    'a code with two dashes in a row',
    { learner_code: 'ZLM--7' },
    { learner_code: 'Use letters, numbers and dashes only, like ZLM-001.' },
  ],
  [
    'a code of 21 letters',
    { learner_code: 'Z'.repeat(21) },
    { learner_code: 'Use letters, numbers and dashes only, like ZLM-001.' },
  ],
  [
    "another child's code in small letters",
    { learner_code: 'zlm-001' },
    { learner_code: 'Another child already has this code.' },
  ],
  [
    'a consent from tomorrow',
    { consent_date: '2026-03-08' },
    { consent_date: 'The consent date cannot be in the future.' },
  ],
  [
    'a day that does not exist',
    { consent_date: '2026-02-30' },
    { consent_date: 'Pick the date on the consent form.' },
  ],
])('%s is answered with the right message', (_, fields, problems) => {
  expect(problemsWith(fields)).toEqual(problems);
});

test('consent is asked for once, when the child is added', () => {
  const empty = emptyStudentDraft('');
  // Name, age, code and the three consent fields give one message each, six in all. The dialect is
  // optional and gives none.
  expect(Object.keys(validateStudentDraft(empty, CONTEXT))).toHaveLength(6);
  expect(Object.keys(validateStudentDraft(empty, { ...CONTEXT, isNew: false }))).toEqual([
    'display_name',
    'age_years',
    'learner_code',
  ]);
});

test('an edit changes the four fields of the form and can clear the dialect', () => {
  const child: Student = aChild({ igbo_dialect_note: 'ONITSHA', current_group: 'UGO_A1' });
  // `toBe` asks for the same object, not an equal one, because an unchanged child must be
  // recognisable as such.
  expect(applyStudentDraft(child, draftFromStudent(child))).toBe(child);
  const edited = applyStudentDraft(child, { ...draftFromStudent(child), igbo_dialect_note: '' });
  expect(edited).not.toHaveProperty('igbo_dialect_note');
  // The group isn't on the form, so an edit has to carry it over.
  expect(edited.current_group).toBe('UGO_A1');
});

// The next code is one above the highest ZLM number: 9 and 10 lead to ZLM-011, and 999 grows to
// four digits. ABC-050 and ZLM-X1 don't count, so the numbers start at 1.
test.each([
  [[], 'ZLM-001'],
  [['zlm-009 ', 'ZLM-010'], 'ZLM-011'],
  [['ZLM-999'], 'ZLM-1000'],
  [['ABC-050', 'ZLM-X1'], 'ZLM-001'],
])('after the codes %j comes %s', (codes, next) => {
  expect(nextLearnerCode(codes)).toBe(next);
});
