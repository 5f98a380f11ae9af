import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { AssessmentDayToggle } from '../../assessment/hub/board/AssessmentDayToggle.tsx';
import { useUrgentChecks } from '../../assessment/hub/use-urgent-checks.ts';
import { localDate } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import {
  AGAIN_WITHOUT_TESTS,
  bigWithoutTestsText,
  hasNoPlacementChecks,
  longAgoText,
  NO_TIME_FOR_ROUND,
  PLACEMENT_WITHOUT_TESTS,
  ROUND_WITHOUT_TESTS,
} from '../../rules/assessment/hub/assessment-blocks.ts';
import { expectedChildren } from '../../rules/assessment/queue/present-children.ts';
import { turnsBetweenRounds } from '../../rules/club/assess-board/session-turns.ts';
import {
  adultsWithoutA3,
  isFull,
  seatName,
  seatOf,
  taskSeats,
} from '../../rules/club/run/day-adults.ts';
import {
  isFirstLessonPart,
  msToWholeMinute,
  timelineLabel,
} from '../../rules/club/run/session-timeline.ts';
import { mayBeFirstDay } from '../../rules/club/sessions/first-day.ts';
import { screenRouteForTemplate } from '../../rules/course/plan/classes/class-timeline.ts';
import { isBigscreenTemplate, isClubTemplate } from '../../rules/course/plan/session-templates.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { useRunStatus } from '../../screen/frame/use-run-status.ts';
import { ProjectorHint } from '../../shell/ProjectorHint.tsx';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signIn } from '../../shell/session/session.ts';
import { useAwakeScreen } from '../../shell/use-awake-screen.ts';
import { openBigScreen } from '../../shell/windows/big-screen-window.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { classNames } from '../../ui/class-names.ts';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { CheckInNotTaken, hasNoCheckIn } from './CheckInNotTaken.tsx';
import type { OpenRun } from './open-run.ts';
import type { RunDay } from './run-day.ts';
import { SaveFailure } from './SaveFailure.tsx';
import { SessionEnded } from './SessionEnded.tsx';
import styles from './SessionRun.module.css';
import { StartPanel } from './StartPanel.tsx';
import { RunningView } from './timeline/RunningView.tsx';
import { useClubScreen } from './use-club-screen.ts';

export const RUN_TITLE = 'Run the session';

// A session has one of the two, and the timeline need not wait for the prompts' lesson texts.
const TeacherPrompts = lazyPart(
  async () => (await import('./prompts/TeacherPrompts.tsx')).TeacherPrompts,
  { waiting: <Loading /> },
);
const LessonControls = lazyPart(
  async () => (await import('./lesson/LessonControls.tsx')).LessonControls,
  { waiting: <Loading /> },
);

/** So that the redraw lands in the new minute. */
const CLOCK_MARGIN_MS = 50;

interface SessionRunProps {
  day: RunDay;
  open: OpenRun;
  readFailure: ComponentChildren;
}

