/*
 * Checks and carries out changes to the teacher profiles. The two problem functions return a
 * message, or null when the change is allowed, and callers ask them first. The four changes write
 * the data, then the log entry, and return the line to show; where one's own profile is edited or
 * deleted, the session is synced last.
 */
import { asSentence } from '../../base/as-sentence.ts';
import {
  addTeacherProfile,
  deleteTeacherProfile,
  saveTeacherPin,
  updateTeacherProfile,
} from '../../data/settings/teacher-profiles.ts';
import { normalizeName } from '../../rules/model/club-config.ts';
import { checkTeacherList, TEACHER_RULE_MESSAGES } from '../../rules/model/teacher-list.ts';
import { session } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import type { Teacher, TeacherProfile } from '../../store/profiles.ts';

/* What an admin does to the profiles. The activity log notes each change, which gives the line to show. */

export function isOwn({ teacher_id }: Teacher): boolean {
  // False for everyone while nobody is signed in.
  return teacher_id === session.teacher?.teacher_id;
}

/** Why a new profile, or one in place of `edited`, would be refused. */
export function profileProblem(
  teachers: readonly Teacher[],
  profile: TeacherProfile,
  edited?: Teacher,
): string | null {
  // The name is judged without its padding, and these two checks come before the rules on the
  // list.
  if (normalizeName(profile.display_name) === '') return 'Enter a name.';
  if (profile.roles.length === 0) return 'Choose at least one role.';
  const teacher = { ...profile, teacher_id: edited?.teacher_id ?? '' };
  // As an update, the profile is checked in place of the one with the same id, so that its own
  // seat does not count as taken.
  const broken = checkTeacherList(teachers, { kind: edited ? 'update' : 'add', teacher });
  return broken && TEACHER_RULE_MESSAGES[broken];
}

export function deletionProblem(
  teachers: readonly Teacher[],
  { teacher_id }: Teacher,
): string | null {
  const broken = checkTeacherList(teachers, { kind: 'delete', teacher_id });
  return broken && TEACHER_RULE_MESSAGES[broken];
}

export async function addProfile(profile: TeacherProfile, pin: string): Promise<string> {
  const added = await addTeacherProfile(profile, pin);
  // The log needs the id, which exists only once the profile is added. If adding throws, nothing
  // is logged.
  await writeAudit('TEACHER_ADD', added.teacher_id, detailsOf(added));
  return `${added.display_name} can now unlock this device with their PIN.`;
}

export async function editProfile(teacher: Teacher, profile: TeacherProfile): Promise<string> {
  const saved = await updateTeacherProfile(teacher.teacher_id, profile);
  await writeAudit('TEACHER_UPDATE', teacher.teacher_id, detailsOf(saved));
  if (isOwn(teacher)) session.syncTeacher();
  return 'Profile saved.';
}

export async function setNewPin(teacher: Teacher, pin: string): Promise<string> {
  await saveTeacherPin(teacher.teacher_id, pin);
  await writeAudit('PIN_CHANGE', teacher.teacher_id, { own: isOwn(teacher) });
  return asSentence(`New PIN saved for ${teacher.display_name}`);
}

export async function deleteProfile(teacher: Teacher): Promise<string> {
  // Taken before the deletion, so that the log entry and the sync go by who was signed in at the
  // start.
  const own = isOwn(teacher);
  await deleteTeacherProfile(teacher.teacher_id);
  await writeAudit('TEACHER_DELETE', teacher.teacher_id, { own });
  if (own) session.syncTeacher();
  return `${teacher.display_name}'s profile was deleted.`;
}

/**
 * The name is left out of the log. The roles TEACHER and ADMIN become "TEACHER;ADMIN".
 */
function detailsOf({ seat, roles }: TeacherProfile) {
  return { seat, roles: roles.join(';') };
}
