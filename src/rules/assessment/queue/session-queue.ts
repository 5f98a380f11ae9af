import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { BaselineWave, ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { PlacementFormId, StaffMode } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { currentWave } from '../big/assessment-windows.ts';
import type { QueueTier } from '../big/queue-tier.ts';
import { type FormChooser, pickQueue } from '../big/reassessment-tiers.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';
import { withLeftOffEnded } from '../placement/left-off-run.ts';
import { assessedElsewhereOn, lastAssessedOn } from '../placement/newest-result.ts';
import { isOvertaken } from '../placement/overtaken-run.ts';
import type { AssessmentFormId } from '../placement/placement-bundle.ts';
import { nextPlacementForm } from '../placement/placement-result.ts';
import { lastFormsRead } from '../placement/used-forms.ts';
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

/** What only the lists of the first day depend on. */
interface QueueOptions {
  readonly isSecondHalf: boolean;
  readonly staffMode: StaffMode;
}

/**
 * The session with its queue, filled once after check-in; in week 1, where every child is assessed, also with those who
 * came since. The very same session comes back when there is nothing to fill, and the caller then writes nothing.
 */
export function fillSessionQueue(
  session: ClassSession,
  records: QueueRecords,
  config: ClubConfig,
  { isSecondHalf = false, staffMode = '3_ADULTS' }: Partial<QueueOptions> = {},
): ClassSession {
  const present = presentChildren(session, records.students);
  if (present.length === 0 || session.ended_at) return session;
  if (session.mode === 'WEEK1_BASELINE') {
    const lists = baselineLists(session, records, { staffMode, isSecondHalf });
    const placed = placedAt(session, present, records);
    const queue = [...new Set([...baselineQueueIds(lists), ...placed])];
    const isKept = queue.every(id => session.scheduled_assessment_queue.includes(id));
    if (lists === session.baseline_waves && isKept) return session;
    return { ...session, baseline_waves: [...lists], scheduled_assessment_queue: queue };
  }
  const isFilled = session.scheduled_assessment_queue.length > 0;
  if (isFilled || currentWave(config, session.week_number)) return session;
  const queue = pickSessionQueue(session, records, config);
  return queue.length > 0 ? { ...session, scheduled_assessment_queue: queue } : session;
}

/** A late child may go straight to the adult who assesses: on no list, but seen as done like all others. */
function placedAt(
  { class_session_id: sessionId, session_date: date }: ClassSession,
  present: readonly Student[],
  { assessments }: QueueRecords,
): string[] {
  const results = assessments.filter(
    record => isRunOf({ date, sessionId }, record) && isRealAssessment(record),
  );
  const placed = new Set(results.map(({ student_id }) => student_id));
  return present.map(child => child.student_id).filter(id => placed.has(id));
}

function baselineLists(
  session: ClassSession,
  { students, assessments }: QueueRecords,
  { staffMode, isSecondHalf }: QueueOptions,
): readonly BaselineWave[] {
  const { baseline_waves: stored, week_number: week, session_date: date } = session;
  const present = presentChildren(session, students);
  const children = { students: present, assessments, week, date };
  if (stored?.length) return withLatecomers(stored, children, isSecondHalf);
  return baselineWavesOf(baselineSlots({ ...children, slots: baselineSlotWeights(staffMode) }));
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
  /** When an adult asked for a child whose placement is still to come. */
  askedAt?: ReadonlyMap<string, string>;
}): QueueRow[] {
  const { week, sessionDate, sessionId, chooseForm, deviceLastForm, askedAt } = input;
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
  const lastFormOf = lastFormsRead(withLeftOffEnded(input.assessments, sessionDate));
  let running = deviceLastForm;
  return queued.map(student => {
    const { tier, days_since_last } = candidates.get(student.student_id)!;
    const own = assessmentsByChild.get(student.student_id) ?? [];
    const place = { week, date: sessionDate, sessionId };
    const status = statusOfChild(student, place, own, askedAt?.get(student.student_id));
    const row = { ...status, student, tier, days_since_last };
    if (status.status === 'DONE' || status.status === 'IN_PROGRESS') return row;
    running = chooseForm(lastFormOf(student), running);
    return { ...row, form_id: running };
  });
}

/** The child without what it was found to read in the week of that date, or later. */
function asBefore(child: Student, date: string): Student {
  const day = lastAssessedOn(child);
  return day && weekNumberOf(day, date) >= 1 ? { ...child, last_assessed_at: null } : child;
}

/**
 * Done, without a run to open, is also a child whom another device assessed in that week. What a child had
 * finished before an adult asked for it again doesn't count.
 */
export function statusOfChild(
  child: Student,
  day: QueueDay,
  own: readonly Assessment[],
  askedAt = '',
): ChildQueueStatus {
  const counted = own.filter(
    record => record.status !== 'COMPLETED' || record.started_at >= askedAt,
  );
  const status = queueStatusOf(child, day, counted);
  const elsewhere = status.status === 'DONE' ? null : assessedElsewhereOn(child, own);
  if (!elsewhere || weekNumberOf(elsewhere, day.date) !== 1 || child.last_assessed_at! < askedAt)
    return status;
  return { status: 'DONE', assessment_id: null, form_id: child.last_form_used };
}

/**
 * A finished assessment of the week counts before a run that was opened after it, and so does one of the
 * session that a clock ahead has put into a later week.
 */
export function queueStatusOf(
  child: Student,
  day: QueueDay,
  assessments: readonly Assessment[],
): ChildQueueStatus {
  const own = assessments.filter(
    record => record.student_id === child.student_id && !record.is_irr_practice,
  );
  const isOfDay = (record: Assessment) =>
    record.week_number === day.week ||
    (record.week_number > day.week && record.class_session_id === day.sessionId);
  const done = startedLast(own.filter(record => record.status === 'COMPLETED' && isOfDay(record)));
  if (done) return statusFrom('DONE', done);
  const open = startedLast(
    own.filter(
      record => record.status === 'IN_PROGRESS' && !isOvertaken(record, own, child, day.date),
    ),
  );
  if (open) return statusFrom('IN_PROGRESS', open);
  const last = startedLast(own.filter(record => isRunOf(day, record)));
  if (last?.status === 'ABORTED_NO_ASSENT') return statusFrom('SAID_NO', last);
  if (last?.status === 'ABANDONED') return statusFrom('STOPPED', last);
  return { status: 'TODO', assessment_id: null, form_id: null };
}

/**
 * By its day: started on a child's own page it names no session, and on another device maybe one made there. A session
 * may also be held on another day than its own.
 */
function isRunOf(
  { date, sessionId }: Omit<QueueDay, 'week'>,
  { class_session_id, assessed_on }: Assessment,
): boolean {
  return assessed_on === date || class_session_id === sessionId;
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
