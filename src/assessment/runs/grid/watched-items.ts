import type { PlacementSubtask } from '../../../rules/assessment/marks/marks.ts';
import type {
  PlacementForm,
  WatchIndex,
} from '../../../rules/assessment/placement/placement-bundle.ts';
import { watchWords } from '../../../rules/assessment/placement/placement-cards.ts';

/** The words of a passage that are often said in the Igbo way, by item index. */
export function watchedItems(
  form: PlacementForm,
  part: PlacementSubtask,
): ReadonlyMap<number, WatchIndex> {
  return new Map(watchWords(form, part).map(entry => [entry.index, entry]));
}
