/*
 * Lists the checks that notes asked for, as waiting or as done in the current cycle. The status on
 * each note decides which, so it must be brought up to date before the notes come in here. Waiting
 * checks have no age limit, while done ones leave the list with their cycle.
 */
import { tagLabel } from '../../../assessment/notes/observation-tags.ts';
import {
  hasTrigger,
  splitTriggers,
  TRIGGER_TYPE_LABELS,
  type TriggeredObservation,
  triggerLaunchTarget,
} from '../../../assessment/notes/triggers.ts';
import type { Student } from '../../../model/student.ts';
import type { FollowUp, FollowUpAction, FollowUps } from './follow-up.ts';
import { type FollowUpSetting, openProfile } from './follow-up-setting.ts';

/** The checks that class notes asked for. */
export function noteFollowUps(setting: FollowUpSetting): FollowUps {
  const { roster, observations, next } = setting;
  const { isInCycle, aboutChild, fromText } = setting;
  const notes = observations.filter(hasTrigger);
  const { today: ofNext, earlier } = splitTriggers(notes, next?.class_session_id ?? '');
  // Notes of the next session can have another status, so only the queued ones are taken; the
  // earlier ones are used as splitTriggers gives them.
  const waiting = [...ofNext.filter(note => note.trigger.status === 'QUEUED'), ...earlier];
  const done = notes.filter(note => note.trigger.status === 'DONE' && isInCycle(note.week_number));

  // All waiting checks lead to the next session's assessment page if there is one, whichever
  // session the note is from.
  const startAction = (note: TriggeredObservation): FollowUpAction => ({
    label: 'Start assessment',
    ...(next
      ? { path: '/assessment', query: { session: next.class_session_id } }
      : triggerLaunchTarget(note, note.session_id)),
  });
  const itemOf = (child: Student, note: TriggeredObservation): FollowUp => {
    const isDone = note.trigger.status === 'DONE';
    const tags = note.tags.map(tag => tagLabel(tag)).join(', ');
    // Empty tags and the false of an undone check are filtered out below, so no stray separator is
    // left.
    const words = [TRIGGER_TYPE_LABELS[note.trigger.type], tags, isDone && 'done'];
    return {
      ...aboutChild('CHECK_DUE', child, note.id),
      detail: words.filter(Boolean).join(' · '),
      from: fromText('Class notes', note.session_id),
      action: isDone ? openProfile(child) : startAction(note),
      session_id: note.session_id,
    };
  };
  // Goes child by child, and keeps the order of the list among one child's notes.
  const inRosterOrder = (list: readonly TriggeredObservation[]) =>
    roster.flatMap(child =>
      list.filter(note => note.student_id === child.student_id).map(note => itemOf(child, note)),
    );
  return { open: inRosterOrder(waiting), done: inRosterOrder(done) };
}
