export type ItemMarkEvent =
  { type: 'MARK'; index: number; correct: boolean } | { type: 'CLEAR'; index: number };

/**
 * Adults mark only the errors while a timed part runs. Once the last item read is known, all
 * unmarked items up to it are right, and nothing after it counts as right.
 */
export function lastItemEvents(
  responses: readonly (boolean | null)[],
  last: number,
): ItemMarkEvent[] {
  return responses.flatMap((response, index): ItemMarkEvent[] => {
    if (index <= last && response === null) return [{ type: 'MARK', index, correct: true }];
    if (index > last && response === true) return [{ type: 'CLEAR', index }];
    return [];
  });
}

/** Null when nothing is marked. */
export function lastMarkedIndex(responses: readonly (boolean | null)[]): number | null {
  const index = responses.findLastIndex(response => response !== null);
  return index === -1 ? null : index;
}

/** Something is marked, and so is every item before the last marked one. */
export function isMarkedThrough(responses: readonly (boolean | null)[]): boolean {
  const last = lastMarkedIndex(responses);
  return last !== null && !responses.slice(0, last).includes(null);
}
