/*
 * Pins when a child counts as one to hear again: the latest decision on it is REASSESS and it has
 * had no result since. One earlier session carries the decision on obi and today's session carries
 * the check-in. The same pair is then run through the quick check lists, where the decision has to
 * put obi in front.
 */
import { expect, test } from 'vitest';
import { aChild, aClub, aReview, aSession, marks } from '../../../testing/club/club.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { quickCheckLists } from '../buddies/quick-check-lists.ts';
import { childrenToHearAgain } from './to-hear-again.ts';

/**
 * Both children carry the same flag and eze comes first in the roster, so only the decision can
 * put obi ahead.
 */
const [eze, obi] = ['eze', 'obi'].map(student_id =>
  aChild({ student_id, learner_code: student_id, active_flags: ['FLAG_PROMOTION_WATCH'] }),
) as [Student, Student];
const here = marks({ eze: 'P', obi: 'P' }).map(mark => ({
  ...mark,
  updated_at: '2026-01-17T09:00:00.000Z',
}));
const today = aSession({ attendance_records: here });

function decidedAt(decided_at: string): ClassSession {
  const decision = { student_id: 'obi', assessment_id: null, decided_at } as const;
  return aSession({
    class_session_id: 'reviewed',
    session_date: '2026-01-10',
    ...aReview({ ...decision, decision: 'REASSESS' }),
  });
}

// In the second case '2026-01-14' sorts after '2026-01-10T11:00:00.000Z' as text, so that result
// settles the matter.
test.each<[string, string, Partial<Student>, string[]]>([
  ['the week before', '2026-01-10T11:00:00.000Z', {}, ['obi']],
  ['before it read again', '2026-01-10T11:00:00.000Z', { last_assessed_at: '2026-01-14' }, []],
])('a child to hear again, decided %s', (_, time, since, expected) => {
  const children = [eze, { ...obi, ...since }];
  expect([...childrenToHearAgain(children, [decidedAt(time), today])]).toEqual(expected);
});

test('a child to hear again leads the lists that the adults go by during buddy reading', () => {
  const sessions = [decidedAt('2026-01-10T11:00:00.000Z'), today];
  const records = { assessments: [], diagnostics: [], observations: [], device: {}, sessions };
  const lists = quickCheckLists(today, { ...records, students: [eze, obi] }, aClub().config);
  expect(lists.A1.map(({ student }) => student.student_id)).toEqual(['obi']);
});
