import { shouldIgnoreGridKey } from '../../../rules/assessment/run-view/grid-focus.ts';
import {
  type GridKeyResult,
  type GridTimer,
  keyToGridMark,
} from '../../../rules/assessment/run-view/grid-keys.ts';
import { itemIndexOf } from './grid-places.ts';

/** What a key pressed in a grid of right and wrong items does; null when it is not for the grid. */
export function rightWrongKey(
  event: KeyboardEvent,
  current: number,
  count: number,
  timer: GridTimer,
): GridKeyResult | null {
  const grid = event.currentTarget as HTMLElement;
  const isHere = event.target === grid || itemIndexOf(event.target) !== null;
  if (!isHere || shouldIgnoreGridKey(event, grid)) return null;
  // Enter started the timer a moment ago; pressed twice, it must mark nothing.
  if (event.key === 'Enter' && timer === 'RUNNING') {
    event.preventDefault();
    return null;
  }
  const step = keyToGridMark({ mode: 'RIGHT_WRONG', key: event.key, current, count, timer });
  if (step) event.preventDefault();
  // Held down, a key would mark the words that follow, too.
  return step?.mark && event.repeat ? null : step;
}
