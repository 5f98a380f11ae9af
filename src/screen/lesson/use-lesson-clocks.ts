/*
 * Keeps two parts of the lesson in step with time: what the screen time is now, and when the
 * station groups move on. Both hand a function to the shared clock hook that names the wait until
 * the next change, and recompute when it redraws. The station clock changes nothing itself; it
 * sends a tick and rings when the changed state comes back.
 */
import { useEffect, useRef } from 'preact/hooks';
import { playSynthSound } from '../../media/audio/synth-sound.ts';
import { type ScreenTime, screenTime } from '../../rules/lessons/clocks/screen-time.ts';
import { type StationsState, stationMsLeft } from '../../rules/lessons/clocks/station-clock.ts';
import type { LessonScreenState } from '../../rules/lessons/state/lesson-state.ts';
import { callsForBell, synthBell } from '../../rules/screen/lesson/station-bell.ts';
import { useNow } from '../frame/use-now.ts';
import { usePageVisible } from '../frame/use-page-visible.ts';
import type { SendCommand } from './use-lesson.ts';

/** So that a redraw lands just after the change it waits for. */
export const CLOCK_MARGIN_MS = 50;
const BELL_VOLUME = 0.5;

export function useScreenTime(state: LessonScreenState | undefined): ScreenTime | null {
  const isVisible = usePageVisible();
  const now = useNow(
    at => (state && isVisible ? screenTime(state, at).next_change_ms : null),
    CLOCK_MARGIN_MS,
  );
  return state ? screenTime(state, now) : null;
}

/** Moves the groups on and rings, also in a hidden window: the class is at its tables and listens. */
export function useStationClock(stations: StationsState | undefined, send: SendCommand): void {
  const msLeft = (at: number) =>
    stations?.clock === 'RUNNING' ? stationMsLeft(stations, at) : null;
  // A clock that is not running gives null, which is not 0, so it is never due.
  const isDue = msLeft(useNow(msLeft, CLOCK_MARGIN_MS)) === 0;
  useEffect(() => {
    if (isDue) send({ type: 'STATIONS', action: 'TICK' });
  }, [isDue, stations]);

  const seen = useRef(stations);
  useEffect(() => {
    if (seen.current && stations && callsForBell(seen.current, stations)) {
      void playSynthSound(synthBell, BELL_VOLUME);
    }
    // A missing state keeps the last one seen, so the next comparison bridges the gap.
    seen.current = stations ?? seen.current;
  }, [stations]);
}
