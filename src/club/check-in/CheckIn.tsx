/*
 * Draws the check-in of one session: a bar with the counts and the search, buttons for marking
 * many at once, a form for a new child and the rows by class. `CheckIn` picks the session out of
 * the days that were read and gives it to a `Panel`, which makes one `CheckInMarks` and shares it
 * with its parts. Taps go into those marks; the counts, the failure message and the way on read
 * them back. The search changes only which rows are drawn, while counting and bulk marking get all
 * active children.
 */
import { useSignal } from '@preact/signals';
import type { ComponentProps } from 'preact';
import { useLayoutEffect, useMemo, useRef, useState } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { unmarkedActiveChildren } from '../../rules/club/sessions/attendance.ts';
import { hasRunOnItsDay } from '../../rules/model/begun.ts';
import { isCheckedIn } from '../../rules/model/check-in.ts';
import { activeByName } from '../../rules/model/child-names.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { labelAmong } from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { ProjectorHint } from '../../shell/ProjectorHint.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { NEIGHBOURS_COUNT } from '../../ui/buttons/double-press.ts';
import { SearchBox } from '../../ui/fields/SearchBox.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { BulkMarks } from './BulkMarks.tsx';
import styles from './CheckIn.module.css';
import { CheckInProgress } from './CheckInProgress.tsx';
import { ClassRows } from './ClassRows.tsx';
import { checkInGroups } from './check-in-groups.ts';
import { CheckInMarks } from './check-in-marks.ts';
import { NewChildPanel } from './NewChildPanel.tsx';
import { OtherDay } from './OtherDay.tsx';
import type { ClubDays } from './use-club-days.ts';

/** So few children are seen at a glance. */
const SEARCHED_FROM = 9;

interface CheckInProps {
  /** Already read. */
  days: ClubDays;
  sessionId: string;
  onEdit: () => void;
}

/** Marks class by class who came to a session and who practised at home. */
export function CheckIn({ days, sessionId, onEdit }: CheckInProps) {
  // Looked up at each draw, so a session that another window deletes gives way to the message
  // below as soon as the days are read again.
  const session = days.value?.sessions.find(held => held.class_session_id === sessionId);
  if (!session) return <EmptyState title="This session is not on this device." />;
  // The key gives another session a fresh panel. Without it the state below would stay, and taps
  // would still go into the marks of the session before.
  return <Panel key={sessionId} days={days} session={session} onEdit={onEdit} />;
}

function Panel({
  days,
  session,
  onEdit,
}: Omit<CheckInProps, 'sessionId'> & { session: ClassSession }) {
  // Built on the first draw only; a later `session` is not handed in here, which is why the marks
  // also get `days`.
  const [marks] = useState(() => new CheckInMarks(days, session));
  // Opens the marks once, before the panel is painted. A function that `open` returns is called by
  // Preact when the panel goes, be it for another session or another page.
  useLayoutEffect(() => marks.open(), []);
  const search = useSignal('');
  const isAdding = useKeptSignal('adding a child', false);
  const bar = useRef<HTMLDivElement>(null);
  const actions = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  // Can't be empty here, as `CheckIn` found the session in this very value.
  const { students, teams } = days.value!;
  // The same array as long as the students are the same, so typing in the search does not sort
  // them again.
  const children = useMemo(() => activeByName(students), [students]);
  const groups = useMemo(
    () => checkInGroups(children, teams, search.value),
    [children, teams, search.value],
  );

  // The text that was last scrolled for. It starts as the current one, so opening the panel does
  // not move the page.
  const searched = useRef(search.value);
  useLayoutEffect(() => {
    if (searched.current === search.value) return;
    searched.current = search.value;
    // Above a phone's keyboard there is room for little but the child who was found, or the way to add one.
    const isTyping = isTouchDevice() && search.value !== '';
    // Example: on a phone, a name that nobody has leaves no groups, so the buttons with “+ New
    // child” come into view; as soon as one child matches, it is the list.
    const next = isTyping && groups.length === 0 ? actions : list;
    // A layout effect runs when the new rows are in place but not yet painted, so the measuring is
    // right and no jump is seen.
    showStartBelow(next.current!, bar.current!, isTyping);
  }, [search.value]);

  return (
    <section class={styles.panel} aria-labelledby="check-in-title">
      {session.session_date === localDate() && <ProjectorHint />}
      <div class={styles.head}>
        <h2 id="check-in-title">Check-in · {labelAmong(session, days.value!.sessions)}</h2>
        <div class="row">
          {session.ended_at ? (
            <LinkButton size="small" href={href('/huddle', { session: session.class_session_id })}>
              Open session review
            </LinkButton>
          ) : (
            <RunButton session={session} />
          )}
          <Button size="small" onClick={onEdit}>
            Edit session
          </Button>
        </div>
      </div>
      <OtherDay
        sessions={days.value!.sessions}
        shown={session}
        path={router.path === '/phone/checkin' ? router.path : '/checkin'}
      />
      <div ref={bar} class={styles.sticky}>
        <CheckInProgress marks={marks} students={children} />
        {children.length >= SEARCHED_FROM && (
          <SearchBox
            label="Find a child"
            value={search.value}
            onValue={text => {
              search.value = text;
            }}
          />
        )}
      </div>
      <div ref={actions} class={styles.actions}>
        <BulkMarks marks={marks} students={children} />
        {!isAdding.value && signedIn.can('roster.edit') && (
          <Button
            class={styles.add}
            onClick={() => {
              isAdding.value = true;
            }}
          >
            + New child
          </Button>
        )}
      </div>
      {isAdding.value && (
        <NewChildPanel
          clubId={session.cohort_id}
          days={days}
          onAdded={child => marks.mark(child.student_id, 'P')}
          onClose={() => {
            isAdding.value = false;
          }}
        />
      )}
      {children.length > 0 && <p class="muted small">⌂ Home: practised at home.</p>}
      <div ref={list}>
        {children.length === 0 && (
          <EmptyState title="No children in the club yet. Add the first one with + New child." />
        )}
        {children.length > 0 && groups.length === 0 && (
          <EmptyState title={`No child matches “${search.value.trim()}”.`} />
        )}
        <div class={styles.classes} {...NEIGHBOURS_COUNT}>
          {groups.map(group => (
            <ClassRows
              key={group.team?.team_id ?? ''}
              group={group}
              marks={marks}
              everybody={children}
            />
          ))}
        </div>
      </div>
      <SaveFailure marks={marks} />
      {!isAdding.value && <NextStep marks={marks} students={students} />}
    </section>
  );
}

