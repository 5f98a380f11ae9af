import { compareCodeUnits } from '../../../base/compare.ts';
import { localDateOf } from '../../../base/dates.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';
import { assessedElsewhereOn, lastAssessedOn } from '../placement/newest-result.ts';
import type { SkillCheck } from '../skill/skill-check.ts';
import { isSkillCheckResult } from '../skill/skill-check-result.ts';
import {
  type CheckTrigger,
  type CheckType,
  compareObservations,
  type LiveObservation,
  type TriggerMode,
} from './observations.ts';
import { isOnOrAfterDayOf } from './result-day.ts';

/** A note that asks for a check. */
export type TriggeredObservation = LiveObservation & { trigger: CheckTrigger };

/** A check that a class session still has to do, or did today. */
export interface TriggerQueueRow {
  student_id: string;
  observation_id: string;
  type: CheckType;
  /** The note was taken in another session. */
  rolled: boolean;
}

export const TRIGGER_TYPE_LABELS: Readonly<Record<CheckType, string>> = {
  TYPE1_TARL: 'Placement',
  TYPE2_EGRA: 'Skill check',
};

export const TRIGGER_MODE_LABELS: Readonly<Record<TriggerMode, string>> = {
  LAUNCH_NOW: 'Now',
  QUEUE_FOR_BUDDY: 'Today’s buddy check-in',
  QUEUE_NEXT_WEEK: 'Next week',
};

export function hasTrigger(observation: LiveObservation): observation is TriggeredObservation {
  return observation.trigger.type !== 'NONE';
}

/**
 * The checks that notes ask for in a session: its own, and whatever earlier weeks left over. One that was not opened
 * from its note is stored as done by the phone's class notes, perhaps weeks later; when it was, the `children` tell.
 */
export function sessionTriggerQueue(
  observations: readonly LiveObservation[],
  session: ClassSession,
  children: readonly Student[] = [],
): TriggerQueueRow[] {
  const { class_session_id, week_number, session_date } = session;
  const present = presentIds(session);
  const isOwn = (note: LiveObservation) => note.session_id === class_session_id;
  const childOf = new Map(children.map(child => [child.student_id, child]));
  const isDoneBefore = (note: TriggeredObservation) => {
    const day = checkedSince(note, childOf.get(note.student_id));
    return day !== null && day < session_date;
  };
  return observations
    .filter(hasTrigger)
    .filter(note => !isDoneBefore(note))
    .filter(note =>
      isOwn(note) ? note.trigger.mode === 'QUEUE_FOR_BUDDY' : note.week_number < week_number,
    )
    .filter(
      ({ trigger: { status }, updated_at }) =>
        status === 'QUEUED' || (status === 'DONE' && updated_at.slice(0, 10) === session_date),
    )
    .filter(note => (present.size > 0 ? present.has(note.student_id) : isOwn(note)))
    .sort(compareObservations)
    .map(note => ({
      student_id: note.student_id,
      observation_id: note.id,
      type: note.trigger.type,
      rolled: !isOwn(note),
    }));
}

/** The day of the child's latest check of the kind that a note asks for; null when there was none since the note. */
function checkedSince({ trigger, recorded_at }: TriggeredObservation, child?: Student) {
  const isPlacement = trigger.type === 'TYPE1_TARL';
  const at = isPlacement ? child?.last_assessed_at : child?.skill_checked_at;
  if (!child || !at || at < recorded_at) return null;
  const day = isPlacement ? lastAssessedOn(child) : localDateOf(at);
  // A sheet typed in since may be from before the note.
  return day && isOnOrAfterDayOf(day, recorded_at) ? day : null;
}

export function observedChildIds(entries: readonly { readonly student_id: string }[]): string[] {
  return [...new Set(entries.map(({ student_id }) => student_id))];
}

/** The second list in front, then who is only on the first. */
export function mergeChildIds(ids: readonly string[], first: readonly string[]): string[] {
  return [...new Set([...first, ...ids])];
}

/**
 * This session's requests newest first, and the open ones of other sessions oldest first. Of the `children` who have
 * left since, nobody is waited for.
 */
export function splitTriggers(
  observations: readonly LiveObservation[],
  sessionId: string,
  children: readonly Pick<Student, 'student_id' | 'active'>[] = [],
): { today: TriggeredObservation[]; earlier: TriggeredObservation[] } {
  const left = new Set(observedChildIds(children.filter(child => !child.active)));
  const triggered = observations
    .filter(hasTrigger)
    .filter(note => note.trigger.status !== 'QUEUED' || !left.has(note.student_id))
    .sort(compareObservations);
  return {
    today: triggered.filter(note => note.session_id === sessionId).reverse(),
    earlier: triggered.filter(
      note => note.session_id !== sessionId && note.trigger.status === 'QUEUED',
    ),
  };
}

