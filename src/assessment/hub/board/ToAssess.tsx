/*
 * Turns the club and the address into one session's list of due assessments. `ClubBoard` takes the
 * session and the block from the address and reads the records; once there is data, `Board` passes
 * it to `useOpenBoard` and hands the result to the strip, the update row, the class columns and
 * the week-one list. They therefore share one board, one busy state and one failure. The pressed
 * filter is the only state kept here, and it changes which columns are built, not what is read.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { blockHalfOf } from '../../../rules/club/assess-board/assess-board.ts';
import { type BoardFilter, boardColumns } from '../../../rules/club/assess-board/board-columns.ts';
import type { BoardSession } from '../../../rules/club/assess-board/board-session.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { session as app } from '../../../shell/session/session.ts';
import { WithClub } from '../../../shell/WithClub.tsx';
import { Button } from '../../../ui/buttons/Button.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { EmptyState } from '../../../ui/status/EmptyState.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import { BoardFilters, filtersOf } from './BoardFilters.tsx';
import { ClassColumns } from './ClassColumns.tsx';
import { type BoardSource, type OpenBoard, useBoardRecords, useOpenBoard } from './open-board.ts';
import { SessionStrip } from './SessionStrip.tsx';
import { HALF_NAMES } from './week-one-lists.ts';

/**
 * A dynamic import, so its code is fetched apart from this page. It is rendered only for a
 * week-one session that has been checked in.
 */
const NotAssessedYet = lazyPart(async () => (await import('./NotAssessedYet.tsx')).NotAssessedYet);

const TITLE = 'To assess';

/** Who is due for which assessment in one class session, class by class. */
export function ToAssess() {
  return (
    <WithClub title={TITLE} icon="assess">
      {club => <ClubBoard club={club} />}
    </WithClub>
  );
}

function ClubBoard({ club }: { club: Cohort }) {
  // With each reading: the date may be set right, or midnight pass, while the page is open.
  const today = localDate();
  const records = useBoardRecords(club, router.query.get('session'));
  // The block takes no part in the read. Changing it in the address builds the board again from
  // the records already loaded, while another session id starts a new read.
  const blockId = router.query.get('block');
  // Old data outranks a failure: with both set, the board stays and `Board` shows the failure
  // above it. The full-page alert is for a failure with nothing to show, and the spinner for
  // neither.
  const { value: data, failure } = records;
  const tryAgain = (
    <Button size="small" data-testid="read-again" onClick={records.read}>
      Try again
    </Button>
  );
  return (
    <div class="page">
      <PageHeader title={TITLE} underTabs />
      {data && <Board {...{ club, records, data, blockId, today }} />}
      {!data && !failure && <Loading />}
      {!data && failure && (
        <Alert tone="alert" actions={tryAgain}>
          Could not open the list: {failure}
        </Alert>
      )}
    </div>
  );
}

/**
 * Rendered only when `data` is there, so the hooks below can count on loaded records.
 */
function Board(source: BoardSource) {
  const open = useOpenBoard(source);
  const { board, data, failure } = open;
  const { session } = board;
  // Keeps the chip as pressed, even when the session shown does not offer it. If a half was
  // pressed and the next session has no halves, `filter` becomes `ALL`; go back to a session with
  // halves and the pressed one applies again.
  const pressed = useSignal<BoardFilter>('ALL');
  const filters = filtersOf(session);
  // The chips of the halves may have gone with the session that had them.
  const filter = filters.includes(pressed.value) ? pressed.value : 'ALL';
  // `board` stands in for `data` in the dependencies: `useOpenBoard` builds a new board whenever
  // `data` changes, so teams and students cannot lag behind.
  const columns = useMemo(
    () => boardColumns(board, data.teams, data.students, filter),
    [board, filter],
  );
  // The unknown-session alert needs both a session id in the data and a board session that is
  // missing or not marked `chosen`. Without an id the next session is simply the normal list, and
  // nothing is said.
  return (
    <>
      <SessionStrip open={open} />
      {data.sessionId && !session?.chosen && (
        <Alert tone="careful" data-testid="assess-unknown-session">
          That session is not on this device. This is the list for the next session.
        </Alert>
      )}
      {failure && <Failure text={failure} />}
      {session && <FromBlock session={session} />}
      <BoardFilters
        data={data}
        filters={filters}
        value={filter}
        onValue={next => {
          pressed.value = next;
        }}
      />
      <UpdateRow open={open} />
      {board.cards.length === 0 && (
        <EmptyState
          icon="check"
          title="Nobody is due for an assessment right now."
          data-testid="assess-empty"
        />
      )}
      <ClassColumns open={open} columns={columns} />
      {session?.week1 && session.checked_in && <NotAssessedYet open={open} session={session} />}
    </>
  );
}

/** The card that was pressed may be far down the page. */
function Failure({ text }: { text: string }) {
  const place = useRef<HTMLDivElement>(null);
  // Runs when the alert first appears and when its text changes, not with other renders. `nearest`
  // leaves the page where it is if the alert is already in view.
  useEffect(() => place.current?.scrollIntoView({ block: 'nearest' }), [text]);
  return (
    <div ref={place}>
      <Alert tone="alert">{text}</Alert>
    </div>
  );
}

/**
 * The link names the session but no block, so following it drops the block from the address and
 * the same session is shown undivided. If `blockHalfOf` gives no half, only the label of the block
 * is shown.
 */
function FromBlock({ session }: { session: BoardSession }) {
  if (!session.from) return null;
  const half = blockHalfOf(session);
  return (
    <p class="row" data-testid="assess-from">
      <span>
        From: <b>{session.from.label}</b>
        {half && ` · ${HALF_NAMES[half]}`}
      </span>{' '}
      <Link
        class="tap-link"
        href={href('/assessment', { session: session.class_session_id })}
        data-testid="assess-from-all"
      >
        Show both halves
      </Link>
    </p>
  );
}

function UpdateRow({ open }: { open: OpenBoard }) {
  const { session } = open.board;
  // Children put on the list of a session that has ended would count as having missed their turn.
  const isRunning = session?.today && session.has_snapshot && !session.week1 && !session.ended;
  // `isRunning` is undefined when the board has no session, which hides the row as well. A device
  // that follows the laptop never gets the button, whatever the adult's rights.
  if (!isRunning || app.followsLaptop || !app.can('assessment.run')) return null;
  // `isBusy` covers saves and launches alike, so the list cannot be filled again from here while a
  // child's assessment is being started.
  return (
    <div class="row">
      <Button
        icon="refresh"
        disabled={open.isBusy}
        onClick={open.updateList}
        data-testid="assess-update"
      >
        Update the list
      </Button>
      <small class="muted small">
        Children came late or check-in changed? This keeps the children already started and fills
        the rest again.
      </small>
    </div>
  );
}
