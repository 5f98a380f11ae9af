/*
 * Lists class notes grouped by child, with a heading for each child and an entry for each note.
 * The caller settles the grouping, the tag counts and any limit by week or session. This code
 * finds the session and block name of each note and passes them to Note, which joins the facts
 * that exist into one line.
 */
import { tagLabel } from '../../../rules/assessment/notes/observation-tags.ts';
import {
  type LiveObservation,
  SIGNAL_LABELS,
} from '../../../rules/assessment/notes/observations.ts';
import { blockOfNote } from '../../../rules/assessment/notes/session-blocks.ts';
import { TRIGGER_TYPE_LABELS } from '../../../rules/assessment/notes/triggers.ts';
import { type ChildNotes, timesMark } from '../../../rules/club/figures/classes-overview.ts';
import { blockTypeName } from '../../../rules/course/plan/block-types/block-types.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import { sessionLabel } from '../../../rules/model/session-label.ts';
import type { Student } from '../../../rules/model/student.ts';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { factsLine } from '../class-looks.ts';
import shared from '../shared.module.css';
import { ChildChip } from './ChildChip.tsx';
import styles from './ClassNotesFeed.module.css';

interface ClassNotesFeedProps {
  /** The club may have renamed its blocks. */
  config: ClubConfig;
  byChild: readonly ChildNotes[];
  /**
   * Has to contain each child named in byChild: the heading looks the child up by id and asserts a
   * match, and ChildChip reads its fields at once.
   */
  roster: readonly Student[];
  /**
   * Needed even when showSession is off, because the block of a note is looked up through it too.
   */
  sessions: readonly ClassSession[];
  /**
   * Off by default, which suits a feed where the notes share one session, as in DoneSession.
   */
  showSession?: boolean;
  empty: string;
}

export function ClassNotesFeed(props: ClassNotesFeedProps) {
  const { config, byChild, roster, sessions, showSession = false, empty } = props;
  if (byChild.length === 0) {
    return (
      <p class="muted" data-testid="notes-empty">
        {empty}
      </p>
    );
  }
  // Gives undefined when labels are off or no session has the note's id; factsLine then drops that
  // fact.
  const sessionOf = (note: LiveObservation) =>
    showSession ? sessions.find(held => held.class_session_id === note.session_id) : undefined;
  // A note without a block_type names no part. Otherwise the block found through the sessions
  // comes first, and a bare { block_type } stands in when blockOfNote finds none, so the note
  // still gets a block name.
  const partOf = (note: LiveObservation) => {
    const { block_type } = note;
    return block_type && blockTypeName(config, blockOfNote(note, sessions) ?? { block_type });
  };
  // Tags become pills beside the child's name from a count of two. With counts of 3 and 1 only the
  // first gets a pill, while each note below still lists its own tags.
  return (
    <div class={styles.feed} data-testid="class-notes">
      {byChild.map(({ student_id, notes, tags }) => (
        <div key={student_id} class={styles.kid} data-testid="class-notes-kid">
          <h4 class="row">
            <ChildChip
              child={roster.find(child => child.student_id === student_id)!}
              among={roster}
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
            <Note key={note.id} note={note} session={sessionOf(note)} part={partOf(note)} />
          ))}
        </div>
      ))}
    </div>
  );
}

interface NoteProps {
  note: LiveObservation;
  session: ClassSession | undefined;
  part: string | undefined;
}

/**
 * The space in front belongs to the suffix, so that QUEUED adds nothing at all and DONE reads as
 * "asked for: … (done)".
 */
const TRIGGER_OUTCOMES = { QUEUED: '', DONE: ' (done)', CANCELLED: ' (cancelled)' } as const;

function Note({ note, session, part }: NoteProps) {
  const { observer_role, trigger, signal_type, tags } = note;
  // Becomes false for a trigger of type NONE, which factsLine filters out like any other missing
  // fact.
  const asked =
    trigger.type !== 'NONE' &&
    `asked for: ${TRIGGER_TYPE_LABELS[trigger.type]}${TRIGGER_OUTCOMES[trigger.status]}`;
  return (
    <div class={styles.note} data-testid="class-note" data-signal={signal_type}>
      <p class={shared.note}>
        {factsLine(session && sessionLabel(session), part, observer_role, asked)}
      </p>
      <p>
        <b>{SIGNAL_LABELS[signal_type]}</b> {tags.map(tag => tagLabel(tag)).join(', ')}
        {note.note && ` — “${note.note}”`}
      </p>
    </div>
  );
}