export function SessionRun({ day, open, readFailure }: SessionRunProps) {
  const { session, timeline } = day;
  const { run, template } = timeline;
  const id = session.class_session_id;

  const ownSeat = signIn.teacher && seatOf(day, signIn.teacher.teacher_id);
  // Whoever has no seat today may help in their usual one.
  const picked = useSignal<Seat>(ownSeat ?? signIn.teacher?.seat ?? 'T1');
  const seats = taskSeats(day);
  const seat = seats.includes(picked.value) ? picked.value : seats.at(-1)!;

  const status =
    useRunStatus(run, (_, now) => msToWholeMinute(run!, now), CLOCK_MARGIN_MS)?.status ?? null;
  // On the first day there are neither classes nor a lesson to score until the tests are over.
  const isTesting =
    template === 'CLUB_BASELINE' &&
    !(status?.current && isFirstLessonPart(timeline, status.current.index));
  useAwakeScreen(status !== null && status.status !== 'FINISHED');

  const news = useClubScreen(id);
  // Other timelines have other big screens, which tell nothing.
  const isMissing = news.isMissing && isClubTemplate(template) && Boolean(status?.current);
  const screen = { ...news, isMissing };

  // Once the class runs, the buttons that move it need the room on a phone.
  const size = status ? 'small' : undefined;
  const prompts = isClubTemplate(template) && (
    <TeacherPrompts
      day={day}
      status={status}
      seat={seat}
      ownSeat={ownSeat}
      onScreen={news.onScreen}
    />
  );
  const actions = (
    <>
      {isTesting ? (
        <LinkButton size={size} href={href('/assessment', { session: id })}>
          Assess children
        </LinkButton>
      ) : (
        <LinkButton size={size} href={href('/lesson', { session: id })}>
          Score children
        </LinkButton>
      )}
      <Button
        size={size}
        variant={isMissing || !status ? 'sun' : 'plain'}
        icon="screen"
        data-testid="timeline-open-screen"
        onClick={() => openBigScreen(screenRouteForTemplate(template), { session: id })}
      >
        Open on big screen
      </Button>
    </>
  );
  return (
    <div class="page">
      <BackLink href={href('/sessions', { id })}>{sessionLabel(session)}</BackLink>
      <PageHeader
        title={RUN_TITLE}
        lede={
          <>
            <span data-testid="timeline-session">{sessionLabel(session)}</span> ·{' '}
            <span data-testid="timeline-template">{timelineLabel(timeline)}</span>
          </>
        }
        actions={actions}
      />
      {!status && <ProjectorHint />}
      {isBigscreenTemplate(template) && <LessonControls sessionId={id} />}
      {readFailure}
      <SaveFailure message={open.failure.value} />
      <SessionEnded day={day} />
      {!status && <CheckInNotTaken day={day} />}
      <div class={classNames(styles.settings, status && styles.taskFirst)}>
        <div class={styles.today}>
          {/* The first day's plan is all assessment and has tasks for it. */}
          {(template !== 'CLUB_BASELINE' || session.assessment_day) && (
            <AssessmentDayToggle session={session} onSaved={open.announce} />
          )}
          <TestsToday day={day} hasBegun={status !== null} />
        </div>
        <div role="group" aria-label="Whose timeline" class={styles.seats}>
          {signIn.teacher && !ownSeat && isFull(day) && (
            <p class={styles.noSeat} data-testid="timeline-no-seat">
              You have no seat today. Choose whom you help:
            </p>
          )}
          {seats.map(each => (
            <ToggleChip
              key={each}
              pressed={each === seat}
              data-testid={`timeline-seat-${each}`}
              onValue={() => {
                picked.value = each;
              }}
            >
              {seatName(day, each, ownSeat)}
            </ToggleChip>
          ))}
        </div>
        {/* Also while the class runs: an adult may come late or leave early. */}
        <Link
          alone
          class={classNames('tap-link', styles.adults)}
          href={href('/schedule', { session: id, open: 'adults' })}
          data-testid="timeline-adults"
        >
          Change the adults
        </Link>
        {session.session_date === localDate() && !hasNoCheckIn(day) && (
          <Link
            alone
            class={classNames('tap-link', styles.adults)}
            href={href('/checkin', { id })}
            data-testid="timeline-check-in"
          >
            Late child? Check in
          </Link>
        )}
      </div>
      {status ? (
        <RunningView
          day={day}
          status={status}
          seat={seat}
          open={open}
          screen={screen}
          prompts={prompts}
        />
      ) : (
        <>
          <StartPanel day={day} open={open} />
          {prompts}
        </>
      )}
    </div>
  );
}

/** When one of the three adults is missing, and who waits for a test that the plan has no time for. */
function TestsToday({ day, hasBegun }: { day: RunDay; hasBegun: boolean }) {
  const { config, records, session, timeline } = day;
  const { template, staff_mode, blocks } = timeline;
  const hasTwoAdults = staff_mode === '2_ADULTS';
  const adults = countText(adultsWithoutA3(day), 'adult');
  const { isRoundOpen, students } = records;
  const children = expectedChildren(session, students);
  const turns = turnsBetweenRounds(children, { config, ...records }, session);
  const { dueForBig } = turns;
  const hasNewChildren = !isRoundOpen && turns.newChildren > 0;
  // Without it “No placement checks today” sounds as if two adults could plan none.
  const longAgo = hasTwoAdults && !isRoundOpen && !hasNewChildren ? turns.longAgo : 0;
  const isAnyToPlace = hasNewChildren || longAgo > 0;
  // The first day and the lessons of the lesson screen have tests of their own.
  const hasNoTests =
    isClubTemplate(template) &&
    template !== 'CLUB_BASELINE' &&
    !session.assessment_day &&
    !mayBeFirstDay(session, records, localDate()) &&
    hasNoPlacementChecks({ staff_mode, blocks: blocks ?? [] });
  const isUrgentAsked = hasNoTests && !hasBegun && !session.ended_at;
  const urgent = useUrgentChecks(session, records, isUrgentAsked);
  const isAnyWaiting = isRoundOpen || dueForBig > 0 || isAnyToPlace || Boolean(urgent);
  const saysWhen = hasNoTests && !hasBegun && isAnyWaiting;
  if (!hasTwoAdults && !saysWhen) return null;
  return (
    <Alert role="status" data-testid={hasTwoAdults ? 'timeline-two-adults' : 'timeline-no-tests'}>
      <p>
        {hasTwoAdults && <b>{adults} today.</b>}{' '}
        {hasNoTests &&
          (isRoundOpen
            ? NO_TIME_FOR_ROUND
            : `No placement checks today${hasTwoAdults ? ` (${adults})` : ''}.`)}
      </p>
      {saysWhen && (
        <p>
          {isRoundOpen && `${ROUND_WITHOUT_TESTS} `}
          {dueForBig > 0 && `${bigWithoutTestsText(dueForBig, isAnyToPlace)} `}
          {hasNewChildren && `${PLACEMENT_WITHOUT_TESTS} `}
          {longAgo > 0 && `${longAgoText(turns)} ${AGAIN_WITHOUT_TESTS} `}
          {urgent}{' '}
          <Link href={href('/assessment', { session: session.class_session_id })}>To assess</Link>
        </p>
      )}
    </Alert>
  );
}
