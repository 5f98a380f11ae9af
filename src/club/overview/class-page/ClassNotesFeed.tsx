import { tagLabel } from '../../../rules/assessment/notes/observation-tags.ts';
import {
  type LiveObservation,
  SIGNAL_LABELS,
} from '../../../rules/assessment/notes/observations.ts';
import { TRIGGER_TYPE_LABELS } from '../../../rules/assessment/notes/triggers.ts';
import { type ChildNotes, timesMark } from '../../../rules/club/figures/classes-overview.ts';
import { blockTypeName } from '../../../rules/course/plan/block-types/block-types.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import { sessionLabel } from '../../../rules/model/session-label.ts';
import type { Student } from '../../../rules/model/student.ts';
import { NoneHere } from '../../../shell/phones/NoneHere.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { factsLine } from '../class-looks.ts';
import shared from '../shared.module.css';
import { ChildChip } from './ChildChip.tsx';
import styles from './ClassNotesFeed.module.css';

interface ClassNotesFeedProps {
  /** The club may have renamed its blocks. */
  config: ClubConfig;
  byChild: readonly ChildNotes[];
  roster: readonly Student[];
  students: readonly Student[];
  sessions: readonly ClassSession[];
  showSession?: boolean;
  empty: string;
}

export function ClassNotesFeed(props: ClassNotesFeedProps) {
  const { config, byChild, roster, students, sessions, showSession = false, empty } = props;
  if (byChild.length === 0) {
    return (
      <p class="muted" data-testid="notes-empty">
        <NoneHere text={empty} />
      </p>
    );
  }
  const sessionOf = (note: LiveObservation) =>
    showSession ? sessions.find(held => held.class_session_id === note.session_id) : undefined;
  return (
    <div class={styles.feed} data-testid="class-notes">
      {byChild.map(({ student_id, notes, tags }) => (
        <div key={student_id} class={styles.kid} data-testid="class-notes-kid">
          <h4 class="row">
            <ChildChip
              child={roster.find(child => child.student_id === student_id)!}
              among={students}
            />
            {tags
              .filter(({ count }) => count > 1)
              .map(({ tag, label, count }) => (
                <StatusPill key={tag}>
                  {label} {timesMark(count)}
                </StatusPill>
              ))}
          </h4>
          {notes.map(note => (
            <Note key={note.id} config={config} note={note} session={sessionOf(note)} />
          ))}
        </div>
      ))}
    </div>
  );
}

interface NoteProps {
  config: ClubConfig;
  note: LiveObservation;
  session: ClassSession | undefined;
}

function Note({ config, note, session }: NoteProps) {
  const { block_type, observer_role, trigger, signal_type, tags } = note;
  const asked =
    trigger.type !== 'NONE' &&
    `asked for: ${TRIGGER_TYPE_LABELS[trigger.type]}${trigger.status === 'DONE' ? ' (done)' : ''}`;
  return (
    <div class={styles.note} data-testid="class-note" data-signal={signal_type}>
      <p class={shared.note}>
        {factsLine(
          session && sessionLabel(session),
          block_type && blockTypeName(config, { block_type }),
          observer_role,
          asked,
        )}
      </p>
      <p>
        <b>{SIGNAL_LABELS[signal_type]}</b> {tags.map(tag => tagLabel(tag)).join(', ')}
        {note.note && ` — “${note.note}”`}
      </p>
    </div>
  );
}
