import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { namesById } from '../../model/child-names.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { urgentChecks, urgentChecksText } from './urgent-checks.ts';

const child = (name: string, fields: Partial<Student> = {}) =>
  aChild({
    student_id: name,
    display_name: name,
    learner_code: name,
    last_assessed_at: '2026-01-17T10:05:00.000Z',
    ...fields,
  });
/** A first class, whose children move up with this result. */
const inF1 = { current_group: 'UGO_A1' } as const;
const wordsRead = ['Bayo', 'Chidi', 'Hauwa', 'Away'].map(student_id =>
  aPlacement({ assessment_id: student_id, student_id, result: { assigned_level: 'L2' } }),
);
const hearAgain: PromotionDecision = {
  student_id: 'Dami',
  decision: 'REASSESS',
  kind: 'WATCH',
  assessment_id: null,
  decided_at: '2026-01-17T12:00:00.000Z',
};

test('a check can’t wait where an adult asked for it or a move up needs it, of those who may come', () => {
  const students = [
    child('Hauwa', inF1),
    child('Ebele'),
    child('Dami', { active_flags: ['FLAG_PROMOTION_WATCH'] }),
    child('Chidi', inF1),
    child('Bayo', inF1),
    child('Ada'),
    child('Away', inF1),
    child('New', { last_assessed_at: null }),
    child('Left', { active: false }),
  ];
  const huddle_summary = { promotion_decisions: [hearAgain] } as ClassSession['huddle_summary'];
  const sessions = [aSession({ class_session_id: 'last', huddle_summary })];
  const asked = ['Ada', 'Chidi', 'New', 'Left'].map(id => [id, 'skill check'] as const);
  const club = {
    students,
    sessions,
    assessments: wordsRead,
    diagnostics: [],
    askedChecks: new Map(asked),
  };
  const names = namesById(students);
  const next = aSession({ session_date: '2026-01-24' });
  const whoComes = urgentChecks(next, club);
  expect(urgentChecksText(whoComes, names)).toBe(
    'Checks asked for: Ada, Chidi and Dami. 30-second check before a move up: Away, Bayo and Hauwa.',
  );
  expect(urgentChecksText(whoComes)).toBe(
    'Checks asked for: 3 children. 30-second check before a move up: 3 children.',
  );

  const here = Object.fromEntries(students.map(({ student_id }) => [student_id, 'P'] as const));
  const attendance_records = marks({ ...here, Away: 'A', Ada: 'A' });
  expect([...urgentChecks({ ...next, attendance_records }, club).keys()]).toEqual([
    'Bayo',
    'Chidi',
    'Dami',
    'Hauwa',
  ]);
});
