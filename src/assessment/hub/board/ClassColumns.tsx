/*
 * Lays the board out by class and draws the cards bit by bit. The window's width picks one of two
 * layouts: wide has a row of heads apart from the columns, and two refs keep both at the same
 * sideways position; narrow puts each head inside its own section. `useCardLimits` turns one
 * growing count into a limit per column, and `ColumnCards` cuts its cards to that limit and sorts
 * them into now, later and absent.
 */
import { signal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { childrenText } from '../../../base/figure-text.ts';
import { sum } from '../../../base/sum.ts';
import type { BoardColumn, ShownCard } from '../../../rules/club/assess-board/board-columns.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { showWhole } from '../../../ui/show-whole.ts';
import { ClassCard } from '../../../ui/teams/ClassCard.tsx';
import { useGrowingCount } from '../../../ui/use-growing-count.ts';
import { ChildCard } from './ChildCard.tsx';
import styles from './ClassColumns.module.css';
import type { OpenBoard } from './open-board.ts';

const NO_CLASS = 'Not in a class yet';

/**
 * Shared by the whole module and read once on load, so the first render already has the right
 * layout. The listener stays for as long as the page does. With a root font of 16px the limit is
 * 1025px.
 */
const roomForColumns = matchMedia('(min-width: 64.0625rem)');
const isWide = signal(roomForColumns.matches);
roomForColumns.addEventListener('change', () => {
  isWide.value = roomForColumns.matches;
});

/** The classes side by side under heads that stay in sight; in a narrow window one under the other. */
export function ClassColumns(props: { open: OpenBoard; columns: readonly BoardColumn[] }) {
  const { open, columns } = props;
  // Both hooks must run before the early return below, or the order of hooks would change between
  // renders when the columns run empty.
  const together = useScrollTogether();
  const limits = useCardLimits(columns);
  // Without columns the board says so in words only if it does hold cards, as when a filter hides
  // them; a board with no cards draws nothing here.
  if (columns.length === 0) {
    return open.board.cards.length > 0 ? <p class={styles.nothing}>Nothing due.</p> : null;
  }
  // What scrolls sideways can't hold something that sticks to the page: the heads are a row of their own.
  return (
    <div class={isWide.value ? styles.wide : styles.narrow}>
      {isWide.value && (
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it.
        <div class={styles.heads} tabIndex={0} data-testid="assess-heads" {...together.heads}>
          {columns.map(column => (
            <ColumnHead key={column.key} column={column} />
          ))}
        </div>
      )}
      <div
        class={styles.board}
        data-testid="assess-board"
        onFocusIn={showWholeByKey}
        {...together.board}
      >
        {columns.map((column, index) => (
          <section
            key={column.key}
            class={styles.column}
            aria-label={column.team?.name ?? NO_CLASS}
            data-testid="assess-col"
            data-class={column.key}
          >
            {!isWide.value && <ColumnHead column={column} />}
            <ColumnCards open={open} cards={column.cards} limit={limits[index]!} />
          </section>
        ))}
      </div>
    </div>
  );
}

/** A column that moves under the mouse would lose its click. */
function showWholeByKey(event: FocusEvent): void {
  if (event.target instanceof Element && event.target.matches(':focus-visible')) showWhole(event);
}

/** How many cards of each column to draw by now: a large club has hundreds, those on top come first. */
function useCardLimits(columns: readonly BoardColumn[]): number[] {
  const lengths = columns.map(column => column.cards.length);
  // Side by side, columns fill row by row, so the longest sets the count for all; stacked, they
  // fill one after the other. Columns of 5, 2 and 0 cards need 5 × 3 = 15 places when wide and 7
  // when narrow.
  const places = isWide.value ? Math.max(0, ...lengths) * lengths.length : sum(lengths);
  const drawn = useGrowingCount(places, '');
  // With 6 places drawn, those three columns get a limit of 2 each when wide, and 6, 1 and -1 when
  // narrow. A limit can thus exceed the column or fall below zero.
  return lengths.map((_, index) =>
    isWide.value ? Math.ceil(drawn / lengths.length) : drawn - sum(lengths.slice(0, index)),
  );
}

function useScrollTogether() {
  const heads = useRef<HTMLDivElement>(null);
  const board = useRef<HTMLDivElement>(null);
  // The sideways position that heads and board last had in common.
  const agreed = useRef(0);
  const lead = (from: typeof heads, to: typeof heads) => () => {
    // The follower reports its move a frame later; answering that would halt a swipe.
    if (!from.current || !to.current || from.current.scrollLeft === agreed.current) return;
    to.current.scrollLeft = from.current.scrollLeft;
    // Read back from the follower, since the browser may clamp or round what was set. Say the
    // board moves to 120: the heads go to 120, and their own scroll event then finds 120 and
    // stops.
    agreed.current = to.current.scrollLeft;
  };
  return {
    heads: { ref: heads, onScroll: lead(heads, board) },
    board: { ref: board, onScroll: lead(board, heads) },
  };
}

function ColumnHead({ column: { key, team, total, cards } }: { column: BoardColumn }) {
  return (
    <div class={styles.head}>
      <ClassCard
        wide
        level={team?.level ?? null}
        team={team}
        label={NO_CLASS}
        data-testid="assess-col-head"
        data-class={key}
      >
        <span class={styles.count} data-testid="assess-col-count">
          {cards.length} of {childrenText(total)}
        </span>
      </ClassCard>
    </div>
  );
}

interface ColumnCardsProps {
  open: OpenBoard;
  cards: readonly ShownCard[];
  limit: number;
}

function ColumnCards({ open, cards, limit }: ColumnCardsProps) {
  if (cards.length === 0) return <p class={styles.nothing}>Nothing due.</p>;
  // A negative end would make `slice` count from the back and draw cards too early, hence the
  // clamp to zero.
  const drawn = cards.slice(0, Math.max(0, limit));
  const now = drawn.filter(({ card }) => card.slot === 'SESSION');
  const later = drawn.filter(({ card }) => card.slot === 'LATER' && card.here !== false);
  // Taken from the full list, not from `drawn`, so that the number in the fold's title is right.
  // The fold itself waits until the limit covers the whole column.
  const absent = cards.filter(({ card }) => card.here === false);
  const draw = (shown: ShownCard) => (
    <ChildCard key={shown.card.student_id} open={open} {...shown} />
  );
  return (
    <>
      {now.map(draw)}
      {later.length > 0 && open.board.session && (
        <h2 class={styles.later} data-testid="assess-later-head">
          Later
        </h2>
      )}
      {later.map(draw)}
      {absent.length > 0 && limit >= cards.length && (
        <Fold
          class={styles.absent}
          title={`Not here today (${absent.length})`}
          data-testid="assess-not-here"
        >
          {absent.map(draw)}
        </Fold>
      )}
    </>
  );
}