/** Scrolls back where the part begins above the bar, which sticks to the top of the window; on only if `isNext`. */
function showStartBelow(part: HTMLElement, bar: HTMLElement, isNext: boolean): void {
  // Where the bar ends once it sticks: its distance from the top of the window, read as pixels,
  // plus its height.
  const barBottom = Number.parseFloat(getComputedStyle(bar).top) + bar.offsetHeight;
  // Example: a bar ending at 120 and a part starting at -300 give 420, so the page goes back by
  // 420 and the part starts at 120. A part starting at 400 gives -280: the page stays, or with
  // `isNext` goes on by 280.
  const hidden = barBottom - part.getBoundingClientRect().top;
  if (hidden > 0 || isNext) window.scrollBy({ top: -hidden, behavior: 'instant' });
}

type RunButtonProps = Partial<ComponentProps<typeof LinkButton>> & { session: ClassSession };

/**
 * `rest` comes after the defaults and so wins over them; that is how the finished check-in makes
 * this its primary button.
 */
function RunButton({ session, ...rest }: RunButtonProps) {
  return (
    <LinkButton
      size="small"
      class={styles.run}
      href={href('/class', { session: session.class_session_id })}
      {...rest}
    >
      Run the session
    </LinkButton>
  );
}

/** Leads on from the finished check-in. A phone is not told whether the laptop's session has begun. */
function NextStep({ marks, students }: { marks: CheckInMarks; students: readonly Student[] }) {
  const { session, unsaved } = marks;
  // A failed save has its own message in the same place at the foot, and leading on would leave
  // the unsaved marks behind.
  if (!session || unsaved.failure || isTouchDevice()) return null;
  // Both are needed: a child without a mark holds it back, and so does a check-in that
  // `isCheckedIn` refuses although nobody is unmarked, as when all are absent.
  const isDone = isCheckedIn(session) && unmarkedActiveChildren(session, students).length === 0;
  // A session that has ended or has already run on its day needs no way to its start.
  const isOver = session.ended_at || hasRunOnItsDay(session);
  if (!isDone || isOver || session.session_date !== localDate()) return null;
  return (
    <Alert
      role="status"
      class={styles.foot}
      data-testid="check-in-next"
      actions={<RunButton session={session} variant="primary" />}
    >
      Check-in is done.
    </Alert>
  );
}

/**
 * Shows why the last save failed and offers another try; the result comes back through the same
 * `unsaved` state.
 */
function SaveFailure({ marks }: { marks: CheckInMarks }) {
  const { failure, isSaving } = marks.unsaved;
  if (!failure) return null;
  // The button rests while a save is under way, so a second tap can't start one beside it.
  return (
    <Alert
      tone="alert"
      class={styles.foot}
      actions={
        <Button size="small" disabled={isSaving} onClick={() => void marks.save()}>
          Try again
        </Button>
      }
    >
      Could not save: {failure}
    </Alert>
  );
}
