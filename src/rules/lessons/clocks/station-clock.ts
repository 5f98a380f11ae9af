import { clamp } from '../../../base/clamp.ts';
import { withChanges } from '../../../base/fields.ts';
import { LEVEL_TIERS, type LevelTier } from '../levels/level-tiers.ts';

export const STATION_CLOCKS = ['READY', 'RUNNING', 'PAUSED', 'DONE'] as const;

/** Three groups take turns at three stations. */
export interface StationsState {
  /** How often the groups have moved on. */
  readonly rotation: number;
  readonly clock: (typeof STATION_CLOCKS)[number];
  /** The length of one station. */
  readonly minutes: number;
  /** Time spent at this station before the clock was last started. */
  readonly elapsed_ms: number;
  readonly started_at_ms: number | null;
}

export const STATION_CLOCK_ACTIONS = ['GO', 'NEXT', 'RESET', 'LONGER', 'SHORTER', 'TICK'] as const;
export type StationClockAction = (typeof STATION_CLOCK_ACTIONS)[number];

export const STATION_LETTERS = ['A', 'B', 'C'] as const;
export const STATION_COUNT = STATION_LETTERS.length;
export const STATION_MINUTES = { min: 3, max: 20 } as const;

export const INITIAL_STATIONS: StationsState = {
  rotation: 0,
  clock: 'READY',
  minutes: 10,
  elapsed_ms: 0,
  started_at_ms: null,
};

/** Gives the very same state when the action changes nothing. */
export function stepStationClock(
  stations: StationsState,
  action: StationClockAction,
  now_ms: number,
): StationsState {
  switch (action) {
    case 'GO':
      return startOrPause(stations, now_ms);
    case 'NEXT':
      return stations.clock === 'DONE' ? stations : moveOn(stations, now_ms);
    case 'RESET':
      return withChanges(stations, { ...INITIAL_STATIONS, minutes: stations.minutes });
    case 'LONGER':
      return withMinutes(stations, stations.minutes + 1);
    case 'SHORTER':
      return withMinutes(stations, stations.minutes - 1);
    case 'TICK':
      return catchUp(stations, now_ms);
  }
}

export function stationMsLeft(stations: StationsState, now_ms: number): number {
  if (stations.clock === 'DONE') return 0;
  return Math.max(0, stations.minutes * 60_000 - elapsedMs(stations, now_ms));
}

/** Who stands at a station (0 is A). At each move every group goes one station on. */
export function stationLevelAt(rotation: number, index: number): LevelTier {
  return LEVEL_TIERS.at((index - rotation) % STATION_COUNT)!;
}

function startOrPause(stations: StationsState, now_ms: number): StationsState {
  if (stations.clock === 'DONE') return stations;
  if (stations.clock !== 'RUNNING') return { ...stations, clock: 'RUNNING', started_at_ms: now_ms };
  const elapsed_ms = elapsedMs(stations, now_ms);
  return { ...stations, clock: 'PAUSED', elapsed_ms, started_at_ms: null };
}

/** A laptop that slept may have missed several moves; each counts from when it was due. */
function catchUp(stations: StationsState, now_ms: number): StationsState {
  const { started_at_ms } = stations;
  if (started_at_ms === null || stationMsLeft(stations, now_ms) > 0) return stations;
  // A station that was shortened during a pause ends when the clock goes on, not before:
  // the time that it ran over must not be taken from the next ones.
  const due_ms = started_at_ms + stationMsLeft(stations, started_at_ms);
  return catchUp(moveOn(stations, due_ms), now_ms);
}

function moveOn(stations: StationsState, at_ms: number): StationsState {
  const fresh = { ...stations, elapsed_ms: 0, started_at_ms: null };
  if (stations.rotation === STATION_COUNT - 1) return { ...fresh, clock: 'DONE' };
  const started_at_ms = stations.clock === 'RUNNING' ? at_ms : null;
  return { ...fresh, rotation: stations.rotation + 1, started_at_ms };
}

function withMinutes(stations: StationsState, minutes: number): StationsState {
  const { min, max } = STATION_MINUTES;
  return withChanges(stations, { minutes: clamp(minutes, min, max) });
}

function elapsedMs({ elapsed_ms, started_at_ms }: StationsState, now_ms: number): number {
  return started_at_ms === null ? elapsed_ms : elapsed_ms + Math.max(0, now_ms - started_at_ms);
}
