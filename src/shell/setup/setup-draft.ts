import { signal } from '@preact/signals';
import { STAFF_ROLES } from '../../rules/model/club-constants.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { isTouchDevice } from '../device.ts';
import { type ClubDraft, EMPTY_CLUB } from './ClubForm.tsx';

/**
 * What was typed in the setup so far. It outlives the wizard, which goes while the adult reads the
 * help page; the PIN is never part of it.
 */
export const setupDraft = {
  deviceName: signal(''),
  teacher: signal<TeacherProfile>(emptyTeacher()),
  club: signal<ClubDraft>(EMPTY_CLUB),
};

export function clearSetupDraft(): void {
  setupDraft.deviceName.value = '';
  setupDraft.teacher.value = emptyTeacher();
  setupDraft.club.value = EMPTY_CLUB;
}

/** The lead teacher sets up the club's laptop. A phone can be any adult's. */
function emptyTeacher(): TeacherProfile {
  const seat = isTouchDevice() ? null : 'T1';
  return { display_name: '', seat, roles: [...STAFF_ROLES] };
}
