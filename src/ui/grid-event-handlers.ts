export type GridEvent<Action> =
  | { readonly type: 'ITEM'; readonly index: number; readonly action: Action }
  | { readonly type: 'SKIP_LINE' | 'UNSKIP_LINE'; readonly line: number };

/** Turns the taps on a marking grid into the events that the assessment runs take. */
export function gridEventHandlers<Action>(dispatch: (event: GridEvent<Action>) => void) {
  return {
    onItem: (index: number, action: Action) => dispatch({ type: 'ITEM', index, action }),
    onSkipLine: (line: number, skipped: boolean) =>
      dispatch({ type: skipped ? 'SKIP_LINE' : 'UNSKIP_LINE', line }),
  };
}
