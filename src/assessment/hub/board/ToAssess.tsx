import { signal, useSignal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { onlyTestHalf } from '../../../rules/assessment/hub/assessment-blocks.ts';
import { isFirstHalfOver } from '../../../rules/assessment/queue/first-half.ts';
import { blockHalfOf } from '../../../rules/club/assess-board/assess-board.ts';
import { type BoardFilter, boardColumns } from '../../../rules/club/assess-board/board-columns.ts';
import type { BoardSession } from '../../../rules/club/assess-board/board-session.ts';
import { withoutRehearsal } from '../../../rules/club/run/rehearsal.ts';
import { hasMarksOfOthers } from '../../../rules/club/sessions/club-days.ts';
import { lacksSessionToday } from '../../../rules/club/sessions/missing-session.ts';
import { seatInSession } from '../../../rules/club/sessions/session-adults.ts';
import { adultNameKey } from '../../../rules/model/adult-names.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { AdultNamesake } from '../../../shell/phones/AdultNamesake.tsx';
import { GetTheList, OldListAlert } from '../../../shell/phones/NewerList.tsx';
import { OtherDaysSession } from '../../../shell/phones/OtherDaysSession.tsx';
import {
  followsAnotherDevice,
  lacksCheckIn,
  otherDeviceName,
} from '../../../shell/phones/other-device.ts';
import { SendResults, useUnsentResults } from '../../../shell/phones/SendResults.tsx';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { mayOpenPath } from '../../../shell/session/permissions.ts';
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
import { SuspectedGaps } from './SuspectedGaps.tsx';
import { WaitingForClass } from './WaitingForClass.tsx';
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
  const unsent = useUnsentResults(followsAnotherDevice(open.device));
  const isWorkDone = !hasChildLeft(open);
  // On a phone without today's session, that alert leads to the newer list.
  const hasWayToList =
    session?.chosen && lacksSessionToday(data.sessions, localDate(), open.device.club.start_date);
  return (
    <>
      <SessionStrip open={open} />
      {isWorkDone && <SendResults count={unsent} />}
      {session?.chosen && stored && (
        <OtherDaysSession device={open.device} shown={stored} path="/assessment" />
      )}
      {session && !hasWayToList && <OldListAlert device={open.device} />}
      {!followsAnotherDevice(open.device) && <WaitingForClass {...data} />}
      {stored && <AdultNamesake device={open.device} shown={stored} />}
      <SharedOnLaptop open={open} />
      <WithoutList open={open} />
      <TestsOnPaper open={open} />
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
      {filter === 'SKILL' && <SuspectedGaps open={open} />}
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
      {!isWorkDone && <SendResults count={unsent} />}
      {session?.week1 && <NotAssessedYet open={open} session={session} />}
    </>
  );
}

/** Whether one who is here still waits for the signed-in adult. */
function hasChildLeft({ board, ownList }: OpenBoard): boolean {
  return [...board.cards, ...board.ofOtherHalf].some(
    ({ slot, here, status, half_seat }) =>
      slot === 'SESSION' &&
      here !== false &&
      (status === 'TODO' || status === 'IN_PROGRESS') &&
      (!ownList || !half_seat || half_seat === ownList),
  );
}

/** On the first day a phone with a check-in of its own could give both adults the same child, or neither. */
function SharedOnLaptop({ open }: { open: OpenBoard }) {
  const { board, data, stored, device, isAlone } = open;
  const { session } = board;
  const isToday = session?.week1 && session.today && !session.ended;
  if (!isToday || isAlone || !stored || !followsAnotherDevice(device)) return null;
  if (hasMarksOfOthers(stored, device.deviceId)) return null;
  const other = otherDeviceName();
  if (!lacksCheckIn(device, stored, data.students)) {
    return (
      <Alert tone="info" data-testid="assess-shared-on-laptop">
        If check-in was taken on {other}, too, ask the adult there which children are yours.
      </Alert>
    );
  }
  return (
    <Alert tone="careful" actions={<GetTheList />} data-testid="assess-shared-on-laptop">
      The check-in on {other} decides who tests which children, and it is not on this device yet.
      Get {other}’s list, or ask the adult there which children are yours.
    </Alert>
  );
}

/** A fourth adult who takes the first child on the board would test the same one as A1. */
function WithoutList({ open }: { open: OpenBoard }) {
  const { board, data, stored, device, ownList } = open;
  const { session } = board;
  const lists = stored?.baseline_waves ?? [];
  const isToday = session?.week1 && session.today && !session.ended;
  if (!isToday || !stored || lists.length === 0 || !lists.every(open.adultOfList)) return null;
  if (!app.teacher || !app.can('assessment.run')) return null;
  if (ownList || !hasChildLeft(open)) return null;
  // The laptop may have one.
  if (lacksCheckIn(device, stored, data.students)) return null;
  const isFollowing = followsAnotherDevice(device);
  const mayGetList = seatInSession(stored, app.teacher.teacher_id, data.teachers) !== null;
  // Every seat that tests gets a list, once the device that makes them knows its adult: this one leads the rest of
  // the class.
  const isLastPart =
    lists.every(({ wave }) => wave === 2) || onlyTestHalf(stored.club_plan) !== null;
  if (mayGetList && (isLastPart || !isFollowing)) return null;
  // Whoever the other device knows by this name is marked as away there.
  const ownName = adultNameKey(app.teacher.display_name);
  const isKnown = stored.adult_names?.some(({ name }) => adultNameKey(name) === ownName);
  // Without its check-in, the other device and those who use it may be away.
  const isLaptopHere = hasMarksOfOthers(stored, device.deviceId);
  const mayChange = !isFollowing || (mayGetList && !isLaptopHere);
  const changeAdults = mayChange && (
    <LinkButton
      size="small"
      href={href('/schedule', { session: stored.class_session_id, open: 'adults' })}
    >
      Change the adults
    </LinkButton>
  );
  return (
    <Alert tone="info" actions={changeAdults} data-testid="assess-without-list">
      You have no list of your own today. Test children from the end of another adult’s list, and
      tell them which.
      {!isFollowing &&
        ' Is that adult away today? Take their place under “Change the adults”: the list is then yours.'}
      {mayGetList &&
        (isLaptopHere
          ? ` Or get one: an admin adds you on ${otherDeviceName()} under Settings › Teachers and opens “To assess” there. Then get its list.`
          : ' Is that adult away today? Choose who is here under “Change the adults”: they then share the children.')}
      {isFollowing && !mayGetList && !isKnown && mayOpenPath('/settings/teachers') && (
        <>
          {' '}
          Is one of the lists yours, under another name? Change your name on this device to that
          one: <Link href={href('/settings/teachers')}>Settings › Teachers</Link>
        </>
      )}
    </Alert>
  );
}

/** An admin who has a seat gets children to test like the others, but can't open a test. */
function TestsOnPaper({ open: { board, isTester } }: { open: OpenBoard }) {
  if (!isTester || !board.session?.today || board.session.ended || app.can('assessment.run')) {
    return null;
  }
  return (
    <Alert tone="info" data-testid="assess-on-paper">
      Your role (Admin) can’t start tests here. Test on paper: take a record sheet for each child,
      and give it to a teacher, who types it in.
    </Alert>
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
  if (!isRunning || !app.can('assessment.run')) return null;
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
