/*
 * Puts notes and the checks they ask for into short texts for the adult. The wording of a check's
 * mode comes from modeText for both savedText and checkText, so a check reads alike in both. The
 * other two work on recorded observations: one describes a single note, the other counts those of
 * one device on one day.
 */
import { asSentence } from '../../../base/as-sentence.ts';
import { formatDate, localDateOf, timeOfDay } from '../../../base/dates.ts';
import { countText, listText } from '../../../base/figure-text.ts';
import { timeOfId } from '../../../base/ids.ts';
import { tagLabel } from '../../assessment/notes/observation-tags.ts';
import {
  type CheckTrigger,
  type LiveObservation,
  type NoteInput,
  SIGNAL_LABELS,
} from '../../assessment/notes/observations.ts';
import { prefillText } from '../../assessment/notes/tag-suggestions.ts';
import {
  hasTrigger,
  TRIGGER_MODE_LABELS,
  TRIGGER_TYPE_LABELS,
} from '../../assessment/notes/triggers.ts';

export const TRIGGER_STATUS_LABELS: Readonly<Record<CheckTrigger['status'], string>> = {
  QUEUED: 'Waiting',
  DONE: 'Done',
  CANCELLED: 'Cancelled',
};

/** "Placement queued (Next week) for Ada and Obi." */
export function savedText(trigger: NoteInput['trigger'], names: readonly string[]): string {
  const what =
    trigger.type === 'NONE'
      ? 'Saved'
      : `${TRIGGER_TYPE_LABELS[trigger.type]} queued (${modeText(trigger)})`;
  return asSentence(`${what} for ${listText(names)}`);
}

/** "Skill check: Sounds, Blend · Now" */
export function checkText(trigger: CheckTrigger): string {
  // Only this type names its subtests; the others show just their label and mode.
  const parts = trigger.type === 'TYPE2_EGRA' ? `: ${prefillText(trigger.prefill_subtests)}` : '';
  return `${TRIGGER_TYPE_LABELS[trigger.type]}${parts} · ${modeText(trigger)}`;
}

/**
 * A trigger without a mode reads as QUEUE_FOR_BUDDY.
 */
function modeText({ mode = 'QUEUE_FOR_BUDDY' }: Partial<Pick<CheckTrigger, 'mode'>>): string {
  return TRIGGER_MODE_LABELS[mode];
}

/** What was seen, by whom and when; with `day` for a note of another session. */
export function sourceText(note: LiveObservation, day?: string | null): string {
  const tags = note.tags.length > 0 ? `: ${note.tags.map(tagLabel).join(', ')}` : '';
  const when = `${day ? `${formatDate(day)} ` : ''}${timeOfDay(note.recorded_at)}`;
  // A note without a role is put down to "Teacher".
  return `${SIGNAL_LABELS[note.signal_type]}${tags} · ${note.observer_role ?? 'Teacher'}, ${when}`;
}

export function notesTodayText(
  observations: readonly LiveObservation[],
  deviceId: string,
  today: string,
): string {
  // Either date is enough: the recorded time or the time held in the id. A note that matches by
  // both is still counted once, and an id without a time is passed over.
  const notes = observations.filter(
    // One written into the session of an earlier day has that day's date.
    ({ id, device_id, recorded_at }) =>
      device_id === deviceId &&
      [recorded_at, timeOfId(id)].some(at => at && localDateOf(at) === today),
  );
  // Checks are counted among these same notes, so they are part of the total and not added to it;
  // at zero the phrase is left out.
  const checks = notes.filter(hasTrigger).length;
  const asked = checks > 0 ? `, ${checks} with a check asked for` : '';
  return `This phone today: ${countText(notes.length, 'note')}${asked}.`;
}
