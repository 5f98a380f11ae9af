import type { PlacementSubtask } from '../../../rules/assessment/marks/marks.ts';
import type {
  PlacementForm,
  WatchIndex,
} from '../../../rules/assessment/placement/placement-bundle.ts';

/** The words of a passage that are often said in the Igbo way, by item index. */
export function watchedItems(
  form: PlacementForm,
  part: PlacementSubtask,
): ReadonlyMap<number, WatchIndex> {
  return new Map(watchList(form, part).map(entry => [entry.index, entry]));
}

function watchList(form: PlacementForm, part: PlacementSubtask): readonly WatchIndex[] {
  if (part === 'PARAGRAPH') return form.paragraph.igbo_watch_indices;
  return part === 'STORY' ? form.story_orf.igbo_watch_indices : [];
}
