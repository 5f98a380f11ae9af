/*
 * Runs the station clock hook in a small component that plays the part of the lesson: it keeps the
 * state in a signal and applies the commands the hook sends. The bell is observed through a
 * stubbed media play call.
 */
import { useSignal } from '@preact/signals';
import { expect, onTestFinished, test, vi } from 'vitest';
import {
  INITIAL_STATIONS,
  type StationsState,
  stepStationClock,
} from '../../rules/lessons/clocks/station-clock.ts';
import { mount } from '../../testing/mount.tsx';
import { useStationClock } from './use-lesson-clocks.ts';

test('when their time is up the groups move on and hear the bell', async () => {
  onTestFinished(() => void vi.restoreAllMocks());
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  // All but 100 ms of the round has passed, so the test sees the silent start and then the change
  // without a long wait.
  const started_at_ms = Date.now() - INITIAL_STATIONS.minutes * 60_000 + 100;

  let shown: StationsState | undefined;
  function Stations() {
    const stations = useSignal<StationsState>({
      ...INITIAL_STATIONS,
      clock: 'RUNNING',
      started_at_ms,
    });
    shown = stations.value;
    useStationClock(shown, command => {
      // SHOW is no step of the clock; leaving it out also narrows the action's type for the call
      // below.
      if (command.type !== 'STATIONS' || command.action === 'SHOW') return;
      stations.value = stepStationClock(stations.value, command.action, Date.now());
    });
    return null;
  }
  mount(<Stations />);
  expect(play).not.toHaveBeenCalled();
  await expect.poll(() => play.mock.calls.length).toBe(1);
  expect(shown).toMatchObject({ rotation: 1, clock: 'RUNNING' });
});
