/*
 * Checks which level a class had in a session when its level was changed before or after it. In
 * each case the class is INT now, and its earlier levels are listed with the time until which they
 * held.
 */
import { expect, test } from 'vitest';
import { aClass } from '../../testing/club/club.ts';
import { teamInSession } from './team.ts';

/**
 * Ends at noon, so the changes at 08:00 and at 15:00 on that day fall on either side of it.
 */
const SATURDAY = { session_date: '2026-03-07', ended_at: '2026-03-07T12:00:00.000Z' };
const from = (level: 'B1' | 'B2', until: string) => ({ level, until });

// In "before and after", B1 held until 1 March and B2 until 10 March, so the session of 7 March
// has B2.
test.each([
  ['in the morning before', 'INT', [from('B1', '2026-03-07T08:00:00.000Z')], SATURDAY],
  ['in the afternoon after', 'B1', [from('B1', '2026-03-07T15:00:00.000Z')], SATURDAY],
  [
    'before and after',
    'B2',
    [from('B1', '2026-03-01T08:00:00.000Z'), from('B2', '2026-03-10T08:00:00.000Z')],
    SATURDAY,
  ],
  [
    'on the Sunday, before "End session" was pressed',
    'B1',
    [from('B1', '2026-03-08T08:00:00.000Z')],
    { ...SATURDAY, ended_at: '2026-03-09T08:00:00.000Z' },
  ],
  [
    'weeks before, and "End session" pressed under a clock that starts years ago',
    'INT',
    [from('B1', '2026-02-01T08:00:00.000Z')],
    { ...SATURDAY, ended_at: '2015-01-01T00:30:00.000Z' },
  ],
  [
    'on a phone without that check-in, and again on the laptop, while nobody pressed "End session"',
    'B1',
    [
      from('B1', '2026-03-09T08:00:00.000Z'),
      { ...from('B2', '2026-03-09T09:00:00.000Z'), last_day: '2026-03-07' },
    ],
    { session_date: '2026-03-07' },
  ],
  [
    'under a clock a year ahead, before a session to come',
    'INT',
    [from('B1', '2027-03-01T08:00:00.000Z')],
    { session_date: '2026-03-14' },
  ],
])('a level changed %s: the session has %s', (_, level, earlier_levels, session) => {
  const team = aClass({ level: 'INT', earlier_levels });
  expect(teamInSession(team, session).level).toBe(level);
  // Without a session the present level counts, whatever the earlier levels say.
  expect(teamInSession(team, null).level).toBe('INT');
});