/**
 * The notes whose check has been done meanwhile, marked as done; only those. With the `children` also
 * those whose check is on another device: they have no result to name, and are not to be stored.
 */
export function completeTriggers(
  observations: readonly LiveObservation[],
  placements: readonly Assessment[],
  skillChecks: readonly SkillCheck[],
  children: readonly Student[] = [],
): TriggeredObservation[] {
  return observations.filter(hasTrigger).flatMap(note => {
    if (note.trigger.status !== 'QUEUED') return [];
    const linked_assessment_id =
      note.trigger.type === 'TYPE1_TARL'
        ? settlingPlacement(note, placements)
        : settlingSkillCheck(note, skillChecks);
    if (linked_assessment_id !== undefined) {
      return { ...note, trigger: { ...note.trigger, status: 'DONE', linked_assessment_id } };
    }
    const child = children.find(({ student_id }) => student_id === note.student_id);
    if (!child || !isDoneElsewhere(note, child, placements)) return [];
    return { ...note, trigger: { ...note.trigger, status: 'DONE' } };
  });
}

/** All the notes; a check that was done counts before its note says so. */
export function withChecksDone(
  observations: readonly LiveObservation[],
  placements: readonly Assessment[],
  skillChecks: readonly SkillCheck[],
  children: readonly Student[],
): LiveObservation[] {
  const done = new Map(
    completeTriggers(observations, placements, skillChecks, children).map(note => [note.id, note]),
  );
  return observations.map(note => done.get(note.id) ?? note);
}

/** The notes whose check nobody has done yet, whichever way it was opened. */
export function waitingTriggers(
  observations: readonly LiveObservation[],
  placements: readonly Assessment[],
  skillChecks: readonly SkillCheck[],
  children: readonly Student[],
): TriggeredObservation[] {
  return withChecksDone(observations, placements, skillChecks, children)
    .filter(hasTrigger)
    .filter(({ trigger }) => trigger.status === 'QUEUED');
}

function isDoneElsewhere(
  note: TriggeredObservation,
  child: Student,
  placements: readonly Assessment[],
): boolean {
  if (checkedSince(note, child) === null) return false;
  if (note.trigger.type === 'TYPE2_EGRA') return true;
  const own = placements.filter(record => record.student_id === child.student_id);
  return assessedElsewhereOn(child, own) !== null;
}

function settlingPlacement(
  { student_id, recorded_at }: LiveObservation,
  placements: readonly Assessment[],
): string | undefined {
  return placements
    .filter(
      record =>
        record.student_id === student_id &&
        isRealAssessment(record) &&
        record.started_at >= recorded_at &&
        isOnOrAfterDayOf(record.assessed_on, recorded_at),
    )
    .sort((a, b) => compareCodeUnits(a.started_at, b.started_at))[0]?.assessment_id;
}

function settlingSkillCheck(
  { id, student_id, recorded_at }: LiveObservation,
  skillChecks: readonly SkillCheck[],
): string | undefined {
  return skillChecks
    .filter(
      check =>
        check.student_id === student_id &&
        isSkillCheckResult(check) &&
        (check.trigger_observation_id === id ||
          (check.updated_at >= recorded_at && isOnOrAfterDayOf(check.assessed_on, recorded_at))),
    )
    .sort((a, b) => compareCodeUnits(a.updated_at, b.updated_at))[0]?.id;
}

export function cancelTrigger(
  observation: TriggeredObservation,
  now: string,
): TriggeredObservation {
  const trigger = { ...observation.trigger, status: 'CANCELLED' as const };
  return { ...observation, trigger, updated_at: now };
}

/** Where the check that a note asks for is run. */
export function triggerLaunchTarget(
  { id, student_id, trigger }: LiveObservation,
  sessionId: string,
): { path: string; query: Record<string, string> } {
  if (trigger.type !== 'TYPE2_EGRA') {
    return { path: '/assess', query: { student: student_id, class_session: sessionId } };
  }
  const prefill = trigger.prefill_subtests.join(',');
  const query = { id: student_id, obs: id, ...(prefill && { prefill }) };
  return { path: '/student/assess', query };
}
