/*
 * Lays out the page on which an adult runs one club session. The run day gives the session, its
 * timeline and the records; from these come the seat whose timeline is shown and the status of the
 * run. That status decides the shape of the page: without it the start panel stands above the
 * prompts, and with it the running view takes the prompts in. The OpenRun passed in by the caller
 * goes to both views, and its failure message is shown above them.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { AssessmentDayToggle } from '../../assessment/hub/board/AssessmentDayToggle.tsx';
import { doChecksWait } from '../../rules/assessment/hub/assessment-blocks.ts';
import { msToWholeMinute, timelineLabel } from '../../rules/club/run/session-timeline.ts';
import { mySeat, seatInUse, seatName } from '../../rules/club/sessions/session-adults.ts';
import { screenRouteForTemplate } from '../../rules/course/plan/classes/class-timeline.ts';
import { isBigscreenTemplate, isClubTemplate } from '../../rules/course/plan/session-templates.ts';
import { type Seat, seatsForStaffMode } from '../../rules/model/club-constants.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { useRunStatus } from '../../screen/frame/use-run-status.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { ProjectorHint } from '../../shell/ProjectorHint.tsx';
import { BackLink } from '../../shell/routing/BackLink.tsx';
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
import { Loading } from '../../ui/status/Loading.tsx';
import { CheckInNotTaken } from './CheckInNotTaken.tsx';
import type { OpenRun } from './open-run.ts';
import type { RunDay } from './run-day.ts';
import { SaveFailure } from './SaveFailure.tsx';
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
  /**
   * Drawn as it comes, above any save failure; the rest of the page is still drawn from the
   * records in `day`.
   */
  readFailure: ComponentChildren;
}

export function SessionRun({ day, open, readFailure }: SessionRunProps) {
  const { session, timeline, records } = day;
  const { run, template, staff_mode } = timeline;
  const id = session.class_session_id;

  const ownSeat = mySeat(session, records.teachers, signIn.teacher);
  // An adult without a seat in this session begins with the timeline of T1. The signal takes its
  // first value only once, so a later change of `ownSeat` does not move the choice.
  const picked = useSignal<Seat>(ownSeat ?? 'T1');
  // The pick goes through the staff mode on every render, because the mode can change after a chip
  // was pressed. The chips and views below must use this result and not the raw pick.
  const seat = seatInUse(picked.value, staff_mode);

  // The callback gives the time to the next whole minute of the run, so that the clock is redrawn
  // then. No run means a null status, and the layout below branches on that.
  const status =
    useRunStatus(run, (_, now) => msToWholeMinute(run!, now), CLOCK_MARGIN_MS)?.status ?? null;
  // Before the start and after FINISHED the screen need not stay awake, so a device that is left
  // on this page may go to sleep.
  useAwakeScreen(status !== null && status.status !== 'FINISHED');

  const onScreen = useClubScreen(id);
  // Once the class runs, the buttons that move it need the room on a phone.
  const size = status ? 'small' : undefined;
  // Built once and placed in one of two spots below: inside RunningView while the class runs, or
  // under the start panel before that. For a template that is not a club template this is `false`,
  // which renders nothing.
  const prompts = isClubTemplate(template) && (
    <TeacherPrompts day={day} status={status} seat={seat} ownSeat={ownSeat} onScreen={onScreen} />
  );
  // The big-screen button stands out only before the run and on a device without touch; otherwise
  // it is plain. A CLUB_BASELINE session links to the assessment, and other templates link to
  // scoring.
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
        actions={
          <>
            {template === 'CLUB_BASELINE' ? (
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
              variant={status || isTouchDevice() ? 'plain' : 'sun'}
              icon="screen"
              data-testid="timeline-open-screen"
              onClick={() => openBigScreen(screenRouteForTemplate(template), { session: id })}
            >
              Open on big screen
            </Button>
          </>
        }
      />
      {!status && <ProjectorHint />}
      {isBigscreenTemplate(template) && <LessonControls sessionId={id} />}
      {readFailure}
      <SaveFailure message={open.failure.value} />
      <div class={classNames(styles.settings, status && styles.taskFirst)}>
        <div class={styles.today}>
          <TwoAdults {...day} />
          <CheckInNotTaken session={session} />
        </div>
        <div role="group" aria-label="Whose timeline" class={styles.seats}>
          {seatsForStaffMode(staff_mode).map(each => (
            <ToggleChip
              key={each}
              pressed={each === seat}
              data-testid={`timeline-seat-${each}`}
              onValue={() => {
                // Only the signal is written: whose timeline is shown is a choice of this page and
                // is not saved with the session.
                picked.value = each;
              }}
            >
              {seatName(session, each, records.teachers, ownSeat)}
            </ToggleChip>
          ))}
        </div>
      </div>
      {status ? (
        <RunningView
          day={day}
          status={status}
          seat={seat}
          open={open}
          onScreen={onScreen}
          prompts={prompts}
        />
      ) : (
        <>
          <StartPanel day={day} open={open} />
          {prompts}
        </>
      )}
      {/* The first day's plan is all assessment and has tasks for it. */}
      {(template !== 'CLUB_BASELINE' || session.assessment_day) && (
        <AssessmentDayToggle session={session} onSaved={open.announce} />
      )}
    </div>
  );
}

/**
 * Renders nothing unless the staff mode is `2_ADULTS`. The second sentence is added only when
 * doChecksWait says that the placement checks wait.
 */
function TwoAdults({ session, timeline, records }: RunDay) {
  const { staff_mode, blocks } = timeline;
  if (staff_mode !== '2_ADULTS') return null;
  // A timeline can come without blocks, and the check then gets an empty list.
  const plan = { staff_mode, blocks: blocks ?? [] };
  return (
    <p role="status" data-testid="timeline-two-adults">
      <b>2 adults today.</b>
      {doChecksWait(session, plan, records.students) && ' No placement checks today (2 adults).'}
    </p>
  );
}
