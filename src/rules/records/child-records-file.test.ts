/*
 * Checks what goes into a child's records file, what is kept out of it, and how its file name is
 * made. The tests give buildChildRecords lists that mix the child with another one, then look at
 * single fields and search the whole result as JSON text, so that a name left in an unexpected
 * field shows too.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aPlanOf, aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aVrnhForm } from '../../testing/assessment/vrnh-forms.ts';
import { aChild, anApprovedMove, aSession, marks } from '../../testing/club/club.ts';
import { aBankBook, aLoan } from '../../testing/stories/book-bank.ts';
import { overridePlacementGroup } from '../assessment/placement/assessment-record.ts';
import { buildChildRecords, childRecordsFileName } from './child-records-file.ts';

test('the file has the child’s records, oldest first, and nothing of another child', () => {
  const both = <Held>(make: (fields: { student_id: string }) => Held) =>
    ['other', 'child-1'].map(student_id => make({ student_id }));
  // Each mark has both ticks, also when the child is absent, to show that an absence drops them.
  // `moved` is the child whose move was approved that day.
  const session = (session_date: string, status: 'P' | 'A', moved: string) =>
    aSession({
      session_date,
      attendance_records: marks({ other: 'P', 'child-1': status }).map(mark => ({
        ...mark,
        read_to_three: true,
        home_practised: true,
      })),
      ...anApprovedMove(moved, 'UGO_A2', `${session_date}T12:00:00.000Z`),
    });
  const file = buildChildRecords(
    aChild(),
    {
      assessments: [
        aPlacement({ assessed_on: '2026-02-07', status: 'IN_PROGRESS' }),
        ...both(aPlacement),
      ],
      class_sessions: [session('2026-01-24', 'A', 'other'), session('2026-01-17', 'P', 'child-1')],
      vrnh_forms: both(aVrnhForm),
      quiz_attempts: both(anAttempt),
      diagnostics: both(aSkillCheck),
      live_observations: both(aNote),
      book_loans: both(aLoan),
      bank_books: [aBankBook()],
    },
    '2026-03-07T10:00:00.000Z',
  );

  expect(JSON.stringify(file)).not.toContain('"other"');
  // Compares counts and key order at once: one record of each pair is left, and lists that were
  // not given stand there with 0.
  const sizes = Object.entries(file).map(([key, value]) =>
    Array.isArray(value) ? `${key} ${value.length}` : key,
  );
  expect(sizes.join(', ')).toBe(
    'format, exported_at, student, assessments 2, attendance 2, promotion_decisions 1, vrnh_forms 1, quiz_attempts 1, diagnostics 1, next_step_plans 0, live_observations 1, home_links 0, home_sync_reports 0, book_loans 1',
  );
  // The unfinished record was given first but has the later date, so it moves to the end.
  expect(file.assessments.map(record => record.status)).toEqual(['COMPLETED', 'IN_PROGRESS']);
  // toStrictEqual also fails on keys that hold undefined, so the absent day must lack the ticks
  // altogether. The week is 2 on both dates because it is copied from the session, not worked out
  // from the date.
  expect(file.attendance).toStrictEqual([
    {
      week_number: 2,
      session_date: '2026-01-17',
      day_kind: 'SAT',
      status: 'P',
      read_to_three: true,
      home_practised: true,
    },
    { week_number: 2, session_date: '2026-01-24', day_kind: 'SAT', status: 'A' },
  ]);
  expect(file.book_loans).toMatchObject([{ title: 'The Goat' }]);
  expect(file.promotion_decisions).toMatchObject([
    { to_group: 'UGO_A2', session_date: '2026-01-17' },
  ]);
});

// The first name alone gives away Obi Eze. Ada shares hers with Ada O., so there the whole name
// has to be found.
test.each([
  ['Obi Eze', 'Obi'],
  ['Ada O.', 'Ada O.'],
])('no reason, note or form that an adult wrote names another child: %s', (display_name, named) => {
  const [own, other] = ['Ada reads well.', `Stays with ${named}, who is slow.`];
  const file = buildChildRecords(
    aChild({ display_name: 'Ada' }),
    {
      students: [aChild({ student_id: 'obi', display_name })],
      assessments: [own, other].map(reason => overridePlacementGroup(aPlacement(), 'INT', reason)!),
      next_step_plans: [own, other].map(override_note => ({
        ...aPlanOf(aSkillCheck()),
        override_note,
      })),
      live_observations: [own, other].map(note => aNote({ note })),
      vrnh_forms: [aVrnhForm({ observations: { 1: own, 2: other }, answers: { 24: other } })],
    },
    '',
  );
  expect(file.assessments[0]!.computed_result!.teacher_override_reason).toBe(own);
  // The plan itself stays and loses only its note, which then reads as undefined.
  expect(file.next_step_plans.map(plan => plan.override_note)).toEqual([own, undefined]);
  expect(file.live_observations.map(({ note }) => note)).toEqual([own, undefined]);
  expect(file.vrnh_forms[0]!.observations).toEqual({ 1: own });
  // Also covers answer 24 of the form, which has no check of its own above.
  expect(JSON.stringify(file)).not.toContain(named);
});

// In the third code `../_` and `_ ` each become one underscore, and both are cut off at the ends.
test.each([
  ['ZLM-001', 'ZLM-001'],
  ['ZLM 001/b', 'ZLM_001_b'],
  ['../_a_ ', 'a'],
  ['ọ/', 'child'],
])('the code %s stands in the file name as %s', (code, part) => {
  expect(childRecordsFileName(code, '2026-03-07')).toBe(`child-records-${part}-2026-03-07.json`);
});
