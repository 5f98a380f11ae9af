import { expect, onTestFinished, test, vi } from 'vitest';
import { aChild, aClub, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import { aState } from '../../../testing/sync/states.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { childrenDecidedOn, withRefusals } from './decided-moves.ts';

const CLUB_START = aClub().start_date;

const review = (week: number, day: string, fields: Partial<PromotionDecision>) => {
  const { huddle_summary } = anApprovedMove('child-1', 'UGO_A2', `${day}T12:00:00.000Z`);
  const [move] = huddle_summary!.promotion_decisions!;
  return aSession({
    class_session_id: `week-${week}`,
    week_number: week,
    huddle_summary: { ...huddle_summary!, promotion_decisions: [{ ...move!, ...fields }] },
  });
};

test.each([
  [{ from_group: 'UGO_A2', to_group: 'ODUM_B' }, 'ODUM_B', '2026-01-26'],
  [{ decision: 'REJECTED' }, 'UGO_A2', '2026-01-19'],
] as const)(
  'of two weeks that a phone brings at once both decisions count',
  (second, group, from) => {
    const child = aChild({
      current_group: 'UGO_A1',
      group_assigned_at: '2026-01-10T10:00:00.000Z',
    });
    const class_sessions = [
      review(3, '2026-01-24', second),
      review(2, '2026-01-17', { from_group: 'UGO_A1' }),
    ];
    expect(childrenDecidedOn(aState({ students: [child], class_sessions }), [])).toMatchObject([
      { current_group: group, group_assigned_at: `${from}T00:00:00.000Z` },
    ]);
  },
);

test.each([
  ['2026-01-19T00:00:00.000Z', 'UGO_A1'],
  // Moved by hand since: that holds.
  ['2026-01-17T13:00:00.000Z', 'UGO_A2'],
])(
  'an approval taken back on the phone is taken back here (in the group since %s)',
  (since, group) => {
    const child = aChild({ current_group: 'UGO_A2', group_assigned_at: since });
    const known = review(2, '2026-01-17', { from_group: 'UGO_A1', to_group: 'UGO_A2' });
    const takenBack = review(2, '2026-01-17', {
      decision: 'REJECTED',
      decided_at: '2026-01-17T14:00:00.000Z',
    });
    const lists = { students: [child], class_sessions: [known] };
    const { students } = withRefusals(lists, [takenBack], CLUB_START);
    expect(students).toMatchObject([{ current_group: group }]);
  },
);

test('an approval taken back after midnight in Lagos is late there, as on the device that decides', () => {
  vi.stubEnv('TZ', 'Africa/Lagos');
  onTestFinished(() => void vi.unstubAllEnvs());
  const since = '2026-01-19T00:00:00.000Z';
  const child = aChild({ current_group: 'UGO_A2', group_assigned_at: since });
  const known = review(2, '2026-01-17', { from_group: 'UGO_A1', to_group: 'UGO_A2' });
  const mondayClub = aSession({ class_session_id: 'monday', session_date: '2026-01-19' });
  const groupAfter = (decided_at: string) => {
    const takenBack = review(2, '2026-01-17', { decision: 'REJECTED', decided_at });
    const lists = { students: [child], class_sessions: [known, mondayClub] };
    return withRefusals(lists, [takenBack], CLUB_START).students[0]!.current_group;
  };
  expect(groupAfter('2026-01-18T22:30:00.000Z')).toBe('UGO_A1');
  expect(groupAfter('2026-01-18T23:30:00.000Z')).toBe('UGO_A2');
});
