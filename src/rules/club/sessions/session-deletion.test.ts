/*
 * Checks what adults are told before a session is deleted, and how two devices' lists of deletions
 * become one. The kinds found by `linkedRecordKinds` feed both the sentence and the consequences.
 */
import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import {
  deleteConsequences,
  linkedRecordKinds,
  linkedRecordsSentence,
  mergeSessionTombstones,
  tombstonedSessionIds,
} from './session-deletion.ts';

test('before a session is deleted, adults read what goes with it and what stays', () => {
  const session = aSession({ attendance_records: marks({ ada: 'P' }) });
  // The records come in two sets, and one match in either is enough. The diagnostic belongs to
  // another session, so no skill checks are listed.
  const kinds = linkedRecordKinds(
    session,
    { assessments: [{ class_session_id: 'session-1' }] },
    { live_observations: [{ session_id: 'session-1' }], diagnostics: [{ session_id: 'other' }] },
  );
  expect(linkedRecordsSentence(kinds)).toBe('It has check-ins, assessments and class notes.');
  expect(deleteConsequences(kinds)).toEqual({
    goes: 'Check-ins are deleted with it.',
    stays: 'Assessments and class notes stay on each child’s record.',
  });
});

test('an empty buddy plan is nothing to warn about', () => {
  // The plan exists, but its groups and `with_a3` add up to zero entries.
  const kinds = linkedRecordKinds(aSession({ buddy_plan: { groups: [], with_a3: [] } }), {});
  expect(linkedRecordsSentence(kinds)).toBe('');
  expect(deleteConsequences(kinds)).toEqual({ goes: null, stays: null });
});

test('two devices that deleted one session keep the earlier deletion', () => {
  const deleted = (class_session_id: string, deleted_at: string, from: string) => ({
    class_session_id,
    deleted_at,
    from,
  });
  const here = [
    deleted('b', '2026-01-17T10:00:00Z', 'here'),
    deleted('a', '2026-01-17T10:00:00Z', 'here'),
  ];
  // 10:00+01:00 is 09:00 in UTC, so this deletion of 'b' is the earlier one, though its text sorts
  // after the other. The two times for 'a' are the same moment written differently, and the entry
  // of the first list stays.
  const there = [
    deleted('b', '2026-01-17T10:00:00+01:00', 'there'),
    deleted('a', '2026-01-17T10:00:00.000Z', 'there'),
  ];
  // The result is sorted by id, so 'a' from here precedes 'b' from there.
  expect(mergeSessionTombstones(here, there).map(({ from }) => from)).toEqual(['here', 'there']);
  const bundles = [{ class_sessions: [] }, { class_sessions: [{ class_session_id: 'b' }] }];
  expect([...tombstonedSessionIds(here, bundles)]).toEqual(['b']);
});
