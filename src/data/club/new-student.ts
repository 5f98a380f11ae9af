import { newId } from '../../base/ids.ts';
import { newStudentProfile, type StudentDraft } from '../../rules/club/children/student-draft.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { assertCodeIsFree } from './learner-codes.ts';

/** Stores a new child from a form without problems; throws when its code was given away meanwhile. */
export function addStudent(
  clubId: string,
  draft: StudentDraft,
  store: Store = getStore(),
): Promise<Student> {
  return store.inTurn(async () => {
    await assertCodeIsFree(clubId, draft.learner_code, store);
    const profile = newStudentProfile(draft, {
      student_id: newId(),
      cohort_id: clubId,
      device_id: await store.deviceId(),
      now: store.nowIso(),
    });
    return store.students.put(profile);
  });
}
