import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { PlacementFormId, StaffMode } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { currentWave } from '../big/assessment-windows.ts';
import type { QueueTier } from '../big/queue-tier.ts';
import { type FormChooser, pickQueue } from '../big/reassessment-tiers.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { assessedElsewhereOn, lastAssessedOn } from '../placement/newest-result.ts';
import type { AssessmentFormId } from '../placement/placement-bundle.ts';
import { nextPlacementForm } from '../placement/placement-result.ts';
import { isOvertaken } from '../placement/resumed-run.ts';
import { masteryWatchIds } from '../sounds/mastery.ts';
import {
  baselineQueueIds,
  baselineSlots,
  baselineSlotWeights,
  baselineWavesOf,
  withLatecomers,
} from './baseline-waves.ts';
import { presentChildren } from './present-children.ts';

export type QueueStatus = 'DONE' | 'IN_PROGRESS' | 'SAID_NO' | 'STOPPED' | 'TODO';

/** Where a child stands, with the run that tells it. */
export interface ChildQueueStatus {
  status: QueueStatus;
  assessment_id: string | null;
  form_id: AssessmentFormId | null;
}

/** The session, or the day on which there is none. */
export interface QueueDay {
  week: number;
  date: string;
  sessionId: string;
}

export interface QueueRow extends ChildQueueStatus {
  student: Student;
  tier: QueueTier;
  days_since_last: number | null;
}

export const TIER_LABELS: Readonly<Record<QueueTier, string>> = {
  NEW: 'New',
  CATCH_UP: 'Catch-up',
  WATCH: 'Watch',
  DUE: 'Due',
};

/** The records from which a session's queue is picked. */
export interface QueueRecords {
  students: readonly Student[];
  assessments: readonly Assessment[];
  device: { readonly last_form_used?: PlacementFormId | null };
  /** Children who come before everybody else. */
  hearFirst?: ReadonlySet<string>;
}

type QueueConfig = Pick<ClubConfig, 'queue_window_min' | 'min_per_student'>;

/**
 * The session with its queue, filled once after check-in; in week 1, where every child is assessed, also with those who
 * came since. The very same session comes back when there is nothing to fill, and the caller then writes nothing.
 */
export function fillSessionQueue(
  session: ClassSession,
  records: QueueRecords,
  config: ClubConfig,
  staffMode: StaffMode = '3_ADULTS',
): ClassSession {
  const present = presentChildren(session, records.students);
  if (present.length === 0 || session.ended_at) return session;
  if (session.mode === 'WEEK1_BASELINE') {
    const { baseline_waves: stored, week_number: week, session_date: date } = session;
    const children = { students: present, assessments: records.assessments, week, date };
    const lists = stored?.length
      ? withLatecomers(stored, children)
      : baselineWavesOf(baselineSlots({ ...children, slots: baselineSlotWeights(staffMode) }));
    if (lists === stored) return session;
    return {
      ...session,
      baseline_waves: [...lists],
      scheduled_assessment_queue: baselineQueueIds(lists),
    };
  }
  const isFilled = session.scheduled_assessment_queue.length > 0;
  if (isFilled || currentWave(config, session.week_number)) return session;
  const queue = pickSessionQueue(session, records, config);
  return queue.length > 0 ? { ...session, scheduled_assessment_queue: queue } : session;
}

export function pickSessionQueue(
  session: ClassSession,
  { students, assessments, device, hearFirst }: QueueRecords,
  config: QueueConfig,
): string[] {
  return pickIds(session, {
    students,
    assessments,
    hearFirst,
    config,
    chooseForm: nextPlacementForm,
    deviceLastForm: device.last_form_used,
    watchFirst: masteryWatchIds(students),
  });
}

interface PickOptions {
  students: readonly Student[];
  assessments: readonly Assessment[];
  config: QueueConfig;
  chooseForm: FormChooser;
  deviceLastForm: PlacementFormId | null | undefined;
  hearFirst?: ReadonlySet<string> | undefined;
  watchFirst?: ReadonlySet<string>;
}

function pickIds(session: ClassSession, options: PickOptions): string[] {
  const { queue } = pickQueue({
    ...options,
    students: presentChildren(session, options.students),
    week: session.week_number,
    sessionDate: session.session_date,
  });
  return queue.map(candidate => candidate.student_id);
}

/**
 * The rows of a session's queue, or of the queue it would get (`preview`): none in a round, when all have the big
 * assessment. Null for the week-1 session, which has lists of its own.
 */
