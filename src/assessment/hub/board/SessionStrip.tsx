/*
 * Heads the board with the session it is for and two figures of progress: the current big round,
 * if there is one, and recent coverage. The strip picks its parts from what `open` holds, so it
 * also works with no session, and then says how the children are ordered instead. Figures are
 * worked out here from the loaded students and assessments. The assessment-day toggle joins in
 * only for a live session in a big round, and hands the saved session back through
 * `open.showSaved`.
 */
import { useMemo } from 'preact/hooks';
import { childrenText, countText } from '../../../base/figure-text.ts';
import { WAVE_SHORT_LABELS } from '../../../rules/assessment/big/assessment-windows.ts';
import { recentAssessmentCoverage } from '../../../rules/assessment/big/reassessment-tiers.ts';
import { waveStatusLists } from '../../../rules/assessment/big/round-status.ts';
import type { BoardSession } from '../../../rules/club/assess-board/board-session.ts';
import { namedAdultsText, seatAdults } from '../../../rules/club/sessions/session-strip.ts';
import type { Wave } from '../../../rules/model/club-constants.ts';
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

/** Which session the board is for, and how far the club has come. */
export function SessionStrip({ open }: { open: OpenBoard }) {
  // Two views of one session: `board.session` is what the board worked out, `stored` the record
  // itself. The toggle needs the record because it shows and changes a field of it, and it is
  // keyed by the session's id so that a half-finished state does not carry over to another
  // session.
  const { board, stored } = open;
  const { session } = board;
  return (
    <Card aria-label="Next session" data-testid="assess-head">
      <div class={styles.strip}>
        {session ? <SessionLines open={open} session={session} /> : <NoSession />}
        <div class={styles.figures}>
          {session?.big_round && <RoundProgress open={open} round={session.big_round} />}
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
  const { data, stored } = open;
  // Without a stored record there are no seats to read, and `Dotted` gets a falsy part in place of
  // the names.
  const adults = stored && namedAdultsText(seatAdults(stored, data.teachers, '3_ADULTS'));
  return (
    <div class={styles.session}>
      <p>
        <Dotted
          parts={[
            <b key="name" class={styles.name} data-testid="assess-session">
              {session.chosen || session.today ? 'Session' : 'Next session'}: {session.name}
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
        {!session.week1 && (
          <span data-testid="assess-capacity">
            About {childrenText(open.board.capacity)} in{' '}
            {countText(open.config.queue_window_min, 'minute')}.
          </span>
        )}{' '}
        <span data-testid="assess-checkin">
          {session.checked_in
            ? `Check-in taken: ${session.present.size} here.`
            : 'Check-in not taken yet: everyone is shown.'}
        </span>{' '}
        {!session.checked_in && (
          <Link alone href={href('/checkin', { id: session.class_session_id })}>
            Take attendance
          </Link>
        )}
      </p>
    </div>
  );
}

/**
 * Where the device follows the laptop, it cannot create a session, so it is offered the laptop's
 * list instead of the link.
 */
function NoSession() {
  return (
    <p class={styles.session} data-testid="assess-session">
      <b class={styles.name}>No session planned.</b>{' '}
      <span>
        Children are listed by who has waited longest.{' '}
        {!app.followsLaptop && (
          <Link alone href={href('/sessions/new')}>
            Create a session
          </Link>
        )}
      </span>
      {app.followsLaptop && <GetTheList />}
    </p>
  );
}

function RoundProgress({ open, round }: { open: OpenBoard; round: Wave }) {
  const { data, config, week } = open;
  // Goes through the club's students and assessments, so it is kept until one of its inputs
  // changes. `data` stands for both lists in the dependencies: new assessments must come in a new
  // `data` object.
  const { span, done, due } = useMemo(
    () => waveStatusLists(round, config, data.students, data.assessments, week),
    [round, config, data, week],
  );
  // The total is made up of the two lists, so the three numbers in the sentence always agree: 1
  // done and 2 due read as "1 of 3 done · 2 left".
  const total = done.length + due.length;
  return (
    <div class={styles.figure}>
      <p data-testid="wave-progress">
        Big assessment · {WAVE_SHORT_LABELS[round]} (weeks {span.from_week}–{span.to_week}):{' '}
        <b>{done.length}</b> of {total} done · <b>{due.length}</b> left
      </p>
      <Bar label="Done in this round" value={done.length} total={total} />
    </div>
  );
}

/**
 * Counts across the club, not just this session's children, and so is shown with or without a
 * session.
 */
function Coverage({ open: { data, week, date } }: { open: OpenBoard }) {
  const { assessed, total } = recentAssessmentCoverage(data.students, data.assessments, week, date);
  return (
    <div class={styles.figure}>
      <p data-testid="coverage">
        Assessed in the last 4 weeks: <b>{assessed}</b> of {childrenText(total)}
      </p>
      <Bar label="Assessed in the last 4 weeks" value={assessed} total={total} />
    </div>
  );
}

/** A bar without an end would be drawn full. */
function Bar({ label, value, total }: { label: string; value: number; total: number }) {
  // With nobody to count, 0 of 0 becomes 0 of 1: an empty bar. From a total of 1 upwards the
  // maximum is the total itself.
  return <ProgressBar label={label} value={value} max={Math.max(1, total)} />;
}
