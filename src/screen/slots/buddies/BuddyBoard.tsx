/*
 * Draws the seating board for paired reading, or a short swap notice in its place. The board
 * counts the groups, asks for a grid that holds them, and gives each labelled group a seat with
 * its buddy's shape and caption and one shape for each reader. Beside the seats stand the fixed
 * three-step routine, the turn-taking panel and, when check-in data comes, the names for each
 * adult. Nothing is remembered between renders; the props decide it all.
 */
import { type BandRow, bandEntryClassNames } from '../../../rules/club/classes/band-rows.ts';
import {
  type BuddyMark,
  type BuddySeats,
  buddyGridLayout,
  labelBuddyGroups,
} from '../../../rules/course/buddies/buddy-board.ts';
import type { QuickCheckSeats } from '../../../rules/course/buddies/quick-checks.ts';
import type { BuddySlot } from '../../../rules/screen/club/stage-slot.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon, type IconName } from '../../../ui/Icon.tsx';
import { BuddyShape } from '../../../ui/teams/BuddyShape.tsx';
import { bandShapeName } from '../../../ui/teams/band-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import look from '../pieces/look.module.css';
import styles from './BuddyBoard.module.css';

/**
 * The slot's fields come in as props without their `kind`, which has done its work once this
 * component is chosen.
 */
interface BuddyBoardProps extends Omit<BuddySlot, 'kind'> {
  swap?: boolean;
}

/**
 * Shown in this order, with the numbers written into the names, so moving an entry means
 * renumbering it too. The names also serve as list keys and must stay distinct.
 */
const ROUTINE: readonly { name: string; line: string; icon: IconName }[] = [
  { name: '1. PAUSE', line: 'Count to 5 in your head.', icon: 'pause' },
  {
    name: '2. PROMPT',
    line: 'Point to the sound buttons. Two times at most. Not the picture.',
    icon: 'point',
  },
  { name: '3. PRAISE', line: 'Say what they did well.', icon: 'star' },
];

/** Where the reading buddies sit, told in shapes: nobody can read here who reads with whom. */
export function BuddyBoard({
  seats,
  withA3 = false,
  standsInForA3,
  swap = false,
  checkin,
  bands = [],
}: BuddyBoardProps) {
  // The swap notice replaces the whole board, so seats, routine and check-in names are gone from
  // the page while it is up.
  if (swap) {
    return (
      <div class={styles.swap} data-testid="buddy-swap-screen">
        <SwapMark />
        <h1>Swap who reads</h1>
        <p>The other one reads now.</p>
      </div>
    );
  }

  // The extra adult takes up a cell like any group: five groups with `withA3` ask for a grid of
  // six. Without the added one, the last seat would have no place reckoned for it.
  const { cols, rows, scale } = buddyGridLayout(seats.length + (withA3 ? 1 : 0));
  return (
    <div class={styles.board} data-testid="buddy-board">
      <div class={styles.main}>
        <h1>Buddy Reading Pairs</h1>
        <ul
          class={styles.seats}
          style={{ '--cols': cols, '--rows': rows, '--scale': scale }}
          data-testid="buddy-seats"
          data-cols={cols}
          data-rows={rows}
          aria-label="Where to sit"
        >
          {labelBuddyGroups(seats).map(seat => (
            <BuddySeat key={seat.label} {...seat} caption={captionOf(seat.buddy, bands)} />
          ))}
          {withA3 && (
            <li class={styles.seat} data-testid="buddy-seat-a3">
              <b class={styles.label}>{standsInForA3}</b>
              <span class={styles.adult}>
                <Icon name="students" />
              </span>
            </li>
          )}
        </ul>
        <ol class={styles.routine} data-testid="buddy-ppp">
          {ROUTINE.map(({ name, line, icon }) => (
            <li key={name}>
              <b>
                <Icon name={icon} />
                {name}
              </b>
              {line}
            </li>
          ))}
        </ol>
      </div>
      <aside class={styles.side} aria-label="Take turns">
        <div class={classNames(look.panel, styles.turns)}>
          <SwapMark />
          <p data-testid="buddy-turns">Take turns: swap who reads when your teacher says.</p>
        </div>
        {checkin && <QuietCorner checkin={checkin} />}
      </aside>
    </div>
  );
}

/**
 * The circle is no band and has no row to look up, so its caption is fixed. A band without a row
 * gives null, and its seat then shows the shape alone.
 */
function captionOf(buddy: BuddyMark, bands: readonly BandRow[]): string | null {
  if (buddy === 'CIRCLE') return 'Book Circle';
  const row = bands.find(({ band }) => band === buddy);
  return row ? bandEntryClassNames(row) : null;
}

function BuddySeat({
  label,
  buddy,
  readers,
  caption,
}: BuddySeats & { label: string; caption: string | null }) {
  // The plus sign comes only with at least one reader, so a buddy alone has nothing dangling after
  // it. Readers are keyed by position because two of them may bear the same mark. A caption of ten
  // characters stays unwrapped, while one of eleven gets the wrapping style.
  return (
    <li
      class={styles.seat}
      data-testid="buddy-seat"
      data-track={buddy === 'CIRCLE' ? 'MENTOR' : buddy}
      data-label={label}
      data-buddy={bandShapeName(buddy)}
      data-readers={readers.length}
    >
      <b class={styles.label} data-testid="buddy-seat-num">
        {label}
      </b>
      <FitText of={`${caption} ${readers.length}`} class={styles.group}>
        <div class={styles.shapes}>
          <BuddyShape team={buddy} {...(caption && { label: caption })} />
          {caption && (
            <span
              class={classNames(
                styles.caption,
                (buddy === 'CIRCLE' || caption.length > 10) && styles.wraps,
              )}
              data-testid="buddy-seat-team"
            >
              {caption}
            </span>
          )}
          {readers.length > 0 && <span class={styles.plus}>+</span>}
          {readers.map((reader, index) => (
            <BuddyShape key={index} team={reader} />
          ))}
        </div>
      </FitText>
    </li>
  );
}

function QuietCorner({ checkin }: { checkin: QuickCheckSeats<string> }) {
  // An adult with an empty list gets no line: with names for A2 only, A2 stands alone. The order
  // is A1 before A2, whatever the order of the data.
  const adults = (['A1', 'A2'] as const).filter(adult => checkin[adult].length > 0);
  // The whole check-in goes into `of` as JSON, so the string differs as soon as a name is added,
  // dropped or moved to the other adult.
  return (
    <section class={classNames(look.panel, styles.corner)} data-testid="buddy-checkin">
      <h2>Quiet Check-in Corner</h2>
      <FitText of={JSON.stringify(checkin)} class={styles.names}>
        {adults.map(adult => (
          <p key={adult}>
            <b>{adult}</b>
            <span data-testid="buddy-checkin-names">{checkin[adult].join(', ')}</span>
          </p>
        ))}
      </FitText>
    </section>
  );
}

/**
 * Two curved arrows in two colours, each running towards the other's side. It is hidden from
 * screen readers because the words beside it already tell of the swap.
 */
function SwapMark() {
  return (
    <svg class={styles.mark} viewBox="0 0 120 100" aria-hidden="true">
      <path stroke="var(--mark-vowel)" d="M18 44 C22 8 84 0 102 38 M82 35 L103 41 L110 20" />
      <path stroke="var(--mark-consonant)" d="M102 58 C98 92 36 100 18 64 M38 67 L17 61 L10 82" />
    </svg>
  );
}
