/*
 * Draws the card for the next session: its date, its label, chips on plan, adults and children,
 * and links to check in or run it. Whether the session is today, whether check-in is done and
 * whether this device follows another decide which link stands out. Following also softens the
 * missing-plan warning and changes where the adult chips lead, because this device may not hold
 * the full plan.
 */
import { cycleDateLabel } from '../../rules/assessment/big/assessment-windows.ts';
import { presentChildren } from '../../rules/assessment/queue/present-children.ts';
import type { NextSessionStrip, SeatAdult } from '../../rules/club/sessions/session-strip.ts';
import { isCheckedIn } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { classNames } from '../../ui/class-names.ts';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './DashStrip.module.css';
import { OnDemand } from './OnDemand.tsx';

/**
 * Loaded on demand for a club with children. No failure content is passed, since the animals carry
 * no information.
 */
const loadAnimals = () => import('./DashStripAnimals.tsx');

interface DashStripProps {
  strip: NextSessionStrip;
  next: ClassSession;
  students: readonly Student[];
  today: string;
  hasChildren: boolean;
  /** The sessions come from another device. */
  isFollowing: boolean;
}

/** The next session that has not ended, and whether it is ready. */
export function DashStrip(props: DashStripProps) {
  const { strip, next, students, today, hasChildren, isFollowing } = props;
  // On any other day the to-dos come first, and in a new club the first child.
  const isDue = hasChildren && next.session_date === today;
  // The other device may have checked in.
  const isCheckInNext = isDue && !isFollowing && !isCheckedIn(next);
  // At most one button stands out. On the day itself that is Check in until check-in is done, then
  // Run the session. A following device goes straight to Run the session, and on any other day
  // both are plain.
  return (
    <Card
      tone="accent"
      class={classNames(styles.strip, hasChildren && styles.withAnimals)}
      aria-label="Next session"
      data-testid="dash-strip"
    >
      <div class={styles.session}>
        <CalendarLeaf date={next.session_date} />
        <div class={styles.words}>
          <p class={styles.eyebrow}>{next.session_date === today ? 'Today' : 'Next session'}</p>
          <h2 data-testid="dash-strip-label">{strip.label}</h2>
        </div>
        <Chips
          strip={strip}
          here={presentChildren(next, students).length}
          isFollowing={isFollowing}
        />
        <div class={styles.actions}>
          <LinkButton
            variant={isCheckInNext ? 'sun' : 'plain'}
            href={href('/checkin', { id: strip.class_session_id })}
            data-testid="dash-strip-check-in"
          >
            Check in
          </LinkButton>
          <LinkButton
            variant={isDue && !isCheckInNext ? 'sun' : 'plain'}
            href={href('/class', { session: strip.class_session_id })}
            data-testid="dash-strip-run"
          >
            Run the session
          </LinkButton>
        </div>
      </div>
      {hasChildren && (
        <OnDemand load={loadAnimals}>{({ DashStripAnimals }) => <DashStripAnimals />}</OnDemand>
      )}
    </Card>
  );
}

/**
 * Hidden from screen readers as a whole, as a picture of a calendar page.
 */
function CalendarLeaf({ date }: { date: string }) {
  // Relies on the label being weekday, day and month in that order with single spaces between
  // them; another format would put the words in the wrong rows.
  const [weekday, day, month] = cycleDateLabel(date).split(' ');
  return (
    <div class={styles.leaf} aria-hidden="true">
      <span>{weekday}</span>
      <span class={styles.day}>{day}</span>
      <span>{month}</span>
    </div>
  );
}

interface ChipsProps {
  strip: NextSessionStrip;
  /** How many children are checked in. */
  here: number;
  /**
   * Turns off the warning colour for a session without a plan and rewords it, because the plan may
   * exist on the other device.
   */
  isFollowing: boolean;
}

function Chips({ strip, here, isFollowing }: ChipsProps) {
  // The raw status decides this, and the strip's own text is shown in the other cases. The count
  // of children here is left out at 0, while the expected number stays visible.
  const isUnplanned = strip.status === 'NOT_PLANNED';
  return (
    <ul class={styles.chips} aria-label="About this class">
      <li
        class={isUnplanned && !isFollowing ? styles.warning : undefined}
        data-testid="dash-strip-status"
        data-status={strip.status}
      >
        {isUnplanned && isFollowing ? 'No plan on this device yet' : strip.status_text}
      </li>
      {strip.adults.map(adult => (
        <AdultChip
          key={adult.seat}
          adult={adult}
          sessionId={strip.class_session_id}
          isFollowing={isFollowing}
        />
      ))}
      <li title="Children in the club now" data-testid="dash-strip-expected">
        Expected {strip.expected}
      </li>
      {here > 0 && <li data-testid="dash-strip-here">{here} here</li>}
    </ul>
  );
}

interface AdultChipProps {
  /**
   * Each seat appears once in the list, as its name serves as the key of the chip.
   */
  adult: SeatAdult;
  sessionId: string;
  /**
   * Picks the target of the link: the class page when following, otherwise the schedule with its
   * adults part open.
   */
  isFollowing: boolean;
}

/** Leads to where somebody says that an adult is ill, which is on the laptop; on a phone to the tasks. */
function AdultChip({ adult, sessionId, isFollowing }: AdultChipProps) {
  const { seat, name, not_here } = adult;
  // A seat has three states. With a name it shows the name; without one but marked as not here it
  // says so, with no warning; with neither it shows a dash, the warning colour and a title that
  // names the seat.
  const isOpen = !name && !not_here;
  return (
    <li
      class={isOpen ? styles.warning : undefined}
      title={isOpen ? `Nobody is set as ${seat} for this session yet` : undefined}
      data-testid="dash-strip-adult"
    >
      <Link
        class={styles.adult}
        href={
          isFollowing
            ? href('/class', { session: sessionId })
            : href('/schedule', { session: sessionId, open: 'adults' })
        }
      >
        <b>{seat}</b> {name ?? (not_here ? 'not here' : '—')}
      </Link>
    </li>
  );
}
