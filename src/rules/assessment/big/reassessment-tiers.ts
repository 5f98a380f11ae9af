import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { PlacementFormId } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';
import { assessedElsewhereOn, isLongAgo } from '../placement/newest-result.ts';
import { queueCapacity } from './queue-capacity.ts';
import { QUEUE_TIERS, type QueueTier, tierOfChild } from './queue-tier.ts';

/** Picks a child's form from its last one and the form before it in the queue. */
export type FormChooser = (
  childLastForm: PlacementFormId | null | undefined,
  runningForm: PlacementFormId | null | undefined,
) => PlacementFormId;

export interface QueueCandidate {
  student_id: string;
  learner_code: string;
  tier: QueueTier;
  form_id: PlacementFormId;
  /** Null for a child who was never assessed. */
  days_since_last: number | null;
}

export interface QueueInput {
  /** The children who are present. */
  students: readonly Student[];
  assessments: readonly Assessment[];
  week: number;
  sessionDate: string;
  config: Pick<ClubConfig, 'queue_window_min' | 'min_per_student'>;
  chooseForm: FormChooser;
  deviceLastForm: PlacementFormId | null | undefined;
  /** Children who come before everybody else. */
  hearFirst?: ReadonlySet<string> | undefined;
  /** Children who come before the others of the `WATCH` tier. */
  watchFirst?: ReadonlySet<string>;
}

const COVERED_WEEKS = 4;

/** The children to assess in a session, and those for whom the time is too short. */
export function pickQueue(input: QueueInput): { queue: QueueCandidate[]; rest: QueueCandidate[] } {
  const capacity = queueCapacity(input.config);
  const candidates = withForms(orderedChildren(input), input);
  return { queue: candidates.slice(0, capacity), rest: candidates.slice(capacity) };
}

interface Waiting {
  child: Student;
  tier: QueueTier;
  days_since_last: number | null;
}

type OrderInput = Omit<QueueInput, 'config' | 'chooseForm' | 'deviceLastForm'>;

/** Who was not assessed this week, in the order in which they should be taken. */
function orderedChildren({
  students,
  assessments,
  week,
  sessionDate,
  hearFirst,
  watchFirst,
}: OrderInput): Waiting[] {
  const doneThisWeek = assessedInWeek(assessments, week, { students, date: sessionDate });
  const lastDays = lastAssessedDates(students, assessments);
  const sessionDay = dayNumberOf(sessionDate);
  const isAskedFor = ({ child }: Waiting) => (hearFirst?.has(child.student_id) ? 0 : 1);
  const isFirst = ({ tier, child }: Waiting) =>
    tier === 'WATCH' && watchFirst?.has(child.student_id) ? 0 : 1;
  const daysWaited = ({ tier, days_since_last }: Waiting) =>
    tier === 'DUE' ? (days_since_last ?? 0) : 0;
  return students
    .filter(child => child.active && !doneThisWeek.has(child.student_id))
    .map((child): Waiting => {
      const lastDate = lastDays.get(child.student_id);
      return {
        child,
        tier: tierOfChild(child, lastDate !== undefined),
        days_since_last: lastDate === undefined ? null : sessionDay - dayNumberOf(lastDate),
      };
    })
    .sort(
      (a, b) =>
        isAskedFor(a) - isAskedFor(b) ||
        QUEUE_TIERS.indexOf(a.tier) - QUEUE_TIERS.indexOf(b.tier) ||
        isFirst(a) - isFirst(b) ||
        daysWaited(b) - daysWaited(a) ||
        compareCodeUnits(a.child.learner_code, b.child.learner_code),
    );
}

/** Neighbours in the queue get different forms, so that nobody learns one by listening. */
function withForms(
  waiting: readonly Waiting[],
  { chooseForm, deviceLastForm }: QueueInput,
): QueueCandidate[] {
  let running = deviceLastForm;
  return waiting.map(({ child, tier, days_since_last }) => {
    const form_id = chooseForm(child.last_form_used, running);
    running = form_id;
    const { student_id, learner_code } = child;
    return { student_id, learner_code, tier, form_id, days_since_last };
  });
}

/** The children whose results may lie on another device, and a date in the week that is asked about. */
interface ListedChildren {
  readonly students: readonly Student[];
  readonly date: string;
}

/** Children with a finished placement or big assessment in the week. */
export function assessedInWeek(
  assessments: readonly Assessment[],
  week: number,
  listed?: ListedChildren,
): Set<string> {
  const ids = assessedInWeeks(assessments, week, 1);
  if (!listed) return ids;
  for (const [id, day] of assessedElsewhere(listed.students, assessments)) {
    if (weekNumberOf(day, listed.date) === 1) ids.add(id);
  }
  return ids;
}

/** In so many weeks that end with this one. */
function assessedInWeeks(
  assessments: readonly Assessment[],
  week: number,
  weeks: number,
): Set<string> {
  const inWeeks = assessments.filter(
    record =>
      isRealAssessment(record) && week - weeks < record.week_number && record.week_number <= week,
  );
  return new Set(inWeeks.map(record => record.student_id));
}

function lastAssessedDates(
  students: readonly Student[],
  assessments: readonly Assessment[],
): Map<string, string> {
  const dates = assessedElsewhere(students, assessments);
  for (const record of assessments) {
    if (!isRealAssessment(record)) continue;
    const known = dates.get(record.student_id);
    if (known === undefined || record.assessed_on > known) {
      dates.set(record.student_id, record.assessed_on);
    }
  }
  return dates;
}

function assessedElsewhere(
  students: readonly Student[],
  assessments: readonly Assessment[],
): Map<string, string> {
  const byChild = groupedBy(assessments, record => record.student_id);
  const days = new Map<string, string>();
  for (const child of students) {
    const day = assessedElsewhereOn(child, byChild.get(child.student_id) ?? []);
    if (day) days.set(child.student_id, day);
  }
  return days;
}

/**
 * How many active children were assessed in the four weeks that end with this one. With a `date` the days up to it
 * count, as they do for each child, and so do children whom another device assessed.
 */
export function recentAssessmentCoverage(
  children: readonly Student[],
  assessments: readonly Assessment[],
  week: number,
  date?: string,
): { assessed: number; total: number } {
  const active = children.filter(child => child.active);
  const recent =
    date === undefined
      ? assessedInWeeks(assessments, week, COVERED_WEEKS)
      : assessedShortlyBefore(date, active, assessments);
  return {
    assessed: active.filter(child => recent.has(child.student_id)).length,
    total: active.length,
  };
}

function assessedShortlyBefore(
  date: string,
  students: readonly Student[],
  assessments: readonly Assessment[],
): Set<string> {
  const last = [...lastAssessedDates(students, assessments)];
  const recent = last.filter(([, day]) => !isLongAgo(dayNumberOf(date) - dayNumberOf(day)));
  return new Set(recent.map(([id]) => id));
}
