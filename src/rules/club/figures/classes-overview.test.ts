/*
 * Runs the class figures on small rosters and sessions built by the club factories, from the marks
 * of one session to absences in a row, membership and notes per child. Each test hands plain
 * records to the functions and compares what comes back. The one thing that outlives a call is the
 * time zone, which one test stubs and resets.
 */
import { expect, test, vi } from 'vitest';
import { aChild, aClass, aSession, marks } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import {
  classMembers,
  missedInARow,
  notesByChild,
  sessionMarks,
  timesMark,
  unplacedActiveChildren,
} from './classes-overview.ts';

const child = (student_id: string, fields = {}) =>
  aChild({
    student_id,
    learner_code: student_id,
    created_at: '2026-01-05T08:00:00.000Z',
    ...fields,
  });

test('each child of a class has its mark of the day', () => {
  const before = aSession({
    class_session_id: 's0',
    week_number: 1,
    session_date: '2026-01-10',
    attendance_records: marks({ here: 'P', back: 'A' }, '2026-01-10'),
  });
  // The factory's own session date applies here and has to lie before 18 January, or 'later' would
  // come out as NONE.
  const session = aSession({ attendance_records: marks({ here: 'P', back: 'P', away: 'A' }) });
  const roster = [
    child('here'),
    child('back'),
    child('away'),
    child('later', { created_at: '2026-01-18T08:00:00.000Z' }),
    child('nobody asked'),
  ];
  const result = sessionMarks(session, roster, [before, session]);
  expect(result.marks.map(({ mark }) => mark)).toEqual([
    'HERE',
    'RETURNEE',
    'AWAY',
    'NOT_YET',
    'NONE',
  ]);
  // Of five children four count: 'later' had not joined yet, while 'nobody asked' counts although
  // it has no mark. The two who are here are one HERE and one RETURNEE.
  expect(result).toMatchObject({
    here: 2,
    of: 4,
    checked_in: true,
    away: ['away'],
    returnees: ['back'],
  });
});

test('a child added after midnight belongs to the new day, also while it is yesterday in UTC', () => {
  vi.stubEnv('TZ', 'Africa/Lagos');
  // 23:30 in UTC is 00:30 on the 18th in Lagos, which is one hour ahead all year.
  const added = child('ada', { created_at: '2026-01-17T23:30:00.000Z' });
  const markOn = (session_date: string) =>
    sessionMarks(aSession({ session_date }), [added], []).marks[0]?.mark;
  expect([markOn('2026-01-17'), markOn('2026-01-18')]).toEqual(['NOT_YET', 'NONE']);
  vi.unstubAllEnvs();
});

test('missed sessions are counted back to the last visit', () => {
  // Index 0 is 5 February and index 4 is 1 February; the null makes a session without any marks on
  // the 4th.
  const newestFirst = (['A', null, 'A', 'P', 'A'] as const).map((status, i) => {
    const session_date = `2026-02-0${5 - i}`;
    const attendance_records = status ? marks({ ada: status }, session_date) : [];
    return aSession({ session_date, attendance_records });
  });
  // The absences of the 5th and 3rd count, the 4th is passed over, and the visit on the 2nd ends
  // the run before the absence of the 1st.
  expect(missedInARow('ada', newestFirst)).toBe(2);
});

test('a club that meets twice a week counts both days', () => {
  // The date doubles as the session's id, so that two sessions of one week stay distinct.
  const day = (week: number, session_date: string, status: 'P' | 'A') =>
    sessionOfWeek(week, { ada: status }, { class_session_id: session_date, session_date });
  const newestFirst = [
    day(5, '2026-02-07', 'A'),
    day(5, '2026-02-04', 'A'),
    day(4, '2026-01-31', 'A'),
    day(4, '2026-01-28', 'P'),
    day(3, '2026-01-24', 'A'),
  ];
  // Three days were missed within two weeks; a count by week would give 2.
  expect(missedInARow('ada', newestFirst)).toBe(3);
});

test('a deleted class has no members; its children are in no class', () => {
  const team = aClass({ deleted_at: '2026-01-17T10:00:00.000Z' });
  // Listed against the expected order: codes sort by their number, where plain text would put
  // ZLM-10 first.
  const members = [child('ZLM-10', { team_id: 'class-1' }), child('ZLM-2', { team_id: 'class-1' })];
  expect(classMembers(members, team)).toEqual([]);
  expect(classMembers(members, aClass()).map(({ student_id }) => student_id)).toEqual([
    'ZLM-2',
    'ZLM-10',
  ]);
  expect(unplacedActiveChildren(members, [team])).toHaveLength(2);
});

test('the class notes of a child come newest first, with its most frequent tags', () => {
  const note = (id: string, tags: string[], fields = {}) =>
    ({
      id,
      student_id: 'ada',
      session_id: 'session-1',
      week_number: 2,
      recorded_at: '2026-01-17T10:00:00.000Z',
      tags,
      ...fields,
    }) as unknown as LiveObservation;
  const notes = [
    note('1', ['v_to_f_b']),
    note('2', ['v_to_f_b', 'blending_slow']),
    note('3', ['blending_slow'], { session_id: 'other', week_number: 5 }),
  ];
  const roster = [child('obi'), child('ada')];
  // Note 3 belongs to another session. Notes 1 and 2 share their time, so the higher id comes
  // first, and obi has no notes and gets no entry.
  const found = notesByChild(notes, roster, { sessions: new Set(['session-1']) });
  expect(found).toMatchObject([
    {
      student_id: 'ada',
      notes: [{ id: '2' }, { id: '1' }],
      tags: [
        { label: 'v → f / b', count: 2 },
        { label: 'Blending slow', count: 1 },
      ],
    },
  ]);
  expect(notesByChild(notes, roster, { range: { from: 3, to: null } })[0]?.notes).toHaveLength(1);
  expect([timesMark(1), timesMark(2)]).toEqual(['', '×2']);
});
