import type { HomePayload } from '../home-payload.ts';

type Practice = Pick<HomePayload, 'week' | 'theme_pack' | 'lesson'>;

export interface DayOfGates {
  /** The plan's week when the day began. */
  week: number;
  /** Of all that was practised that day. */
  stages_done: number[];
  /** The gates that were finished of each practice. Days of an earlier version lack them. */
  gates?: Readonly<Record<string, readonly number[]>>;
}

/** The first gate from `start` on that is not finished, else the first before it; null when all are. */
export function openGate(gateCount: number, finished: readonly number[], start = 0): number | null {
  const open = Array.from({ length: gateCount }, (_, gate) => gate).filter(
    gate => !finished.includes(gate),
  );
  return open.find(gate => gate >= start) ?? open[0] ?? null;
}

/** What follows a finished gate; null ends the practice. In a repeat all gates are marked already. */
export function gateAfter(
  gate: number,
  gateCount: number,
  finished: readonly number[],
  isRepeat: boolean,
): number | null {
  if (isRepeat) return gate + 1 < gateCount ? gate + 1 : null;
  return openGate(gateCount, finished, gate + 1);
}

/**
 * A new link often comes on a day on which the old one was practised: its own gates are all still open,
 * and those of the old one stay done.
 */
export function gatesOfPractice(day: DayOfGates | null, practice: Practice): readonly number[] {
  if (day?.gates) return day.gates[keyOf(practice)] ?? [];
  return day?.week === practice.week ? day.stages_done : [];
}

export function withGateOfPractice<Day extends DayOfGates>(
  day: Day,
  practice: Practice,
  gate: number,
): Day {
  const gates = { ...day.gates, [keyOf(practice)]: withGate(gatesOfPractice(day, practice), gate) };
  return { ...day, gates, stages_done: withGate(day.stages_done, gate) };
}

/** Two lessons can fall into one week of the club. */
const keyOf = ({ week, theme_pack, lesson }: Practice) =>
  [week, theme_pack ?? 'SEASON_A', lesson].join(' ');

export function withGate(finished: readonly number[], gate: number): number[] {
  return [...new Set([...finished, gate])].sort((a, b) => a - b);
}
