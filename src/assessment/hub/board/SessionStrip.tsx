import { useMemo } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { childrenText, countText, listText } from '../../../base/figure-text.ts';
import {
  cycleDateLabel,
  WAVE_SHORT_LABELS,
} from '../../../rules/assessment/big/assessment-windows.ts';
import { recentAssessmentCoverage } from '../../../rules/assessment/big/reassessment-tiers.ts';
import { roundUnderWay } from '../../../rules/assessment/big/round-under-way.ts';
import {
  hasNoPlacementChecks,
  neverPlaced,
  placementTurnsText,
  waitingListText,
  waitingRoundText,
} from '../../../rules/assessment/hub/assessment-blocks.ts';
import { weeksToRound } from '../../../rules/assessment/queue/placed-again.ts';
import {
  expectedChildren,
  presentChildren,
} from '../../../rules/assessment/queue/present-children.ts';
import { askedChecks } from '../../../rules/club/assess-board/asked-checks.ts';
import { isBigOfSession } from '../../../rules/club/assess-board/assess-todo.ts';
import type { BoardSession } from '../../../rules/club/assess-board/board-session.ts';
import { placedAgainIn } from '../../../rules/club/assess-board/session-turns.ts';
import {
  type UrgentChecks,
  urgentChecks,
  urgentChecksText,
} from '../../../rules/club/assess-board/urgent-checks.ts';
import { wayToRun } from '../../../rules/club/sessions/session-days.ts';
import { namedAdultsText, seatAdults } from '../../../rules/club/sessions/session-strip.ts';
import { presentIds } from '../../../rules/model/attendance-weeks.ts';
import { namesById } from '../../../rules/model/child-names.ts';
import { dateHere } from '../../../shell/date-here.ts';
import { isTouchDevice } from '../../../shell/device.ts';
import { GetTheList } from '../../../shell/phones/GetTheList.tsx';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session as app } from '../../../shell/session/session.ts';
import { Dotted } from '../../../ui/Dotted.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { ProgressBar } from '../../../ui/status/ProgressBar.tsx';
import { AssessmentDayToggle } from './AssessmentDayToggle.tsx';
import type { OpenBoard } from './open-board.ts';
import styles from './SessionStrip.module.css';

const NEXT_NAMED = 3;

/** Which session the board is for, and how far the club has come. */
export function SessionStrip({ open }: { open: OpenBoard }) {
  const { board, stored } = open;
  const { session } = board;
  return (
    <Card aria-label="Next session" data-testid="assess-head">
      <div class={styles.strip}>
        {session ? <SessionLines open={open} session={session} /> : <NoSession />}
        <div class={styles.figures}>
          {session && board.round && <RoundProgress open={open} week={board.round.week} />}
          <Coverage open={open} />
        </div>
      </div>
      {session?.big_round && session.live && stored && (
        <AssessmentDayToggle
          key={stored.class_session_id}
          session={stored}
          onSaved={open.showSaved}
        />
      )}
    </Card>
  );
}

function SessionLines({ open, session }: { open: OpenBoard; session: BoardSession }) {
  const { staff_mode = '3_ADULTS', teachers } = open.data;
  const seats = open.stored ? seatAdults(open.stored, teachers, staff_mode) : [];
  // Whoever is marked absent may have said so beforehand.
  const isDatedAhead = !session.live && !!open.stored && presentIds(open.stored).size > 0;
  const adults = namedAdultsText(seats);
  // A phone is not told whether the laptop's session has begun.
  const mayBegin = !isTouchDevice() && app.can('assessment.run');
  const toRun = open.stored && wayToRun(open.stored, new Date(), mayBegin);
  return (
    <div class={styles.session}>
      <p>
        <Dotted
          parts={[
            <b key="name" class={styles.name} data-testid="assess-session">
              {session.chosen && !session.today ? 'Session' : 'Next session'}: {session.name}
            </b>,
            adults && (
              <span class="muted" data-testid="assess-adults">
                {adults}
              </span>
            ),
          ]}
        />
      </p>
      <p>
        {!session.week1 && <Capacity open={open} />}{' '}
        <span data-testid="assess-checkin">
          {isDatedAhead
            ? `Children are marked, but the day is still to come. ${dateHere()}`
            : checkInText(open, session)}
        </span>{' '}
        {!session.checked_in && !isDatedAhead && (
          <Link
            alone
            href={href('/checkin', { id: session.class_session_id })}
            data-testid="assess-take-attendance"
          >
            Take attendance
          </Link>
        )}{' '}
        {toRun && (
          <Link
            alone
            href={href('/class', { session: session.class_session_id })}
            data-testid="assess-back-to-run"
          >
            {toRun}
          </Link>
        )}
      </p>
    </div>
  );
}

function checkInText({ stored, data }: OpenBoard, { checked_in }: BoardSession): string {
  if (!checked_in) return 'Check-in not taken yet: everyone is shown.';
  return `Check-in taken: ${presentChildren(stored!, data.students).length} here.`;
}

