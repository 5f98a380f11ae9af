import { groupedBy } from '../../base/grouped-by.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { latestPromotionDecisions } from '../../rules/club/move-up/promotions.ts';
import type { Student } from '../../rules/model/student.ts';
import { withAdvice } from '../../rules/sync/bundle/bundled-results.ts';
import type { CohortState } from '../../rules/sync/cohort-state.ts';
import type { Store } from '../../store/store.ts';

interface Results {
  readonly assessments: readonly Assessment[];
  readonly checks: readonly SkillCheck[];
}

/** What each key has opened, by child and by its latest results. It goes with the key, once the store is locked. */
const foundBy = new WeakMap<CryptoKey, Map<string, Results>>();

/** A newer result or skill check changes this, and so does one that is corrected or taken out. */
const keyOf = (child: Student) =>
  [
    child.student_id,
    child.last_assessed_at,
    child.current_level,
    child.group_assigned_at,
    child.level_kept_after,
    child.removed_results,
    child.skill_checked_at,
    child.word_check?.checked_at,
    child.removed_checks,
  ].join();

/**
 * The children with what follows from their results. Those can only be found among everybody's, so that is done once for
 * each child and result.
 */
export async function loadAdvisedChildren(
  { students, class_sessions }: Pick<CohortState, 'students' | 'class_sessions'>,
  cohort_id: string,
  store: Store,
): Promise<readonly Student[]> {
  const key = store.requireDek();
  const found = foundBy.get(key) ?? new Map<string, Results>();
  foundBy.set(key, found);
  const isPlaced = (child: Student) => child.active && child.last_assessed_at !== null;
  const unread = students.filter(child => isPlaced(child) && !found.has(keyOf(child)));
  try {
    if (unread.length > 0) {
      const ids = new Set(unread.map(({ student_id }) => student_id));
      const isTheirs = ({ student_id }: Assessment | SkillCheck) => ids.has(student_id);
      const [assessments, checks] = await Promise.all([
        store.assessments.query({ cohort_id }, isTheirs),
        store.diagnostics.query({ cohort_id }, isTheirs),
      ]);
      const resultsOf = groupedBy(assessments, ({ student_id }) => student_id);
      const checksOf = groupedBy(checks, ({ student_id }) => student_id);
      for (const child of unread) {
        const { student_id: id } = child;
        const results = { assessments: resultsOf.get(id) ?? [], checks: checksOf.get(id) ?? [] };
        found.set(keyOf(child), results);
      }
    }
  } catch (error) {
    if (!store.isUnlocked()) throw error;
    // A damaged result must not keep the list from the phones.
    console.error('Could not read which checks follow from results', error);
    return students;
  }
  const decisions = latestPromotionDecisions(class_sessions);
  return students.map(child => {
    const { assessments = [], checks = [] } = found.get(keyOf(child)) ?? {};
    return withAdvice(child, assessments, checks, decisions);
  });
}

/** After an import or a typed sheet: an older result that was still missing can show that a child needs a check. */
export function forgetResults(store: Store): void {
  if (store.isUnlocked()) foundBy.delete(store.requireDek());
}
