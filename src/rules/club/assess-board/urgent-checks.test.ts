/*
 * Checks which children of a session have a check that can't wait, on what ground, and how that is
 * put into words. Each test builds children with `child`, adds facts that speak for a check, such
 * as notes, decisions or placements, and reads `urgentChecks` or `isSkillCheckDue`. The same club
 * is then asked again with other attendance marks or another week, and the difference between the
 * answers shows the rule.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../assessment/big/assessment-windows.ts';
import { namesById } from '../../model/child-names.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { askedChecks } from './asked-checks.ts';
import { isSkillCheckDue, urgentChecks, urgentChecksText } from './urgent-checks.ts';

/**
 * The name is also the id, so expected keys read as names. The date makes a child count as placed;
 * with null it is passed over, whatever was asked for.
 */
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
/**
 * With the class in `inF1` and no skill check on record, an L2 result calls for the check before a
 * move up.
 */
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

// Chidi has both grounds and is listed once, as asked for, since that ground wins. New has no
// placement yet and Left is inactive, so neither request counts. The children are out of order
// here because the result is sorted by name.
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
    config: aClub().config,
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

  // An absence beats both grounds: of the six, Ada (asked for) and Away (ready) drop out.
  const here = Object.fromEntries(students.map(({ student_id }) => [student_id, 'P'] as const));
  const attendance_records = marks({ ...here, Away: 'A', Ada: 'A' });
  expect([...urgentChecks({ ...next, attendance_records }, club).keys()]).toEqual([
    'Bayo',
    'Chidi',
    'Dami',
    'Hauwa',
  ]);
});

test('nobody prints skill check cards for a child who sent word that it stays away', () => {
  const { config } = aClub();
  const students = ['Ada', 'Bayo'].map(id => child(id));
  const askedChecks = new Map([['Ada', 'skill check']]);
  const club = { config, students, sessions: [], assessments: [], diagnostics: [], askedChecks };
  const next = aSession({ session_date: '2026-01-24' });
  expect(isSkillCheckDue(next, club)).toBe(true);
  // Bayo is still expected, but has no request and no results that could call for a check.
  expect(isSkillCheckDue({ ...next, attendance_records: marks({ Ada: 'A' }) }, club)).toBe(false);
});

test('in a round a placement that was asked for waits, once the child has had its big assessment', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const students = ['Ada', 'Bayo', 'Dami'].map(id =>
    child(id, id === 'Dami' ? { active_flags: ['FLAG_PROMOTION_WATCH'] } : {}),
  );
  const big = ['Ada', 'Dami'].map(student_id =>
    aBigAssessment('L1', 'MIDLINE', { assessment_id: student_id, student_id, week_number: 12 }),
  );
  const huddle_summary = { promotion_decisions: [hearAgain] } as ClassSession['huddle_summary'];
  const ended_at = `${saturdayOf(12)}T12:00:00.000Z`;
  const notes = ['Ada', 'Bayo'].map(student_id =>
    aNote({ id: student_id, student_id }, { trigger: { type: 'TYPE1_TARL' } }, { now: ended_at }),
  );
  // `urgentChecks` applies the hold only to children to be heard again. For class notes it goes by
  // the map it is handed, so that map comes from the real `askedChecks`.
  const asked = (week: number) => {
    const next = sessionOfWeek(week);
    const sessions = [sessionOfWeek(12, {}, { ended_at, huddle_summary }), next];
    const club = { config, students, sessions, assessments: big, diagnostics: [] };
    const cohort = { ...aClub(), config };
    const checks = askedChecks({ ...club, cohort, observations: notes }, next.session_date);
    return [...urgentChecks(next, { ...club, askedChecks: checks }).keys()];
  };
  // Week 13 still belongs to the round: Ada and Dami were assessed in week 12 and wait, Bayo was
  // not. In week 14 no round is open and the hold ends.
  expect(asked(13)).toEqual(['Bayo']);
  expect(asked(14)).toEqual(['Ada', 'Bayo', 'Dami']);
});

test('in a club with two days a week a child to be heard again waits until the week after its placement', () => {
  const students = ['Ada', 'Dami'].map(id =>
    child(id, { active_flags: ['FLAG_PROMOTION_WATCH'], last_assessed_at: '2026-01-13T15:00:00Z' }),
  );
  const assessments = [
    aPlacement({ student_id: 'Dami', assessed_on: '2026-01-13', week_number: 2 }),
  ];
  const decided_at = '2026-01-13T16:00:00Z';
  const huddle_summary = {
    promotion_decisions: [{ ...hearAgain, decided_at }],
  } as ClassSession['huddle_summary'];
  const sessions = [sessionOfWeek(2, {}, { session_date: '2026-01-13', huddle_summary })];
  const { config } = aClub();
  // The placement half falls away for a child placed this week, the skill check half does not, so
  // Ada is urgent in both weeks.
  const askedChecks = new Map([['Ada', 'placement and skill check']]);
  const club = { config, students, sessions, assessments, diagnostics: [], askedChecks };
  const asked = (week: number, session_date: string) => [
    ...urgentChecks(sessionOfWeek(week, {}, { session_date }), club).keys(),
  ];
  // Dami was placed on the 13th, in week 2, so the 15th is too early; the 20th is in week 3.
  expect(asked(2, '2026-01-15')).toEqual(['Ada']);
  expect(asked(3, '2026-01-20')).toEqual(['Ada', 'Dami']);
});
