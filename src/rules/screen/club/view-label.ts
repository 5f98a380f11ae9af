import { type BlockView, isScreenId } from '../../course/plan/block-types/block-catalogue.ts';
import { blockTypeLabel } from '../../course/plan/block-types/block-type-label.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { VIEW_NAMES } from '../../course/run/script-adults.ts';
import type { ClubConfig } from '../../model/club-config.ts';

/** A custom card goes by its title. */
export function viewLabelOf(config: ClubConfig, block: PlanBlock | null, view: BlockView): string {
  const title = view === 'CUSTOM' && block?.content?.card_title;
  return title || blockTypeLabel(config, block, view, VIEW_NAMES[view]);
}

/** With the number that adults know a lesson's screens by, such as “P1 · Warm-up”. Other views have none. */
export function withScreenNumber(view: BlockView, label: string): string {
  return isScreenId(view) ? `${view} · ${label}` : label;
}
