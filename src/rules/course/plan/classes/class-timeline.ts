import { minutesSecondsText } from '../../../../base/figure-text.ts';
import type { ClassSession } from '../../../model/class-session.ts';
import type { Seat } from '../../../model/club-constants.ts';
import type { GroupCode } from '../../../model/levels.ts';
import type { RunSegment, RunStatus, RunTimedEvent } from '../../run/session-clock.ts';
import { isBigscreenTemplate, isClubTemplate } from '../session-templates.ts';

/** Minutes and seconds: 65 is 1:05, an hour is 60:00. */
export function formatClock(seconds: number): string {
  return minutesSecondsText(Math.max(0, Math.floor(seconds)));
}

/** The numbers that fill the placeholders of an adult's station label. */
export interface StationCounts {
  present: number;
  queue: number;
  team?: string;
}

export function stationCounts(
  session: Pick<
    ClassSession,
    'attendance_records' | 'scheduled_assessment_queue' | 'teacher_roles'
  >,
  seat: Seat,
  queueCapacity: number,
  classNameOf?: (group: GroupCode) => string | null | undefined,
): StationCounts {
  const present = session.attendance_records.filter(record => record.status === 'P').length;
  const queue = session.scheduled_assessment_queue.length || Math.min(queueCapacity, present);
  const team = classNameOf?.(session.teacher_roles[seat].core_group);
  return { present, queue, ...(team != null && { team }) };
}

export type TimerAlert =
  | { kind: 'PRE_SWITCH'; next: RunSegment }
  | { kind: Exclude<RunTimedEvent['kind'], 'PRE_SWITCH'>; event: RunTimedEvent };

const ZONE_SWAP_SHOWN_SEC = 180;
const BELL_SHOWN_SEC = 120;
const RECENT_SEC = 60;

/** The notices that a running session's screens show now, in the order in which they came up. */
export function timerAlerts(status: RunStatus): TimerAlert[] {
  return status.passed_events.flatMap(event => alertOf(event, status) ?? []);
}

function alertOf(event: RunTimedEvent, status: RunStatus): TimerAlert | null {
  const { kind } = event;
  const age = status.elapsed_sec - event.at_sec;
  const isOfCurrentPart = status.current?.index === event.segment_index;
  switch (kind) {
    case 'PRE_SWITCH':
      return !event.skipped && isOfCurrentPart && status.next ? { kind, next: status.next } : null;
    case 'ZONE_SWAP_BELL':
      return !event.skipped && age < ZONE_SWAP_SHOWN_SEC ? { kind, event } : null;
    case 'BASELINE_GAP_CHECK':
      return !event.skipped && isOfCurrentPart ? { kind, event } : null;
    case 'CLUB_BELL':
      return !event.skipped && age < BELL_SHOWN_SEC ? { kind, event } : null;
    default:
      return { kind, event };
  }
}

/** What came up since a moment of the run, the last minute at most: enough to ring each bell once. */
export function recentTimerEvents(sinceSec: number | null, status: RunStatus): RunTimedEvent[] {
  if (sinceSec === null) return [];
  return status.passed_events.filter(
    event =>
      !event.skipped && event.at_sec > sinceSec && status.elapsed_sec - event.at_sec <= RECENT_SEC,
  );
}

/** The big screen that a session template runs on. */
export function screenRouteForTemplate(template: string): string {
  if (isClubTemplate(template)) return '/screen/club';
  return isBigscreenTemplate(template) ? '/screen/lesson' : '/screen/timer';
}
