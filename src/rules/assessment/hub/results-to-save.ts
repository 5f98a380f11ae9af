/*
 * Lists the finished but unsaved results of active children, each with the route that opens it.
 * Big assessments and skill checks are first looked up by child, then the children are walked in
 * name order. A child can give no result, one, or two, with the big assessment first.
 */
import { groupedBy } from '../../../base/grouped-by.ts';
import { byChildName } from '../../model/child-names.ts';
import type { Student } from '../../model/student.ts';
import { unsavedWaves } from '../big/open-wave-run.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import type { SkillCheck } from '../skill/skill-check.ts';
import type { SkillCheckBank } from '../skill/skill-check-bank.ts';
import { checkToFinish } from '../skill/skill-check-choice.ts';

/** What a child has read to the end, and nobody has saved. */
export interface UnsavedResult {
  student_id: string;
  kind: 'Big assessment' | 'Skill check';
  target: { path: string; query: Record<string, string> };
}

interface Results {
  students: readonly Student[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
}

export function resultsToSave(
  { students, assessments, diagnostics }: Results,
  bank: SkillCheckBank,
): UnsavedResult[] {
  const waves = unsavedWaves(assessments);
  const checks = groupedBy(diagnostics, check => check.student_id);
  // `filter` has made a new array, so sorting it in place leaves the caller's `students` as they
  // were.
  const children = students.filter(child => child.active).sort(byChildName);
  return children.flatMap(child => {
    const { student_id } = child;
    const wave = waves.get(student_id);
    const check = checkToFinish(checks.get(student_id) ?? [], child, bank);
    const results: UnsavedResult[] = [];
    if (wave) {
      const target = { path: '/assess/wave', query: { id: wave.assessment_id } };
      results.push({ student_id, kind: 'Big assessment', target });
    }
    if (check) {
      // Here `id` is the child and `diag` the check, while in the route above `id` is the
      // assessment; the two must not be mixed up.
      const target = { path: '/student/assess', query: { id: student_id, diag: check.id } };
      results.push({ student_id, kind: 'Skill check', target });
    }
    return results;
  });
}
