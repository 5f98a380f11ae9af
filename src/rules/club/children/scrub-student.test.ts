/*
 * Checks that a deleted child's id disappears from the lists of a session, and that a session
 * without the child gives null. The id `gone` is searched for in the JSON text of the result, so a
 * leftover shows up wherever it stands.
 */
import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import { scrubStudentFromClassSession } from './scrub-student.ts';

const decisionOn = (student_id: string): PromotionDecision => ({
  student_id,
  decision: 'APPROVED',
  kind: 'WATCH',
  assessment_id: null,
  decided_at: '2026-01-17T12:00:00.000Z',
});

/**
 * Names nobody, so each test adds just the lists it is about.
 */
const summary = {
  promoted_student_ids: [],
  new_rote_memorizer_ids: [],
  top_accent_tags: [],
  top_error_tags: [],
  parity_check_passed: true,
};

/**
 * The order of the readers matters, because the first of them takes over when the buddy is
 * deleted.
 */
const group = (buddy_id: string, ...reader_ids: string[]) => ({
  buddy_id,
  reader_ids,
  book: 'B1' as const,
});

test('a deleted child leaves no trace in a session', () => {
  // The child is the buddy of two groups. The first has readers and passes to `obi`, with `ike`
  // left as reader; the second has none and is dropped.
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
    'an older version’s note that its whole class was away',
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

test('a session that never named the child is left alone', () => {
  // Summary, buddy plan and waves are present but name other children or nobody, so null shows
  // that a part which was looked through without a find isn't taken for a changed one.
  const session = aSession({
    attendance_records: marks({ obi: 'P' }),
    huddle_summary: summary,
    buddy_plan: { groups: [group('obi')], with_a3: [] },
    baseline_waves: [],
  });
  expect(scrubStudentFromClassSession(session, 'gone')).toBeNull();
});
