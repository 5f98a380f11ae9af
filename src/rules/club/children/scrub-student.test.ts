import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import { wasClassAway } from '../../model/classes-away.ts';
import { scrubStudentFromClassSession } from './scrub-student.ts';

const decisionOn = (student_id: string): PromotionDecision => ({
  student_id,
  decision: 'APPROVED',
  kind: 'WATCH',
  assessment_id: null,
  decided_at: '2026-01-17T12:00:00.000Z',
});

const summary = {
  promoted_student_ids: [],
  new_rote_memorizer_ids: [],
  top_accent_tags: [],
  top_error_tags: [],
  parity_check_passed: true,
};

const group = (buddy_id: string, ...reader_ids: string[]) => ({
  buddy_id,
  reader_ids,
  book: 'B1' as const,
});

test('a deleted child leaves no trace in a session', () => {
  const session = aSession({
    attendance_records: marks({ gone: 'P', obi: 'P' }),
    scheduled_assessment_queue: ['obi', 'gone'],
    huddle_summary: {
      ...summary,
      promotion_decisions: [decisionOn('gone'), decisionOn('obi')],
      promoted_student_ids: ['gone', 'obi'],
      new_rote_memorizer_ids: ['gone'],
    },
    buddy_plan: { groups: [group('gone', 'obi', 'ike'), group('gone')], with_a3: ['gone'] },
    baseline_waves: [{ wave: 1, seat: 'T1', student_ids: ['gone', 'obi'] }],
  });
  const scrubbed = scrubStudentFromClassSession(session, 'gone');
  expect(JSON.stringify(scrubbed)).not.toContain('gone');
  expect(scrubbed).toMatchObject({
    scheduled_assessment_queue: ['obi'],
    buddy_plan: { groups: [group('obi', 'ike')], with_a3: [] },
  });
});

test.each<[string, Partial<ClassSession>]>([
  ['the first week’s lists', { baseline_waves: [{ wave: 1, seat: 'T1', student_ids: ['gone'] }] }],
  [
    'the note that its whole class was away',
    {
      attendance_records: marks({ obi: 'A' }).map(mark => ({
        ...mark,
        classes_away: { class_keys: ['class-1'], student_ids: ['gone', 'obi'] },
      })),
    },
  ],
  ['the children who stay with A3', { buddy_plan: { groups: [], with_a3: ['gone'] } }],
  ['the decisions', { huddle_summary: { ...summary, promotion_decisions: [decisionOn('gone')] } }],
])('a session that names the child only in %s is changed', (_, fields) => {
  expect(JSON.stringify(scrubStudentFromClassSession(aSession(fields), 'gone'))).not.toContain(
    'gone',
  );
});

test.each<[string, string[], string]>([
  ['its own class', ['gone', 'obi'], 'obi'],
  ['a class that has another day', ['ife'], 'ada'],
])('a deleted child leaves the note that %s was away to another mark', (_, student_ids, heir) => {
  const [gone, ...others] = marks({
    gone: student_ids.includes('gone') ? 'A' : 'P',
    obi: 'A',
    ada: 'P',
  });
  const noted = { ...gone!, classes_away: { class_keys: ['class-2'], student_ids } };
  const scrubbed = scrubStudentFromClassSession(
    aSession({ attendance_records: [noted, ...others] }),
    'gone',
  )!;
  expect(wasClassAway([scrubbed], 'class-2')).toBe(true);
  const holders = scrubbed.attendance_records.filter(({ classes_away }) => classes_away);
  expect(holders.map(({ student_id }) => student_id)).toEqual([heir]);
});

test('a session that never named the child is left alone', () => {
  const session = aSession({
    attendance_records: marks({ obi: 'P' }),
    huddle_summary: summary,
    buddy_plan: { groups: [group('obi')], with_a3: [] },
    baseline_waves: [],
  });
  expect(scrubStudentFromClassSession(session, 'gone')).toBeNull();
});
