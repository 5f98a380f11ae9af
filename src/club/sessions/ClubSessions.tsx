/*
 * Shows the club's sessions as a calendar beside the check-in of one of them, with a dialog on top
 * to add or edit one. Three signals hold the state: the month on view, the session chosen by hand
 * and the open dialog. The address, the calendar and the dialogs change them through the same few
 * helpers, and each draw works out the selected session and the edited one from them. One set of
 * session actions serves the page and both dialogs, so its busy state, notice and failure are
 * shared.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { currentSession, suggestedSessionDate } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { addressParams, replaceRoute, rewriteAddress, router } from '../../shell/routing/router.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { monthOf, parseMonth } from '../../ui/calendar/month-calendar.ts';
import { Fold } from '../../ui/layout/Fold.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { WithSidebar } from '../../ui/layout/WithSidebar.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { CheckIn } from '../check-in/CheckIn.tsx';
import { type ClubDays, useClubDays } from '../check-in/use-club-days.ts';
import styles from './ClubSessions.module.css';
import { EditSessionDialog } from './EditSessionDialog.tsx';
import { NewSessionDialog } from './NewSessionDialog.tsx';
import { SessionCalendar } from './SessionCalendar.tsx';
import { sessionsAddress } from './sessions-address.ts';
import { useScrollOnPhones } from './use-scroll-on-phones.ts';
import { useSessionActions } from './use-session-actions.ts';

/** The club's days: a calendar, the check-in of the chosen session, and the dialogs to make and edit one. */
export function ClubSessions({ club }: { club: Cohort }) {
  const days = useClubDays(club.cohort_id);
  return (
    <div class="page">
      <Loaded records={days} what="the club">
        {() => <CalendarAndCheckIn club={club} days={days} />}
      </Loaded>
    </div>
  );
}

