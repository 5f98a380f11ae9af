import { withoutAdult } from '../../rules/club/sessions/session-adults.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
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
  return ifAllowed(store, { kind: 'add', teacher }, () => store.addTeacher(profile, pin));
}

export function updateTeacherProfile(id: string, profile: TeacherProfile, store = getStore()) {
  const teacher = { ...profile, teacher_id: id };
  return ifAllowed(store, { kind: 'update', teacher }, () => store.updateTeacher(id, profile));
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
  const now = store.nowIso();
  const puts = (await store.classSessions.list()).flatMap(stored => {
    const freed = stored.ended_at ? stored : withoutAdult(stored, id);
    return freed === stored
      ? []
      : [{ table: 'classSessions' as const, put: stampDetails(stored, freed, now) }];
  });
  if (puts.length > 0) await store.write(puts);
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
    const broken = checkTeacherList(await store.listTeachers(), change);
    if (broken) throw new StoreValidationError(TEACHER_RULE_MESSAGES[broken]);
    return write();
  });
}
