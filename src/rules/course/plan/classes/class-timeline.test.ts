/*
 * Checks the small rules behind a running session's screens: the clock text, the counts on a
 * station label, which notices show or ring, and the route of a template. The events and statuses
 * are built by hand with just the fields these rules read.
 */
import { describe, expect, test } from 'vitest';
import { aSession, marks } from '../../../../testing/club/club.ts';
import type { RunSegment, RunStatus, RunTimedEvent } from '../../run/session-clock.ts';
import {
  formatClock,
  recentTimerEvents,
  screenRouteForTemplate,
  stationCounts,
  timerAlerts,
} from './class-timeline.ts';

// Fractions are cut off, not rounded, so 59.9 stays at 0:59, and a time below zero stops at 0:00.
test.each([
  [65, '1:05'],
  [3600, '60:00'],
  [59.9, '0:59'],
  [-3, '0:00'],
])('%s seconds read as %s', (seconds, text) => {
  expect(formatClock(seconds)).toBe(text);
});

test('without a queue, as many children wait as are here, up to the room there is', () => {
  const attendance_records = marks({ a: 'P', b: 'P', c: 'P', d: 'A' });
  const session = aSession({ attendance_records, scheduled_assessment_queue: [] });
  expect(stationCounts(session, 'T1', 10)).toEqual({ present: 3, queue: 3 });
  expect(stationCounts(session, 'T1', 2)).toEqual({ present: 3, queue: 2 });
  // A queue with names in it wins over the attendance: its length is taken as it is, without the
  // limit.
  const queued = { ...session, scheduled_assessment_queue: ['a'] };
  expect(stationCounts(queued, 'T1', 2, () => 'Sunrise')).toEqual({
    present: 3,
    queue: 1,
    team: 'Sunrise',
  });
});

describe('notices of a running session', () => {
  const event = (kind: string, at_sec: number, skipped = false) =>
    ({ kind, at_sec, skipped, segment_index: 1 }) as RunTimedEvent;
  const status = (elapsed_sec: number, ...passed_events: readonly RunTimedEvent[]): RunStatus => ({
    status: 'RUNNING',
    elapsed_sec,
    total_sec: 7200,
    segments: [],
    current: { index: 1 } as RunSegment,
    remaining_sec: 60,
    next: { index: 2 } as RunSegment,
    passed_events,
    next_event: null,
  });

  // At 120 the bell's age is no longer below its 120 seconds. The prompt has no age limit and
  // shows even though it is marked as skipped.
  test('a bell shows for two minutes, a prompt until it is dealt with', () => {
    const events = [event('CLUB_BELL', 0), event('HUDDLE_PROMPT', 0, true)];
    const kindsAt = (second: number) =>
      timerAlerts(status(second, ...events)).map(({ kind }) => kind);
    expect(kindsAt(119)).toEqual(['CLUB_BELL', 'HUDDLE_PROMPT']);
    expect(kindsAt(120)).toEqual(['HUDDLE_PROMPT']);
  });

  test('the warning before a change names the next part, while its own part runs', () => {
    const warning = event('PRE_SWITCH', 10);
    expect(timerAlerts(status(20, warning))).toEqual([{ kind: 'PRE_SWITCH', next: { index: 2 } }]);
    // The warning belongs to segment 1, so it goes as soon as segment 2 is the current one.
    const later = { ...status(20, warning), current: { index: 2 } as RunSegment };
    expect(timerAlerts(later)).toEqual([]);
  });

  test('only what came up within the last minute still rings', () => {
    // At second 100 the ages are 61, 60 and 10: exactly a minute still counts.
    const now = status(100, event('CLUB_BELL', 39), event('CLUB_BELL', 40), event('CLUB_BELL', 90));
    expect(recentTimerEvents(0, now).map(({ at_sec }) => at_sec)).toEqual([40, 90]);
    // The moment itself is left out, so a bell that rang at 40 doesn't ring again.
    expect(recentTimerEvents(40, now).map(({ at_sec }) => at_sec)).toEqual([90]);
    expect(recentTimerEvents(null, now)).toEqual([]);
  });
});

test.each([
  ['CLUB_90', '/screen/club'],
  ['BIGSCREEN_60', '/screen/lesson'],
  ['FRIDAY', '/screen/timer'],
])('a session by %s runs on %s', (template, route) => {
  expect(screenRouteForTemplate(template)).toBe(route);
});
