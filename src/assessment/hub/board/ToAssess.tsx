import { signal, useSignal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { isFirstHalfOver } from '../../../rules/assessment/queue/first-half.ts';
import { blockHalfOf } from '../../../rules/club/assess-board/assess-board.ts';
import { type BoardFilter, boardColumns } from '../../../rules/club/assess-board/board-columns.ts';
import type { BoardSession } from '../../../rules/club/assess-board/board-session.ts';
import { withoutRehearsal } from '../../../rules/club/run/rehearsal.ts';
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
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { BoardFilters, filtersOf } from './BoardFilters.tsx';
import { ClassColumns, isWide } from './ClassColumns.tsx';
import { type BoardSource, type OpenBoard, useBoardRecords, useOpenBoard } from './open-board.ts';
import { SessionStrip } from './SessionStrip.tsx';
import { HALF_NAMES } from './week-one-lists.ts';

const NotAssessedYet = lazyPart(async () => (await import('./NotAssessedYet.tsx')).NotAssessedYet);

const TITLE = 'To assess';

/** Outlives the page, which an adult leaves and comes back to with each child. */
const lastFilter = signal<LastFilter | null>(null);

interface LastFilter {
  place: string;
  filter: BoardFilter;
  /** Whether the session had left its first half behind. */
  isLate: boolean;
}

/** Who is due for which assessment in one class session, class by class. */
export function ToAssess() {
  // Whoever comes for one child has to find it, whatever was filtered before.
  useMemo(() => {
    if (router.query.has('student')) lastFilter.value = null;
  }, []);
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
  const blockId = router.query.get('block');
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

function Board(source: BoardSource) {
  const open = useOpenBoard(source);
  const { board, data, failure, ownList, stored } = open;
  const { session } = board;
  const place = `${app.teacher?.teacher_id} ${session?.class_session_id}`;
  const now = new Date();
  const isLate = stored ? isFirstHalfOver(withoutRehearsal(stored, now), now.toISOString()) : false;
  const last = lastFilter.value?.place === place ? lastFilter.value : null;
  // Whoever chose the first half while it ran goes on with the second.
  const hasMovedOn = last?.filter === 'HALF1' && isLate && !last.isLate;
  const pressed = hasMovedOn ? 'HALF2' : (last?.filter ?? 'ALL');
  const filters = filtersOf(session);
  // From a block of the plan, its half alone is shown.
  const filter = filters.includes(pressed) ? pressed : 'ALL';
  const half = blockHalfOf(session);
  // The way back from a child leads to the whole session.
  useEffect(() => {
    if (half) lastFilter.value = { place, filter: half === 1 ? 'HALF1' : 'HALF2', isLate };
  }, [place, half]);
  const isHalf = filter === 'HALF1' || filter === 'HALF2';
  const columns = useMemo(
    () => boardColumns(board, data.teams, data.students, filter, ownList),
    [board, filter, ownList],
  );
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
          lastFilter.value = { place, filter: next, isLate };
        }}
      >
        {isWide.value && <PaperHint open={open} />}
      </BoardFilters>
      {isWide.value && <UpdateRow open={open} />}
      {board.cards.length === 0 && (
        <EmptyState
          icon="check"
          title="Nobody is due for an assessment right now."
          data-testid="assess-empty"
        />
      )}
      {isHalf && session?.lists.length === 0 && (
        <Alert tone="info" data-testid="assess-no-halves">
          Nobody is in a half yet: the halves are made after check-in.
        </Alert>
      )}
      <ClassColumns open={open} columns={columns} />
      {/* On a phone they would push the first child out of sight. */}
      {!isWide.value && <UpdateRow open={open} />}
      {!isWide.value && <PaperHint open={open} />}
      {session?.week1 && <NotAssessedYet open={open} session={session} />}
    </>
  );
}

/** The card that was pressed may be far down the page. */
function Failure({ text }: { text: string }) {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => place.current?.scrollIntoView({ block: 'nearest' }), [text]);
  return (
    <div ref={place}>
      <Alert tone="alert">{text}</Alert>
    </div>
  );
}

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
        onClick={() => {
          lastFilter.value = null;
        }}
        data-testid="assess-from-all"
      >
        Show both halves
      </Link>
    </p>
  );
}

/** The start of a placement or a big assessment leads to its paper sheet. */
function PaperHint({ open }: { open: OpenBoard }) {
  const withSheet = open.board.cards.find(
    ({ status, todos }) => status === 'TODO' && todos[0]!.kind !== 'SKILL',
  );
  if (!withSheet || !app.can('assessment.run')) return null;
  return (
    <small class="muted small" data-testid="assess-paper">
      Marked on paper? Press “{open.actionOf(withSheet, withSheet.todos[0]!).label}”, then “Enter
      from a paper sheet”.
    </small>
  );
}

function UpdateRow({ open }: { open: OpenBoard }) {
  const isUpdated = useSignal(false);
  const { session } = open.board;
  // Children put on the list of a session that has ended would count as having missed their turn.
  const isRunning = session?.today && session.has_snapshot && !session.week1 && !session.ended;
  if (!isRunning || app.followsLaptop || !app.can('assessment.run')) return null;
  return (
    <div class="row">
      <Button
        icon="refresh"
        disabled={open.isBusy}
        onClick={() => {
          isUpdated.value = false;
          open.updateList(() => {
            isUpdated.value = true;
          });
        }}
        data-testid="assess-update"
      >
        Update the list
      </Button>
      <small class="muted small">
        Children came late or check-in changed? This keeps the children already started and fills
        the rest again.
      </small>
      {/* Often nothing in the list changes. */}
      <span role="status">{isUpdated.value && <StatusPill tone="good">✓ Updated</StatusPill>}</span>
    </div>
  );
}
