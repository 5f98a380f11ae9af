import { useLayoutEffect, useRef } from 'preact/hooks';
import { playSynthSound } from '../../media/audio/synth-sound.ts';
import { type ScreenTime, screenTime } from '../../rules/lessons/clocks/screen-time.ts';
import { type StationsState, stationMsLeft } from '../../rules/lessons/clocks/station-clock.ts';
import type { LessonScreenState } from '../../rules/lessons/state/lesson-state.ts';
import { callsForBell, synthBell } from '../../rules/screen/lesson/station-bell.ts';
import { useNow } from '../frame/use-now.ts';
import { usePageVisible } from '../frame/use-page-visible.ts';
import { startSteadyTimer } from './steady-timer.ts';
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

/** The laptop may sleep or get its clock set meanwhile. */
const LONGEST_WAIT_MS = 1000;

/**
 * Moves the groups on and rings, also in a hidden window: the class is at its tables and listens. Layout effects,
 * because the others wait for a timer of the window.
 */
export function useStationClock(stations: StationsState | undefined, send: SendCommand): void {
  useLayoutEffect(() => {
    if (stations?.clock !== 'RUNNING') return;
    return startSteadyTimer(() => {
      const left = stationMsLeft(stations, Date.now());
      if (left > 0) return Math.min(left + CLOCK_MARGIN_MS, LONGEST_WAIT_MS);
      send({ type: 'STATIONS', action: 'TICK' });
      return null;
    });
  }, [stations]);

  const seen = useRef(stations);
  useLayoutEffect(() => {
    if (seen.current && stations && callsForBell(seen.current, stations)) {
      void playSynthSound(synthBell, BELL_VOLUME);
    }
    seen.current = stations ?? seen.current;
  }, [stations]);
}