export function sessionQueueRows({
  session,
  ...options
}: PickOptions & { session: ClassSession; config: ClubConfig }): {
  rows: QueueRow[];
  preview: boolean;
} | null {
  if (session.mode === 'WEEK1_BASELINE') return null;
  const stored = session.scheduled_assessment_queue;
  const preview = stored.length === 0 && !currentWave(options.config, session.week_number);
  const rows = queueRows({
    ...options,
    snapshot: preview ? pickIds(session, options) : stored,
    week: session.week_number,
    sessionDate: session.session_date,
    sessionId: session.class_session_id,
  });
  return { rows, preview };
}

/** Tiers and waiting days are those of the session's start: an assessment made today moves nobody. */
export function queueRows(input: {
  /** Child ids in queue order. */
  snapshot: readonly string[];
  students: readonly Student[];
  assessments: readonly Assessment[];
  week: number;
  sessionDate: string;
  sessionId: string;
  chooseForm: FormChooser;
  deviceLastForm: PlacementFormId | null | undefined;
}): QueueRow[] {
  const { week, sessionDate, sessionId, chooseForm, deviceLastForm } = input;
  const studentsById = new Map(input.students.map(child => [child.student_id, child]));
  const queued = [...new Set(input.snapshot)].flatMap(id => studentsById.get(id) ?? []);
  const { queue } = pickQueue({
    students: queued.map(child => ({ ...asBefore(child, sessionDate), active: true })),
    assessments: input.assessments.filter(record => record.week_number < week),
    week,
    sessionDate,
    config: { queue_window_min: queued.length, min_per_student: 1 },
    chooseForm,
    deviceLastForm: null,
  });
  const candidates = new Map(queue.map(candidate => [candidate.student_id, candidate]));

  const assessmentsByChild = groupedBy(input.assessments, record => record.student_id);
  let running = deviceLastForm;
  return queued.map(student => {
    const { tier, days_since_last } = candidates.get(student.student_id)!;
    const own = assessmentsByChild.get(student.student_id) ?? [];
    const place = { week, date: sessionDate, sessionId };
    const status = statusOfChild(student, place, own);
    const row = { ...status, student, tier, days_since_last };
    if (status.status === 'DONE' || status.status === 'IN_PROGRESS') return row;
    running = chooseForm(student.last_form_used, running);
    return { ...row, form_id: running };
  });
}

/** The child without what it was found to read in the week of that date, or later. */
function asBefore(child: Student, date: string): Student {
  const day = lastAssessedOn(child);
  return day && weekNumberOf(day, date) >= 1 ? { ...child, last_assessed_at: null } : child;
}

/** Done, without a run to open, is also a child whom another device assessed in that week. */
export function statusOfChild(
  child: Student,
  day: QueueDay,
  own: readonly Assessment[],
): ChildQueueStatus {
  const status = queueStatusOf(child, day, own);
  const elsewhere = status.status === 'DONE' ? null : assessedElsewhereOn(child, own);
  if (!elsewhere || weekNumberOf(elsewhere, day.date) !== 1) return status;
  return { status: 'DONE', assessment_id: null, form_id: child.last_form_used };
}

/** A finished assessment of the week counts before a run that was opened after it. */
export function queueStatusOf(
  child: Student,
  { week, sessionId }: QueueDay,
  assessments: readonly Assessment[],
): ChildQueueStatus {
  const own = assessments.filter(
    record => record.student_id === child.student_id && !record.is_irr_practice,
  );
  const done = startedLast(
    own.filter(record => record.status === 'COMPLETED' && record.week_number === week),
  );
  if (done) return statusFrom('DONE', done);
  const open = startedLast(
    own.filter(record => record.status === 'IN_PROGRESS' && !isOvertaken(record, child)),
  );
  if (open) return statusFrom('IN_PROGRESS', open);
  const last = startedLast(own.filter(record => record.class_session_id === sessionId));
  if (last?.status === 'ABORTED_NO_ASSENT') return statusFrom('SAID_NO', last);
  if (last?.status === 'ABANDONED') return statusFrom('STOPPED', last);
  return { status: 'TODO', assessment_id: null, form_id: null };
}

function statusFrom(status: QueueStatus, { assessment_id, form_id }: Assessment): ChildQueueStatus {
  return { status, assessment_id, form_id };
}

function startedLast(records: readonly Assessment[]): Assessment | undefined {
  return [...records].sort((a, b) => compareCodeUnits(b.started_at, a.started_at))[0];
}

/** Keeps the children who pass the test and fills the free places with fresh ones. */
export function topUpQueue(
  stored: readonly string[],
  isKept: (studentId: string) => boolean,
  fresh: readonly string[],
  capacity: number,
): string[] {
  const kept = new Set(stored.filter(isKept));
  const added = [...new Set(fresh)].filter(id => !kept.has(id));
  return [...kept, ...added.slice(0, Math.max(0, capacity - kept.size))];
}