function CalendarAndCheckIn({ club, days }: { club: Cohort; days: ClubDays }) {
  const actions = useSessionActions(club, days);
  const today = localDate();
  // A readable month in the address wins; otherwise the calendar begins at today's. Later changes
  // come from the arrows or from choosing a session.
  const month = useSignal(parseMonth(addressParams().get('month')) ?? monthOf(today));
  // Null means that nobody has chosen yet, and the current session stands in.
  const chosenId = useSignal<string | null>(null);
  // Null is closed, `newOn` adds a session and `edited` changes one. It holds the id and not the
  // session, so each draw looks up the latest record.
  const dialog = useKeptSignal<{ newOn: string | null } | { edited: string } | null>(
    'dialog',
    null,
  );
  // Serves twice: as the place to scroll to, and as the sign that the page still stands, since it
  // is null once the page is gone.
  const checkIn = useRef<HTMLDivElement>(null);
  const scroll = useScrollOnPhones(checkIn);

  // The assertion holds because `Loaded` draws this component from its child function, once the
  // records are there.
  const { sessions, students } = days.value!;
  const selectedId = chosenId.value ?? currentSession(sessions, today)?.class_session_id ?? null;
  const choose = (held: ClassSession) => {
    chosenId.value = held.class_session_id;
    month.value = monthOf(held.session_date);
  };
  /** Without a day, on the one that is next when the dialog is drawn: a lock may last a week. */
  const openNew = (newOn: string | null = null) => {
    // The failure is shared, so an old one would otherwise appear in the dialog that opens now.
    actions.clearFailure();
    dialog.value = { newOn };
  };
  const openEdit = (edited: string) => {
    actions.clearFailure();
    dialog.value = { edited };
  };
  // An address that asked for the dialog is put back to the plain page, or the effect below would
  // open it again when the page is next drawn from scratch. A check-in address asks for no dialog
  // and stays.
  const closeDialog = () => {
    dialog.value = null;
    const { kind } = sessionsAddress(location.hash);
    if (kind === 'new' || kind === 'edit') rewriteAddress('/sessions');
  };

  // The ref keeps what the dialog was at the first draw. The first run of the effect puts that
  // back and empties the ref, so each later change of route starts by closing the dialog. What the
  // address asks for comes after and wins over the kept dialog.
  const openAtLock = useRef(dialog.peek());
  useEffect(() => {
    dialog.value = openAtLock.current;
    openAtLock.current = null;
    // The window's address and not the router's: a closed dialog has been taken out of it.
    const asked = sessionsAddress(location.hash);
    if (asked.kind === 'new') return openNew(asked.date);
    if (asked.kind === 'calendar') return;
    const held = sessions.find(session => session.class_session_id === asked.id);
    if (held) choose(held);
    if (held && asked.kind === 'edit') openEdit(asked.id);
    // An id that is not in the list is still chosen, so the check-in is drawn for that id and not
    // silently for the current session. An edit address with an unknown id opens nothing.
    if (!held && asked.kind === 'check-in') chosenId.value = asked.id;
  }, [router.path, router.query]);

  // Each opening makes a new object, and `isAwaited` compares by identity. A dialog closed and
  // opened again for the same session therefore counts as another one.
  const shown = dialog.value;
  /** A dialog that was closed or left while it saved no longer moves the page. */
  const isAwaited = () => checkIn.current !== null && dialog.peek() === shown;
  const edited =
    shown && 'edited' in shown
      ? sessions.find(session => session.class_session_id === shown.edited)
      : undefined;
  // An open dialog says itself what went wrong; one whose session was deleted has closed.
  const isDialogOpen = edited || (shown && 'newOn' in shown);
  // On a small phone the check-in of the day would begin below the window's edge.
  const isFolded = selectedId !== null && matchMedia('(max-width: 30rem)').matches;
  const calendar = (
    <SessionCalendar
      month={month.value}
      onMonth={next => {
        month.value = next;
      }}
      sessions={sessions}
      selectedId={selectedId}
      clubStart={club.start_date}
      onPick={(held, clicks) => {
        // A double click arrives as clicks 1 and 2 and then opens the dialog. Click 1 starts the
        // scroll, click 2 cancels it and starts none. A key press counts 0 and scrolls like a
        // single click.
        choose(held);
        rewriteAddress('/checkin', { id: held.class_session_id });
        scroll.cancel();
        if (clicks < 2) scroll.start();
      }}
      onOpen={(date, held) => {
        scroll.cancel();
        if (held) openEdit(held.class_session_id);
        else openNew(date);
      }}
    />
  );
  return (
    <>
      <PageHeader
        title="Sessions"
        underTabs
        lede="Click a session to take attendance. Double-click a day to add or edit a session."
        actions={
          <Button variant="primary" icon="plus" onClick={() => openNew()}>
            New session
          </Button>
        }
      />
      <Notice text={actions.notice.value} />
      {!isDialogOpen && actions.failure && <Alert tone="alert">{actions.failure}</Alert>}
      <WithSidebar
        side={isFolded ? <Fold title="Calendar">{calendar}</Fold> : calendar}
        main={
          <div ref={checkIn} class={styles.checkIn}>
            {selectedId ? (
              <CheckIn days={days} sessionId={selectedId} onEdit={() => openEdit(selectedId)} />
            ) : (
              <EmptyState
                icon="calendar"
                title="No sessions yet. Double-click a day to add one."
                actions={<Button onClick={() => openNew()}>New session</Button>}
              />
            )}
          </div>
        }
      />
      {shown && 'newOn' in shown && (
        <NewSessionDialog
          key={shown.newOn}
          date={shown.newOn ?? suggestedSessionDate(sessions, today, club.start_date)}
          clubStart={club.start_date}
          sessions={sessions}
          actions={actions}
          onClose={closeDialog}
          onCreated={made => {
            // The new session is handed over whole, because the `sessions` of this draw may not
            // hold it yet.
            if (!isAwaited()) return;
            closeDialog();
            choose(made);
            replaceRoute('/sessions', { created: made.class_session_id });
            scroll.start();
          }}
        />
      )}
      {edited && (
        <EditSessionDialog
          key={edited.class_session_id}
          session={edited}
          students={students}
          sessions={sessions}
          actions={actions}
          onClose={closeDialog}
          onCheckIn={() => {
            closeDialog();
            choose(edited);
            scroll.start();
          }}
          onSaved={saved => {
            if (!isAwaited()) return;
            closeDialog();
            choose(saved);
          }}
          onDeleted={() => {
            // This comes before the check on the dialog: even if it was closed meanwhile, a
            // deleted session must not stay chosen. Null falls back to the current session.
            if (chosenId.peek() === edited.class_session_id) chosenId.value = null;
            if (!isAwaited()) return;
            closeDialog();
            // `closeDialog` leaves a check-in address alone, but here it may name the session that
            // is gone.
            if (sessionsAddress(location.hash).kind === 'check-in') rewriteAddress('/sessions');
          }}
        />
      )}
    </>
  );
}
