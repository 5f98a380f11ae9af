import { compareCodeUnits } from '../../../base/compare.ts';
import type { PlanBlockType } from '../../course/plan/block-types/block-catalogue.ts';
import type { Seat } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { seatLabelOrNull } from '../../model/seats.ts';
import type { SignalType, SkillDomain, Subtest } from '../skill/skill-enums.ts';
import { type SuspectedItems, tagSummary } from './observation-tags.ts';
import type { SessionBlock } from './session-blocks.ts';

/** What an adult noted about one child in class (table `liveObservations`). */
export interface LiveObservation {
  id: string;
  cohort_id: string;
  student_id: string;
  session_id: string;
  week_number: number;
  /** The lesson that the whole class took. */
  lesson_ref: LessonId | null;
  block_instance_id?: string;
  block_type?: PlanBlockType;
  observer_teacher_id: string;
  observer_role?: ObserverRole;
  device_id: string;
  recorded_at: string;
  signal_type: SignalType;
  skill_domains: SkillDomain[];
  /** Tag ids as chosen. */
  tags: string[];
  suspected_items: SuspectedItems;
  note?: string;
  trigger: ObservationTrigger;
  updated_at: string;
  updated_by_device: string;
}

export type ObserverRole = 'A1' | 'A2' | 'A3';

/** A placement or a skill check. */
export type CheckType = 'TYPE1_TARL' | 'TYPE2_EGRA';
export type TriggerMode = 'LAUNCH_NOW' | 'QUEUE_FOR_BUDDY' | 'QUEUE_NEXT_WEEK';

/** The check that a note asks for. */
export interface CheckTrigger {
  type: CheckType;
  mode: TriggerMode;
  /** The parts with which a skill check begins; empty for the track's usual ones. */
  prefill_subtests: Subtest[];
  status: 'QUEUED' | 'DONE' | 'CANCELLED';
  /** The placement or skill check that settled the note. */
  linked_assessment_id?: string;
}

export type ObservationTrigger = { type: 'NONE'; prefill_subtests: Subtest[] } | CheckTrigger;

export const SIGNAL_LABELS: Readonly<Record<SignalType, string>> = {
  SUSPECTED_GAP: 'Suspected gap',
  STRONG_PROGRESS: 'Strong progress',
  LEARNING_NOTE: 'Learning note',
};

export interface NoteInput {
  student_ids: readonly string[];
  signal: SignalType;
  tags: readonly string[];
  note: string | null;
  trigger: { type: 'NONE' } | { type: CheckType; mode?: TriggerMode };
}

export interface NoteContext {
  cohort_id: string;
  session_id: string;
  week_number: number;
  /** The lesson that the child takes in the session. */
  lessonOf: (student_id: string) => LessonId | null;
  /** The block that the adult was in. */
  block: SessionBlock | null;
  observer_teacher_id: string;
  observer_role?: ObserverRole;
  device_id: string;
  now: string;
}

export const NOTE_MAX = 140;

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

function buildObservation(
  input: NoteInput,
  { block, observer_role, now, lessonOf, ...context }: NoteContext,
  student_id: string,
  id: string,
): LiveObservation {
  const { prefill_subtests, ...summary } = tagSummary(input.tags);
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

function newTrigger(asked: NoteInput['trigger'], subtests: Subtest[]): ObservationTrigger {
  if (asked.type === 'NONE') return { type: 'NONE', prefill_subtests: [] };
  return {
    type: asked.type,
    mode: asked.mode ?? 'QUEUE_FOR_BUDDY',
    prefill_subtests: asked.type === 'TYPE2_EGRA' ? subtests : [],
    status: 'QUEUED',
  };
}

export function observerSeatLabel(seat: Seat | null | undefined): ObserverRole | undefined {
  return seatLabelOrNull(seat) ?? undefined;
}

/** Oldest first. */
export function compareObservations(
  a: Pick<LiveObservation, 'recorded_at' | 'id'>,
  b: Pick<LiveObservation, 'recorded_at' | 'id'>,
): number {
  return compareCodeUnits(a.recorded_at, b.recorded_at) || compareCodeUnits(a.id, b.id);
}
