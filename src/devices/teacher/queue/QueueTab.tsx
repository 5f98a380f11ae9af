/*
 * Lists the checks that notes have asked for, those of the session on show apart from those still
 * waiting from others. Both lists are worked out from the page's records at each render, so a
 * cancel shows up by changing those records and not by any state kept here. One action serves all
 * rows and puts its failure below the lists.
 */
import { useRef } from 'preact/hooks';
import { localDateOf } from '../../../base/dates.ts';
import { cancelCheck } from '../../../data/devices/class-notes.ts';
import { withNotes, withoutNotes } from '../../../data/devices/teacher-phone-data.ts';
import {
  splitTriggers,
  type TriggeredObservation,
} from '../../../rules/assessment/notes/triggers.ts';
import { hasBuddyCheckIn } from '../../../rules/devices/teacher/class-place.ts';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { useAction } from '../../../ui/use-action.ts';
import type { TabProps } from '../use-phone-records.ts';
import { QueueItem } from './QueueItem.tsx';
import styles from './QueueTab.module.css';

/** The checks that notes ask for, to start or to cancel. */
export function QueueTab({ club, classSession, data, records }: TabProps) {
  const sessionId = classSession.class_session_id;
  const { today, earlier } = splitTriggers(data.observations, sessionId, data.students);
  // Saves a search through all children for each row. A child who is missing here reaches the row
  // as undefined.
  const children = new Map(data.students.map(child => [child.student_id, child]));
  // Shared by the whole list: while one cancel runs, the Cancel buttons of all rows are disabled.
  const action = useAction();
  // The element that can take the focus when a cancelled row's button has gone. Its tabIndex of -1
  // lets code focus it without making it a stop for the Tab key.
  const place = useRef<HTMLDivElement>(null);

  const cancel = (id: string) =>
    action.run('save', async () => {
      // The check is cancelled inside the change, so the records on show take the very note that
      // the store gives back. Where it gives none, the note leaves the list instead of staying
      // there with an old status.
      await records.change(async shown => {
        const note = await cancelCheck(id);
        return note ? withNotes(shown, [note]) : withoutNotes(shown, [id]);
      });
      // Has to come after the awaited change: Cancel is drawn only for a QUEUED check, so the
      // pressed button disappears with the new status and may take the focus along.
      focusIfLost(place.current);
    });

  // The date of the session the note belongs to. If that session is not in the data, the local day
  // on which the note was recorded stands in.
  const dayOf = (note: TriggeredObservation) =>
    data.sessions.find(held => held.class_session_id === note.session_id)?.session_date ??
    localDateOf(note.recorded_at);

  // A note of the session on show gets no day. One from another session gets its date, so that the
  // adult can tell how old the request is.
  function item(note: TriggeredObservation) {
    const child = children.get(note.student_id);
    return (
      <QueueItem
        key={note.id}
        note={note}
        child={child}
        students={data.students}
        day={note.session_id === sessionId ? null : dayOf(note)}
        sessionId={sessionId}
        isBusy={action.isBusy}
        onCancel={() => cancel(note.id)}
      />
    );
  }

  return (
    <div ref={place} tabIndex={-1} class={styles.queue}>
      <Card title="Asked for in this session">
        {today.length > 0 ? (
          <ul data-testid="queue-today">{today.map(item)}</ul>
        ) : (
          <p class="muted" data-testid="queue-empty">
            Nothing yet. Trigger a check from the Log page.
          </p>
        )}
      </Card>
      {earlier.length > 0 && (
        <Card title="Still waiting from other classes">
          <ul data-testid="queue-earlier">{earlier.map(item)}</ul>
        </Card>
      )}
      {action.failure && (
        <Alert tone="alert" class={styles.failure}>
          {action.failure}
        </Alert>
      )}
      {hasBuddyCheckIn(classSession, club.config) && (
        <p class={styles.small}>
          The big screen lists children for today’s check-in by first name only. Reasons and tags
          stay on this page.
        </p>
      )}
    </div>
  );
}
