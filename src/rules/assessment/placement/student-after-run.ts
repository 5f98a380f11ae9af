import { LEARNER_FLAGS } from '../../model/club-constants.ts';
import { bandOf } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { GROUP_CODE_OF_TRACK } from '../../model/tracks.ts';
import type { Assessment } from './assessment-record.ts';
import { latestRealByStudent } from './latest-results.ts';
import {
  ASSESSMENT_FLAGS,
  isPlacementForm,
  type PlacementResult,
  resultFlags,
} from './placement-result.ts';

export type StudentAssessmentFields = Pick<
  Student,
  'current_level' | 'active_flags' | 'last_form_used' | 'last_assessed_at'
>;

/** `student` is the very same record when nothing changed; callers then skip the write. */
export interface StudentChange {
  student: Student;
  changed: boolean;
}

/** The child once a run has ended. A child who already has a group keeps it. */
export function deriveStudentAfterRun(
  child: Student,
  assessments: readonly Assessment[],
  record: Assessment,
  at: string,
): StudentChange {
  const { derived, changed } = deriveStudentFields(child, assessments);
  const student = changed ? { ...child, ...derived } : child;
  if (record.status !== 'COMPLETED' || child.current_group) return { student, changed };
  const grouped = setGroupFromResult(student, record, at);
  return { student: grouped.student, changed: changed || grouped.changed };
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
    last_assessed_at: latest?.completed_at ?? latest?.entered_at ?? null,
  };
  const changed =
    derived.current_level !== child.current_level ||
    derived.active_flags.join() !== child.active_flags.join() ||
    derived.last_form_used !== child.last_form_used ||
    derived.last_assessed_at !== child.last_assessed_at;
  return { derived, changed };
}
