import { nextStamp } from '../../base/stamps.ts';
import { normalizeLearnerCode } from '../../rules/club/children/learner-codes.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { assertCodeIsFree } from './learner-codes.ts';

/** Like `updateStudent`, for a change that may give the child another learner code: throws when that is taken. */
export function editStudent(
  studentId: string,
  change: (child: Student) => Student,
  store: Store = getStore(),
): Promise<Student | null> {
  return store.inTurn(async () => {
    const stored = await store.students.get(studentId);
    if (!stored) return null;
    let put = change(stored);
    if (put === stored) return stored;
    if (normalizeLearnerCode(put.learner_code) !== normalizeLearnerCode(stored.learner_code)) {
      await assertCodeIsFree(stored.cohort_id, put.learner_code, store);
      put = { ...put, learner_code_at: nextStamp(store.nowIso(), stored.learner_code_at) };
    }
    const [written] = await store.write([{ table: 'students', put }]);
    return written;
  });
}
