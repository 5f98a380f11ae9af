import type { ComponentChildren } from 'preact';
import { useEffect, useMemo, useRef } from 'preact/hooks';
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

export function filtersOf(session: BoardSession | null): BoardFilter[] {
  const kinds: BoardFilter[] = ['ALL', 'PLACEMENT', 'SKILL', 'BIG'];
  return session?.week1 && !blockHalfOf(session) ? [...kinds, 'HALF1', 'HALF2'] : kinds;
}

interface BoardFiltersProps {
  data: BoardData;
  filters: readonly BoardFilter[];
  value: BoardFilter;
  onValue: (filter: BoardFilter) => void;
  /** Stands in the same line where there is room. */
  children?: ComponentChildren;
}

export function BoardFilters({ data, filters, value, onValue, children }: BoardFiltersProps) {
  const waiting = useMemo(() => {
    const { students, plans } = data;
    return pendingPlanChildren(students, id => pendingPlanOf(plans, id)).length;
  }, [data]);
  const chips = useRef<HTMLFieldSetElement>(null);
  // On a phone the chip that was left pressed may lie out of sight, and children would seem to be missing.
  useEffect(() => {
    const row = chips.current!;
    const pressed = row.querySelector('[aria-pressed="true"]')!;
    const room = Number.parseFloat(getComputedStyle(row).paddingRight);
    const end = row.getBoundingClientRect().right - room;
    row.scrollLeft += Math.max(0, pressed.getBoundingClientRect().right - end);
  }, []);
  return (
    <div class={styles.line}>
      <fieldset ref={chips} class={styles.chips} aria-label="Show" onFocusIn={showWhole}>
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
      {children}
    </div>
  );
}
