/*
 * Splits a list into pages and draws the controls for turning them. `usePaging` holds the wanted
 * page and returns the part to show; a component passes that part and `turnTo` on to `Pager`, and
 * puts `top` on the element around the list.
 */
import { signal } from '@preact/signals';
import { useMemo, useRef } from 'preact/hooks';
import { pageOf, type ShelfPage } from '../../rules/stories/story-filter.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import styles from './Pager.module.css';

interface PagerProps {
  shown: ShelfPage<unknown>;
  label: string;
  onPage: (page: number) => void;
}

/**
 * The buttons are disabled at both ends, so `onPage` is not asked for page 0 or for one past the
 * last. On page 1 of 3, only “Next” works and asks for 2. A single page keeps the range but has no
 * buttons.
 */
export function Pager({ shown: { page, pages, total, first, last }, label, onPage }: PagerProps) {
  if (total === 0) return null;
  return (
    <nav aria-label={label} class={styles.pager}>
      <p class="muted" data-testid="pager-range">
        {first}–{last} of {total}
        {pages > 1 && ` · Page ${page} of ${pages}`}
      </p>
      {pages > 1 && (
        <div class="row">
          <Button {...EVERY_PRESS_COUNTS} disabled={page === 1} onClick={() => onPage(page - 1)}>
            ← Previous
          </Button>
          <Button
            {...EVERY_PRESS_COUNTS}
            disabled={page === pages}
            data-testid="pager-next"
            onClick={() => onPage(page + 1)}
          >
            Next →
          </Button>
        </div>
      )}
    </nav>
  );
}

/** The first page again whenever `filterKey` changes. A turned page is shown from the element of `top`. */
export function usePaging<Item>(items: readonly Item[], filterKey: string) {
  // A new key makes a new signal at 1 during the same drawing, so the old page number is not
  // applied to the newly filtered list even once.
  const wanted = useMemo(() => signal(1), [filterKey]);
  const top = useRef<HTMLElement>(null);
  function turnTo(page: number) {
    wanted.value = page;
    // Focus first and without scrolling, then one deliberate scroll to the start of the list. The
    // element needs a `tabIndex` to take the focus, unless it is focusable by itself.
    top.current?.focus({ preventScroll: true });
    top.current?.scrollIntoView({ block: 'start' });
  }
  return { shown: pageOf(items, wanted.value), top, turnTo };
}