/** How many there is time for, and why children who have a level are on the list, too. */
function Capacity({ open }: { open: OpenBoard }) {
  const { board, data, stored } = open;
  // On an assessment day the adults assess, whatever the plan says.
  const plan = stored?.assessment_day ? null : data;
  const due = board.cards
    .filter(({ slot, status }) => slot === 'SESSION' && status !== 'DONE')
    .flatMap(({ todos }) => todos);
  const placements = due.filter(({ kind }) => kind === 'PLACEMENT');
  // The list has room for a few, and whoever came after it was made is not on it.
  const children = stored ? expectedChildren(stored, data.students) : [];
  const newHere = board.cards
    .filter(({ expected, status }) => expected && status !== 'DONE')
    .flatMap(({ todos }) => todos)
    .filter(({ kind, is_first }) => kind === 'PLACEMENT' && is_first);
  const urgent = useMemo(
    () =>
      urgentChecks(stored!, {
        ...data,
        config: open.config,
        askedChecks: askedChecks({ ...data, cohort: open.club }, localDate()),
      }),
    [data],
  );
  const dueForBig = new Set(due.filter(isBigOfSession).map(todo => todo.student_id));
  const withoutBig = children.filter(child => !dueForBig.has(child.student_id));
  const turns = {
    newChildren: newHere.length,
    longAgo: stored
      ? placedAgainIn(withoutBig, { ...data, config: open.config }, stored).length
      : 0,
    dueForBig: dueForBig.size,
    toRound: weeksToRound(open.config, open.week),
    urgent: urgentChecksText(urgent, namesById(data.students)),
    hasOthers: placements.some(todo => todo.can_wait && !urgent.has(todo.student_id)),
  };
  const inRound = due.filter(({ reason }) => reason === 'BIG_ROUND').length;
  const newChildren = neverPlaced(withoutBig).length;
  const waiting =
    inRound > 0
      ? waitingRoundText(plan)
      : placements.length + newChildren + turns.dueForBig + urgent.size > 0 &&
        waitingListText(plan, { ...turns, newChildren });
  // In a round all take the big assessment within its weeks, not a few in each session.
  const order = inRound > 0 ? null : placementTurnsText(turns);
  // The plan has no time for checks, and nobody waits for one that it should have.
  if (!waiting && hasNoPlacementChecks(plan)) return null;
  return (
    <span data-testid="assess-capacity">
      {waiting || `About ${childrenText(board.capacity)} in ${countText(board.minutes, 'minute')}.`}
      {!waiting && order && ` ${order}`}
      {/* Nobody's turn has come where all can wait. */}
      {inRound === 0 && turns.newChildren === 0 && (!waiting || turns.longAgo > 0) && (
        <LongestWait open={open} named={urgent} />
      )}
    </span>
  );
}

/** The cards stand by class: whoever took the first ones each time would never come to the last class. */
function LongestWait({ open, named }: { open: OpenBoard; named: UrgentChecks }) {
  const { board, data } = open;
  const cards = new Map(board.cards.map(card => [card.student_id, card]));
  const waiting = board.placed_next.flatMap(id => {
    const card = cards.get(id);
    return card?.slot === 'SESSION' && card.status === 'TODO' && !named.has(id) ? card : [];
  });
  const classes = new Set(waiting.map(card => card.class_id));
  if (classes.size < 2 || waiting.length <= NEXT_NAMED) return null;
  const names = namesById(data.students);
  const next = listText(waiting.slice(0, NEXT_NAMED).map(card => names.get(card.student_id) ?? ''));
  // "Amara C." brings its own full stop.
  return <b> Next: {next.endsWith('.') ? next : `${next}.`}</b>;
}

function NoSession() {
  return (
    <p class={styles.session} data-testid="assess-session">
      <b class={styles.name}>No session planned.</b> {isTouchDevice() && `${dateHere()} `}
      <span>
        Children are listed by who has waited longest.{' '}
        <Link alone href={href('/sessions/new')} data-testid="assess-create-session">
          Create a session
        </Link>
      </span>
      {app.followsLaptop && <GetTheList />}
    </p>
  );
}

function RoundProgress({ open, week }: { open: OpenBoard; week: number }) {
  const { data, config } = open;
  const round = useMemo(
    () => roundUnderWay(config, week, data.students, data.assessments),
    [config, data, week],
  );
  if (!round) return null;
  const { wave, span, done, due } = round;
  const total = done.length + due.length;
  const { from_week: first, to_week: last } = span;
  const weeks = first === last ? `week ${first}` : `weeks ${first}–${last}`;
  return (
    <div class={styles.figure}>
      <p data-testid="wave-progress">
        Big assessment · {WAVE_SHORT_LABELS[wave]} ({weeks}): <b>{done.length}</b> of {total} done ·{' '}
        <b>{due.length}</b> left
      </p>
      <Bar label="Done in this round" value={done.length} total={total} />
    </div>
  );
}

function Coverage({ open: { data, week, date } }: { open: OpenBoard }) {
  const { assessed, total } = recentAssessmentCoverage(data.students, data.assessments, week, date);
  return (
    <div class={styles.figure}>
      <p data-testid="coverage">
        Assessed in the last 4 weeks: <b>{assessed}</b> of {childrenText(total)}
        {/* The cards count up to today. */}
        {date > localDate() && ` (up to ${cycleDateLabel(date)})`}
      </p>
      <Bar label="Assessed in the last 4 weeks" value={assessed} total={total} />
    </div>
  );
}

/** A bar without an end would be drawn full. */
function Bar({ label, value, total }: { label: string; value: number; total: number }) {
  return <ProgressBar label={label} value={value} max={Math.max(1, total)} />;
}
