import { nextStamp } from '../../base/stamps.ts';
import {
  normalizeLearnerCode,
  rememberLearnerCode,
} from '../../rules/club/children/learner-codes.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { PutOp } from '../../store/write-ops.ts';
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
    let kept: PutOp[] = [];
    if (normalizeLearnerCode(put.learner_code) !== normalizeLearnerCode(stored.learner_code)) {
      await assertCodeIsFree(stored.cohort_id, put.learner_code, store);
      put = { ...put, learner_code_at: nextStamp(store.nowIso(), stored.learner_code_at) };
      kept = await keepCode(stored, store);
    }
    const [written] = await store.write([{ table: 'students', put }, ...kept]);
    return written;
  });
}

/** Older spreadsheets name the child by its code of before: no other child may get it. */
async function keepCode({ cohort_id, learner_code }: Student, store: Store): Promise<PutOp[]> {
  const club = await store.cohorts.get(cohort_id);
  const put = club && rememberLearnerCode(club, learner_code);
  return put && put !== club ? [{ table: 'cohorts', put, keepStamp: true, derived: true }] : [];
}
