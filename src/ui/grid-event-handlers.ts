export type GridEvent<Action, Line> =
  | { readonly type: 'ITEM'; readonly index: number; readonly action: Action }
  | { readonly type: 'SKIP_LINE' | 'UNSKIP_LINE'; readonly line: Line };

/** Turns the taps on a marking grid into the events that the assessment runs take. */
export function gridEventHandlers<Action, Line>(
  dispatch: (event: GridEvent<Action, Line>) => void,
) {
  return {
    onItem: (index: number, action: Action) => dispatch({ type: 'ITEM', index, action }),
    onSkipLine: (line: Line, skipped: boolean) =>
      dispatch({ type: skipped ? 'SKIP_LINE' : 'UNSKIP_LINE', line }),
  };
}
