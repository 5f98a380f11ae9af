import { localDateOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import { LEARNER_FLAGS, type LearnerFlag } from '../../model/club-constants.ts';
import { bandOf } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { GROUP_CODE_OF_TRACK } from '../../model/tracks.ts';
import type { Assessment } from './assessment-record.ts';
import {
  compareAssessments,
  finishedAt,
  isRealAssessment,
  latestRealByStudent,
} from './latest-results.ts';
import {
  ASSESSMENT_FLAGS,
  isPlacementForm,
  type PlacementResult,
  resultFlags,
} from './placement-result.ts';

export type StudentAssessmentFields = Pick<
  Student,
  'current_level' | 'active_flags' | 'last_form_used' | 'last_assessed_at' | 'last_sheet'
>;

/** `student` is the very same record when nothing changed; callers then skip the write. */
export interface StudentChange {
  student: Student;
  changed: boolean;
}

/** The child once a run has ended. One who has a group keeps it, unless that came from another result of the same day. */
export function deriveStudentAfterRun(
  child: Student,
  assessments: readonly Assessment[],
  record: Assessment,
  at: string,
): StudentChange {
  const { derived, changed } = deriveStudentFields(child, assessments);
  const student = changed ? withDerived(child, derived) : child;
  if (child.current_group) {
    // A level that a lead teacher sets moves the child by itself, and is dated from that moment.
    const isLevelSet = record.computed_result?.teacher_override_group;
    const regrouped = isLevelSet ? student : regroupByResults(student, assessments);
    return { student: regrouped, changed: regrouped !== child };
  }
  if (record.status !== 'COMPLETED') return { student, changed };
  const grouped = setGroupFromResult(withDerived(child, derived), record, at);
  return grouped.changed ? grouped : { student, changed };
}

/**
 * The child with the group that its results give it, unless an adult has given it one. Two adults may have tested it on
 * one day, neither knowing of the other: the newest result of that day counts. Where the result turns out to be another
 * child's, the newest one left does, and without any the child is new again.
 */
export function regroupByResults(child: Student, assessments: readonly Assessment[]): Student {
  const newestFirst = assessments
    .filter(record => record.student_id === child.student_id)
    .sort(compareAssessments);
  const source = newestFirst.find(record => finishedAt(record) === child.group_assigned_at);
  if (child.current_group && !source) return child;
  const counting = newestFirst.filter(one => isRealAssessment(one) && one.computed_result);
  const left = source ? counting[0] : counting.at(-1);
  const day = (source && isRealAssessment(source) ? source : left)?.assessed_on;
  const from = counting.find(({ assessed_on }) => assessed_on === day);
  if (from) {
    const group_assigned_at = finishedAt(from);
    return { ...setGroupFromResult(child, from, group_assigned_at).student, group_assigned_at };
  }
  if (!child.current_group) return child;
  const { team_id: _, ...unplaced } = child;
  return { ...unplaced, current_group: null, group_assigned_at: null };
}

export function withFlagsOf(
  source: Pick<Student, 'active_flags'>,
  taken: readonly LearnerFlag[],
  child: Student,
): Student {
  const active_flags = LEARNER_FLAGS.filter(flag =>
    (taken.includes(flag) ? source : child).active_flags.includes(flag),
  );
  return { ...child, active_flags };
}

export function setGroupFromResult(child: Student, record: Assessment, at: string): StudentChange {
  const group = record.computed_result && groupOfResult(record.computed_result);
  if (!group || group === child.current_group) return { student: child, changed: false };
  return { student: { ...child, current_group: group, group_assigned_at: at }, changed: true };
}

function groupOfResult(result: PlacementResult) {
  const track = bandOf(result);
  return track && GROUP_CODE_OF_TRACK[track];
}

/** A children's list brings no results: without this, other devices would take the day of typing for the child's. */
function sheetTypedLater(result: Assessment): Pick<Student, 'last_sheet'> {
  const { source, assessed_on } = result;
  const at = finishedAt(result);
  const isLater = source === 'PAPER' && assessed_on !== localDateOf(at);
  return isLater ? { last_sheet: { at, assessed_on } } : {};
}

/** What a child's record takes over from its assessments. */
export function deriveStudentFields(
  child: Student,
  assessments: readonly Assessment[],
): { derived: StudentAssessmentFields; changed: boolean } {
  const own = assessments.filter(
    assessment => assessment.student_id === child.student_id && assessment.computed_result,
  );
  const placements = own.filter(assessment => isPlacementForm(assessment.form_id));
  const latest = latestRealByStudent(own).get(child.student_id);
  const lastForm = latestRealByStudent(placements).get(child.student_id)?.form_id;
  const result = latest?.computed_result;
  // The device that runs a big assessment may not hold the child's placements.
  const knownForm = result ? child.last_form_used : null;
  const flags = new Set(child.active_flags.filter(flag => !ASSESSMENT_FLAGS.includes(flag)));
  for (const flag of result ? resultFlags(result) : []) flags.add(flag);

  const derived: StudentAssessmentFields = {
    current_level: result?.assigned_level ?? 'UNASSESSED',
    active_flags: LEARNER_FLAGS.filter(flag => flags.has(flag)),
    last_form_used: isPlacementForm(lastForm) ? lastForm : knownForm,
    last_assessed_at: latest ? finishedAt(latest) : null,
    ...(latest && sheetTypedLater(latest)),
  };
  const changed =
    derived.current_level !== child.current_level ||
    derived.active_flags.join() !== child.active_flags.join() ||
    derived.last_form_used !== child.last_form_used ||
    derived.last_assessed_at !== child.last_assessed_at ||
    derived.last_sheet?.assessed_on !== child.last_sheet?.assessed_on;
  return { derived, changed };
}

export function withDerived(child: Student, derived: StudentAssessmentFields): Student {
  return withField({ ...child, ...derived }, 'last_sheet', derived.last_sheet);
}
