/*
 * Works out where a clock-driven session stands by replaying its whole log from the start. Each
 * event first moves session time forward and then changes one shared Progress record, from which
 * the segment spans are computed afresh whenever they are needed. Nothing is kept between calls,
 * so the same pacing, run and "now" give the same status. The order of the log matters, because an
 * event acts on the segment that is current at that moment.
 */
import { fitMinutes } from './fit-minutes.ts';
import { type Pacing, segmentLimits } from './pacing.ts';
import type { RunEvent, RunStatus, RunTimedEvent, TimelineRun } from './session-clock.ts';
import { MINUTE_MS, type SegmentSpan, type SkippedStretch, timedEvents } from './timed-events.ts';

/*
 * Reading the log of a run that follows the clock. Times are whole milliseconds of session time, so
 * that a part cut to "now" ends exactly now.
 */

interface Progress {
  /** Time that the session has run, with what was skipped and without the pauses. */
  time: number;
  paused: boolean;
  /**
   * Starts as the template's lengths and is overwritten for later segments by a refit; extensions
   * are kept apart in extendedMs.
   */
  readonly plannedMin: number[];
  readonly extendedMs: number[];
  readonly skips: SkippedStretch[];
}

export function clockDrivenStatus(pacing: Pacing, run: TimelineRun, now: string): RunStatus {
  const progress = readLog(pacing, run, now);
  const { time, paused, extendedMs } = progress;
  const spans = spansOf(progress);
  const segments = spans.map(({ from, to, planned_min }, index) => ({
    index,
    from_sec: from / 1000,
    to_sec: to / 1000,
    label_by_seat: { ...pacing.segments[index]!.label_by_seat },
    extended_min: (extendedMs[index] ?? 0) / MINUTE_MS,
    planned_min,
  }));
  const total = spans.at(-1)?.to ?? 0;
  // The end is exclusive: at the exact end of a segment the next one is current. At or after the
  // last end the index is -1, no segment is found and the status is FINISHED, even if the run is
  // paused.
  const index = spans.findIndex(({ to }) => to > time);
  const current = segments[index] ?? null;
  const events = timedEvents(pacing, spans, progress.skips);
  const isPassed = ({ at_sec }: RunTimedEvent) => at_sec <= time / 1000;
  // Elapsed time is rounded down and the rest rounded up, so the two agree. At 90.5 seconds in a
  // first segment of 120, they show 90 and 30.
  return {
    status: !current ? 'FINISHED' : paused ? 'PAUSED' : 'RUNNING',
    elapsed_sec: Math.floor(Math.min(time, total) / 1000),
    total_sec: total / 1000,
    segments,
    current,
    remaining_sec: current ? Math.ceil((spans[index]!.to - time) / 1000) : 0,
    next: (current && segments[index + 1]) ?? null,
    passed_events: events.filter(isPassed),
    next_event: events.find(event => !isPassed(event)) ?? null,
  };
}

function readLog(pacing: Pacing, { started_at, events }: TimelineRun, now: string): Progress {
  const progress: Progress = {
    time: 0,
    paused: false,
    plannedMin: pacing.segments.map(({ from_min, to_min }) => to_min - from_min),
    extendedMs: pacing.segments.map(() => 0),
    skips: [],
  };
  let mark = Date.parse(started_at);
  // Devices disagree about the time: an event from before the last one never turns the clock back.
  const moveTo = (instant: number) => {
    // Written as a negation so that a time that cannot be parsed, which gives NaN, is ignored as
    // well.
    if (!(instant > mark)) return;
    // The mark moves during a pause too, so paused time is dropped and not added on resuming.
    // Start 10:00, pause 10:05, resume 10:08 and now 10:10 give 5 + 2 = 7 minutes.
    if (!progress.paused) progress.time += instant - mark;
    mark = instant;
  };
  for (const event of events) {
    moveTo(Date.parse(event.at));
    applyEvent(pacing, progress, event);
  }
  moveTo(Date.parse(now));
  return progress;
}

function applyEvent(pacing: Pacing, progress: Progress, event: RunEvent): void {
  if (event.kind === 'PAUSE' || event.kind === 'RESUME') {
    progress.paused = event.kind === 'PAUSE';
    return;
  }
  const { time, extendedMs, skips } = progress;
  const spans = spansOf(progress);
  const index = spans.findIndex(({ to }) => to > time);
  const current = spans[index];
  // Once the last segment has ended, no event can extend the session or bring it back.
  if (!current) return;

  const extend = (ms: number) => {
    extendedMs[index] = (extendedMs[index] ?? 0) + ms;
  };
  switch (event.kind) {
    case 'SKIP':
      skips.push({ from: time, to: current.to, whole: time === current.from });
      progress.time = current.to;
      break;
    case 'EXTEND_5':
      extend(5 * MINUTE_MS);
      break;
    case 'EXTEND_1':
      extend(MINUTE_MS);
      break;
    case 'SHORTEN_5':
      // Cuts at most what is left. With 3 minutes to go the segment loses 3, ends now, and the
      // next one becomes current.
      extend(-Math.min(5 * MINUTE_MS, current.to - time));
      break;
    case 'FIT_TO_END':
      refit(pacing, progress, index, pacing.minutes_total);
      break;
    case 'FIT_TO': {
      const minutes = Number.isFinite(event.minutes) ? Math.max(0, event.minutes) : 0;
      refit(pacing, progress, index, time / MINUTE_MS + minutes);
      break;
    }
  }
}

/** Gives the segments after the current one new minutes, so that the session ends at `endMin`. */
function refit(pacing: Pacing, progress: Progress, current: number, endMin: number): void {
  const { plannedMin } = progress;
  const later = plannedMin.flatMap((weight, index) =>
    index > current ? { index, weight, limits: segmentLimits(pacing.segments[index]!) } : [],
  );
  const adjustable = later.flatMap(({ index, weight, limits }) =>
    limits ? { index, weight, ...limits } : [],
  );
  // Segments without limits keep their minutes. With a target of 50, a current end at 35 and 5
  // fixed minutes, 10 remain for the adjustable ones.
  const fixed = later.reduce((sum, { weight, limits }) => (limits ? sum : sum + weight), 0);
  const currentEnd = (spansOf(progress)[current]?.to ?? 0) / MINUTE_MS;
  const minutes = fitMinutes(adjustable, endMin - currentEnd - fixed);
  adjustable.forEach(({ index }, i) => {
    plannedMin[index] = minutes[i]!;
  });
}

function spansOf({ plannedMin, extendedMs }: Progress): SegmentSpan[] {
  let from = 0;
  return plannedMin.map((planned_min, i) => {
    // Each segment starts where the one before it ends, so extending one shifts all later ones.
    const to = from + planned_min * MINUTE_MS + (extendedMs[i] ?? 0);
    const span = { from, to, planned_min };
    from = to;
    return span;
  });
}
