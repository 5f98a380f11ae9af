/*
 * Checks when a refusal heard from another device undoes a move up that was approved here.
 * `groupAfterRefusal` builds both versions of the decision from one session and returns the group
 * in which `withRefusals` leaves the child.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { aChild, aClub, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { withRefusals } from './refused-moves.ts';

const approved = aSession(
  anApprovedMove('child-1', 'UGO_A2', '2026-01-17T12:00:00.000Z', 'UGO_A1'),
);

/** Where a child is who came to its new group at one time, once another device is heard to have refused at another. */
function groupAfterRefusal(since: string, decided_at: string, later: readonly ClassSession[] = []) {
  const { huddle_summary } = approved;
  const [move] = huddle_summary!.promotion_decisions!;
  const promotion_decisions = [{ ...move!, decision: 'REJECTED' as const, decided_at }];
  const refused = { ...approved, huddle_summary: { ...huddle_summary!, promotion_decisions } };
  const child = aChild({ current_group: 'UGO_A2', group_assigned_at: since });
  const lists = { students: [child], class_sessions: [approved, ...later] };
  // No children of the other device are passed, so the refusal and the sessions here must settle
  // whether the move is taken back.
  return withRefusals(lists, [refused], aClub().start_date).students[0]!.current_group;
}

// The approval is of 12:00 and the refusal of 14:00, so the refusal is the later word in both
// rows.
test.each([
  ['2026-01-19T00:00:00.000Z', 'UGO_A1'],
  // Moved by hand since: that holds.
  ['2026-01-17T13:00:00.000Z', 'UGO_A2'],
])(
  'an approval taken back on the phone is taken back here (in the group since %s)',
  (since, group) => {
    expect(groupAfterRefusal(since, '2026-01-17T14:00:00.000Z')).toBe(group);
  },
);

test('an approval taken back after midnight in Lagos is late there, as on the device that decides', () => {
  vi.stubEnv('TZ', 'Africa/Lagos');
  onTestFinished(() => void vi.unstubAllEnvs());
  const since = '2026-01-19T00:00:00.000Z';
  const mondayClub = aSession({ class_session_id: 'monday', session_date: '2026-01-19' });
  // Lagos is one hour ahead of UTC: 22:30 is still 23:30 on Sunday there, while 23:30 is 00:30 on
  // Monday, the day of the club. Read in UTC, both would fall on the 18th.
  expect(groupAfterRefusal(since, '2026-01-18T22:30:00.000Z', [mondayClub])).toBe('UGO_A1');
  expect(groupAfterRefusal(since, '2026-01-18T23:30:00.000Z', [mondayClub])).toBe('UGO_A2');
});
