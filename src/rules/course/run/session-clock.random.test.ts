/*
 * Plays random sessions second by second and compares the clock with a much simpler model, a
 * stopwatch that counts parts down. Each action goes to the laptop's run; the phone gets a JSON
 * copy of it, and the stopwatch does the same by plain arithmetic. All three write one line per
 * second in the same format, and the lists must be equal.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../../base/seeded-random.ts';
import { presetPacing } from './pacing.ts';
import {
  applyRunAction,
  type RunActionKind,
  type RunStatus,
  runStatus,
  startRun,
  type TimelineRun,
} from './session-clock.ts';

const START = Date.parse('2026-01-17T10:00:00Z');
const pacing = presetPacing('compact_90');
/**
 * RESUME stands twice, so it is drawn twice as often as PAUSE and a session does not stay paused
 * for too long.
 */
const ACTIONS: readonly RunActionKind[] = [
  'PAUSE',
  'RESUME',
  'RESUME',
  'SKIP',
  'EXTEND_1',
  'EXTEND_5',
  'SHORTEN_5',
  'FIT_TO',
  'FIT_TO_END',
];

/** An adult with a stopwatch: the seconds left of every part, counted down one by one. */
class Stopwatch {
  parts = pacing.segments.map(({ from_min, to_min }) => (to_min - from_min) * 60);
  index = 0;
  paused = false;

  tick(): void {
    if (!this.paused) this.cut(1);
  }

  /**
   * More time is a negative cut. For a refit the stopwatch does no sums of its own but takes the
   * planned minutes from the run's new status.
   */
  act(kind: RunActionKind, after: RunStatus): void {
    if (kind === 'PAUSE' || kind === 'RESUME') this.paused = kind === 'PAUSE';
    if (kind === 'SKIP') this.cut(Number.POSITIVE_INFINITY);
    if (kind === 'EXTEND_1') this.cut(-60);
    if (kind === 'EXTEND_5') this.cut(-300);
    if (kind === 'SHORTEN_5') this.cut(300);
    if (kind === 'FIT_TO' || kind === 'FIT_TO_END') {
      // Starts after the current part, whose time left a refit does not touch.
      for (const { index, planned_min } of after.segments.slice(this.index + 1)) {
        this.parts[index] = planned_min * 60;
      }
    }
  }

  line(second: number): string {
    const left = this.parts[this.index];
    return `${second}: part ${left === undefined ? 'none' : this.index}, ${left ?? 0} s left`;
  }

  /** Takes seconds off the current part; at zero the next one runs. */
  private cut(seconds: number): void {
    const left = this.parts[this.index];
    if (left === undefined) return;
    // Time beyond zero is not carried over: cutting 300 seconds with 120 left ends the part, and
    // the next one keeps its full length.
    this.parts[this.index] = Math.max(0, left - seconds);
    if (this.parts[this.index] === 0) this.index += 1;
  }
}

test.each([1, 2, 3, 4])(
  'two devices and a stopwatch agree at every second of a session (seed %i)',
  seed => {
    const random = seededRandom(seed);
    const stopwatch = new Stopwatch();
    // The laptop acts and stores the run; the phone follows from what is stored.
    let onLaptop = startRun('CLUB_90', new Date(START).toISOString());
    // The round trip through JSON shows that a run needs nothing that storing would lose.
    let onPhone: TimelineRun = JSON.parse(JSON.stringify(onLaptop));
    const seen: Record<'laptop' | 'phone' | 'stopwatch', string[]> = {
      laptop: [],
      phone: [],
      stopwatch: [],
    };

    for (let second = 0; second < 2 * 3600; second += 1) {
      const now = new Date(START + second * 1000).toISOString();
      // A second passes before the action at its end; at second 0 none has passed yet.
      if (second > 0) stopwatch.tick();
      // Gives about 36 actions in the 7200 seconds.
      if (random() < 1 / 200) {
        const kind = ACTIONS[Math.floor(random() * ACTIONS.length)]!;
        const minutes = Math.floor(random() * 90);
        const acted = applyRunAction(pacing, onLaptop, kind, now, 'T1', minutes);
        // A refused action returns the same object, and then the stopwatch must not act either.
        if (acted !== onLaptop) stopwatch.act(kind, runStatus(pacing, acted, now));
        onLaptop = acted;
        onPhone = JSON.parse(JSON.stringify(acted));
      }
      seen.laptop.push(lineOf(second, runStatus(pacing, onLaptop, now)));
      seen.phone.push(lineOf(second, runStatus(pacing, onPhone, now)));
      seen.stopwatch.push(stopwatch.line(second));
    }
    expect(seen.phone).toEqual(seen.laptop);
    expect(seen.laptop).toEqual(seen.stopwatch);
    // Keeps the test from passing on a session that never left its first part.
    expect(stopwatch.index).toBeGreaterThan(0);
  },
);

/**
 * Must match the text of `Stopwatch.line` exactly, since the lists are compared as strings.
 */
function lineOf(second: number, { current, remaining_sec }: RunStatus): string {
  return `${second}: part ${current?.index ?? 'none'}, ${remaining_sec} s left`;
}
