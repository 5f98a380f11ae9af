/*
 * Turns one class note into separate records, one per child, ready to be stored. Tags and text are
 * the same for each child, while the id and the lesson are the child's own. The tags also decide
 * what a requested skill check starts with.
 */
import type { Subtest } from '../skill/skill-enums.ts';
import { tagSummary } from './observation-tags.ts';
import {
  type LiveObservation,
  NOTE_MAX,
  type NoteContext,
  type NoteInput,
  type ObservationTrigger,
} from './observations.ts';

/** One record for each child of a note, the first with the first id. */
export function buildObservations(
  input: NoteInput,
  context: NoteContext,
  ids: readonly string[],
): LiveObservation[] {
  if (ids.length !== input.student_ids.length) throw new RangeError('one id per child');
  return input.student_ids.map((student_id, i) =>
    buildObservation(input, context, student_id, ids[i]!),
  );
}

/**
 * Names the context fields that need handling, so that the rest can be spread into the record
 * unchanged.
 */
function buildObservation(
  input: NoteInput,
  { block, observer_role, now, lessonOf, ...context }: NoteContext,
  student_id: string,
  id: string,
): LiveObservation {
  const { prefill_subtests, ...summary } = tagSummary(input.tags);
  // Array.from splits by code point, so the cut can't halve an emoji. A blank note leaves the
  // field out.
  const note = Array.from(input.note?.trim() ?? '')
    .slice(0, NOTE_MAX)
    .join('');
  return {
    id,
    ...context,
    lesson_ref: lessonOf(student_id),
    student_id,
    ...(block?.instance_id && { block_instance_id: block.instance_id }),
    ...(block && { block_type: block.block_type }),
    ...(observer_role && { observer_role }),
    recorded_at: now,
    signal_type: input.signal,
    tags: [...new Set(input.tags)],
    ...summary,
    ...(note && { note }),
    trigger: newTrigger(input.trigger, prefill_subtests),
    updated_at: now,
    updated_by_device: context.device_id,
  };
}

/**
 * Tags preselect subtests for a skill check alone; a placement gets an empty list.
 */
function newTrigger(asked: NoteInput['trigger'], subtests: Subtest[]): ObservationTrigger {
  if (asked.type === 'NONE') return { type: 'NONE', prefill_subtests: [] };
  return {
    type: asked.type,
    mode: asked.mode ?? 'QUEUE_FOR_BUDDY',
    prefill_subtests: asked.type === 'TYPE2_EGRA' ? subtests : [],
    status: 'QUEUED',
  };
}
