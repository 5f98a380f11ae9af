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

export function withGate(finished: readonly number[], gate: number): number[] {
  return [...new Set([...finished, gate])].sort((a, b) => a - b);
}
