import { VIEW_NAMES } from '../../course/run/script-adults.ts';
import { type ClubDay, type ClubView, dayReader } from './club-day.ts';
import { viewLabelOf } from './view-label.ts';

/** The view's label on the big screen and on the phone that steers it, without a name that the class may not read. */
export function shownLabelOf(
  day: ClubDay,
  { block, view }: Pick<ClubView, 'block' | 'view'>,
): string {
  const label = viewLabelOf(day.config, block, view);
  return dayReader(day)(label) ? label : VIEW_NAMES[view];
}
