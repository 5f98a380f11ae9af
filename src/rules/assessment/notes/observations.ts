import { compareCodeUnits } from '../../../base/compare.ts';
import type { PlanBlockType } from '../../course/plan/block-types/block-catalogue.ts';
import type { Seat } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { seatLabelOrNull } from '../../model/seats.ts';
import type { SignalType, SkillDomain, Subtest } from '../skill/skill-enums.ts';
import type { SuspectedItems } from './observation-tags.ts';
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
  /** Taken out: it was about another child. Kept, as other devices and backups may still hold the note. */
  removed_at?: string;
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

export function observerSeatLabel(seat: Seat | null | undefined): ObserverRole | undefined {
  return seatLabelOrNull(seat) ?? undefined;
}

function isRemovedNote({ removed_at }: Pick<LiveObservation, 'removed_at'>): boolean {
  return removed_at !== undefined;
}

export function withoutRemovedNotes(notes: readonly LiveObservation[]): LiveObservation[] {
  return notes.filter(note => !isRemovedNote(note));
}

/** Oldest first. */
export function compareObservations(
  a: Pick<LiveObservation, 'recorded_at' | 'id'>,
  b: Pick<LiveObservation, 'recorded_at' | 'id'>,
): number {
  return compareCodeUnits(a.recorded_at, b.recorded_at) || compareCodeUnits(a.id, b.id);
}
