import { localDate } from '../../base/dates.ts';
import { isTouchDevice } from '../../base/touch-device.ts';
import {
  withAdultNames,
  withoutAdult,
  withSeatedAdult,
} from '../../rules/club/sessions/session-adults.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import { retargetRun } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import {
  checkTeacherList,
  TEACHER_RULE_MESSAGES,
  type TeacherListChange,
} from '../../rules/model/teacher-list.ts';
import { StoreValidationError } from '../../store/errors.ts';
import type { Teacher, TeacherProfile } from '../../store/profiles.ts';
import { getStore, type Store } from '../../store/store.ts';

export function loadTeachers(): Promise<Teacher[]> {
  return getStore().listTeachers();
}

export function addTeacherProfile(profile: TeacherProfile, pin: string, store = getStore()) {
  const teacher = { ...profile, teacher_id: '' };
  return ifAllowed(store, { kind: 'add', teacher }, async () => {
    const added = await store.addTeacher(profile, pin);
    await takeSeat(added.teacher_id, store);
    return added;
  });
}

/** Takes only what was changed: an admin in another window may have changed the rest meanwhile. */
export function updateTeacherProfile(
  id: string,
  changes: Partial<TeacherProfile>,
  store = getStore(),
) {
  return store.inTurn(async () => {
    const teachers = await store.listTeachers();
    const before = teachers.find(({ teacher_id }) => teacher_id === id);
    if (!before) throw new StoreValidationError(TEACHER_RULE_MESSAGES.UNKNOWN_TEACHER);
    const teacher = { ...before, ...changes };
    requireAllowed(teachers, { kind: 'update', teacher });
    const saved = await store.updateTeacher(id, teacher);
    if (before.display_name !== saved.display_name) await renameInSessions(id, store);
    if (before.seat !== saved.seat) await takeSeat(id, store);
    return saved;
  });
}

/** Locks the store when it is the signed-in adult's own. */
export function deleteTeacherProfile(id: string, store = getStore()) {
  return ifAllowed(store, { kind: 'delete', teacher_id: id }, async () => {
    await freeSeats(id, store);
    await store.deleteTeacher(id);
  });
}

/** A session to come that still named the adult would look as if another device had chosen somebody. */
async function freeSeats(id: string, store: Store): Promise<void> {
  const { restored_club } = await store.getDevice();
  const teachers = await store.listTeachersForLogin();
  const today = localDate();
  await changeSessions(store, stored => {
    if (stored.ended_at || stored.session_date < today) return stored;
    return withoutAdult(stored, id, stored.cohort_id === restored_club ? teachers : []);
  });
}

/** Other devices know this one's adults only by the names in the sessions. */
async function renameInSessions(id: string, store: Store): Promise<void> {
  const teachers = await store.listTeachersForLogin();
  await changeSessions(store, stored => {
    const isNamed = stored.adult_names?.some(({ teacher_id }) => teacher_id === id);
    return isNamed && !stored.ended_at ? withAdultNames(stored, teachers) : stored;
  });
}

/** The sessions to come count the adult in. A session under way moves along with its plan. */
async function takeSeat(id: string, store: Store): Promise<void> {
  const teachers = await store.listTeachersForLogin();
  const adult = teachers.find(({ teacher_id }) => teacher_id === id);
  if (!adult) return;
  const others = teachers.filter(each => each !== adult);
  const today = localDate();
  await changeSessions(store, stored => {
    if (stored.ended_at || stored.session_date < today) return stored;
    const seated = withSeatedAdult(stored, adult, others);
    const { club_plan: plan, timeline_run: run } = seated;
    if (!plan || !run || plan === stored.club_plan) return seated;
    return { ...seated, timeline_run: retargetRun(run, plan, store.nowIso(), null) };
  });
}

async function changeSessions(
  store: Store,
  change: (stored: ClassSession) => ClassSession,
): Promise<void> {
  const now = store.nowIso();
  const device_id = await store.deviceId();
  try {
    const puts = (await store.classSessions.list()).flatMap(stored => {
      const changed = change(stored);
      return changed === stored
        ? []
        : [
            {
              table: 'classSessions' as const,
              put: stampDetails(stored, changed, now, !isTouchDevice(), device_id),
            },
          ];
    });
    if (puts.length > 0) await store.write(puts);
  } catch (error) {
    // The profile counts: an adult who has been added is not to be added again, and one who left must go.
    console.error('Could not change the seats in the sessions to come', error);
  }
}

export function saveTeacherPin(id: string, pin: string): Promise<void> {
  return getStore().changePin(id, pin);
}

/** The screen has tested its own copy of the list; in two windows, two admins could remove each other. */
function ifAllowed<T>(
  store: Store,
  change: TeacherListChange,
  write: () => Promise<T>,
): Promise<T> {
  return store.inTurn(async () => {
    requireAllowed(await store.listTeachers(), change);
    return write();
  });
}

function requireAllowed(teachers: readonly Teacher[], change: TeacherListChange): void {
  const broken = checkTeacherList(teachers, change);
  if (broken) throw new StoreValidationError(TEACHER_RULE_MESSAGES[broken]);
}
