/*
 * Reads and changes the adults' profiles on this device. Adding, updating and deleting pass
 * through `ifAllowed`, which checks the change against the stored list before it writes; listing
 * and changing a PIN go straight to the store. A change that breaks a rule rejects with that
 * rule's message.
 */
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
  // Only the check sees this record: the store is handed `profile` itself, without an id.
  const teacher = { ...profile, teacher_id: '' };
  return ifAllowed(store, { kind: 'add', teacher }, () => store.addTeacher(profile, pin));
}

export function updateTeacherProfile(id: string, profile: TeacherProfile, store = getStore()) {
  const teacher = { ...profile, teacher_id: id };
  return ifAllowed(store, { kind: 'update', teacher }, () => store.updateTeacher(id, profile));
}

/** Locks the store when it is the signed-in adult's own. */
export function deleteTeacherProfile(id: string, store = getStore()) {
  return ifAllowed(store, { kind: 'delete', teacher_id: id }, () => store.deleteTeacher(id));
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
  // The list is read within the turn. Read before it, both windows could pass the check on the
  // same old list.
  return store.inTurn(async () => {
    const broken = checkTeacherList(await store.listTeachers(), change);
    if (broken) throw new StoreValidationError(TEACHER_RULE_MESSAGES[broken]);
    return write();
  });
}
