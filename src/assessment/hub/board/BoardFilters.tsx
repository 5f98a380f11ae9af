/*
 * Draws the chips that narrow the board to one kind of work or one half of week 1, and beside them
 * a link to the skill-check plans that wait for review. `filtersOf` settles which chips suit a
 * session, and the component draws whatever list it is handed. It keeps no choice of its own: a
 * press goes out through `onValue`, and the pressed chip follows from `value`.
 */
import { useMemo } from 'preact/hooks';
import { countText } from '../../../base/figure-text.ts';
import type { BoardData } from '../../../data/assessment/board-data.ts';
import { pendingPlanOf } from '../../../rules/assessment/skill/next-step-plans.ts';
import { blockHalfOf } from '../../../rules/club/assess-board/assess-board.ts';
import type { BoardFilter } from '../../../rules/club/assess-board/board-columns.ts';
import type { BoardSession } from '../../../rules/club/assess-board/board-session.ts';
import { pendingPlanChildren } from '../../../rules/club/children/next-action.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import { showWhole } from '../../../ui/show-whole.ts';
import styles from './BoardFilters.module.css';
import { KIND_LABELS } from './TodoBlock.tsx';
import { HALF_NAMES } from './week-one-lists.ts';

const LABELS: Readonly<Record<BoardFilter, string>> = {
  ALL: 'Everything',
  ...KIND_LABELS,
  HALF1: HALF_NAMES[1],
  HALF2: HALF_NAMES[2],
};

/**
 * The halves are offered only when the session has lists and its block does not already fix one
 * half. A null session or one with empty `lists` gets the four kinds alone.
 */
export function filtersOf(session: BoardSession | null): BoardFilter[] {
  const kinds: BoardFilter[] = ['ALL', 'PLACEMENT', 'SKILL', 'BIG'];
  return session?.lists.length && !blockHalfOf(session) ? [...kinds, 'HALF1', 'HALF2'] : kinds;
}

interface BoardFiltersProps {
  data: BoardData;
  filters: readonly BoardFilter[];
  value: BoardFilter;
  onValue: (filter: BoardFilter) => void;
}

export function BoardFilters({ data, filters, value, onValue }: BoardFiltersProps) {
  // Counts children, not plans. The memo hangs on the identity of `data`, so changed plans must
  // arrive in a new object or the old count stays.
  const waiting = useMemo(() => {
    const { students, plans } = data;
    return pendingPlanChildren(students, id => pendingPlanOf(plans, id)).length;
  }, [data]);
  return (
    <div class={styles.line}>
      <fieldset class={styles.chips} aria-label="Show" onFocusIn={showWhole}>
        <span class="muted">Show</span>
        {filters.map(filter => (
          <ToggleChip
            key={filter}
            pressed={filter === value}
            onValue={isPressed => onValue(isPressed ? filter : 'ALL')}
            data-testid="assess-filter"
            data-filter={filter}
          >
            {LABELS[filter]}
          </ToggleChip>
        ))}
      </fieldset>
      {waiting > 0 && (
        <Link class="tap-link" href={href('/assessment/skill')} data-testid="assess-reviews">
          {countText(waiting, 'skill-check plan')} to review →
        </Link>
      )}
    </div>
  );
}
