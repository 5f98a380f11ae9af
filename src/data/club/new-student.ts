import { dayNumberOf, daysLater, isCalendarDate, localDateOf } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { newStudentProfile, type StudentDraft } from '../../rules/club/children/student-draft.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { notingTime } from '../assessment/reading-time.ts';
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
      now: await joiningTime(clubId, draft.consent_date, store),
    });
    return store.students.put(profile);
  });
}

/**
 * When the child joins. A laptop whose clock is years behind would expect it at every session that the club has had;
 * no child is added before its parents have signed.
 */
async function joiningTime(clubId: string, signedOn: string, store: Store): Promise<string> {
  const now = await notingTime({ cohort_id: clubId, updated_at: '' }, null, store);
  const today = localDateOf(now);
  if (!today || !isCalendarDate(signedOn) || signedOn <= today) return now;
  return daysLater(now, dayNumberOf(signedOn) - dayNumberOf(today));
}
