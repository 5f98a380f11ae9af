import { signal } from '@preact/signals';
import { STAFF_ROLES } from '../../rules/model/club-constants.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { isTouchDevice } from '../device.ts';
import { type ClubDraft, emptyClubDraft } from './ClubForm.tsx';

/**
 * What was typed in the setup so far. It outlives the wizard, which goes while the adult reads the
 * help page; the PIN is never part of it.
 */
export const setupDraft = {
  deviceName: signal(''),
  teacher: signal<TeacherProfile>(emptyTeacher()),
  club: signal<ClubDraft>(emptyClubDraft()),
};

export function clearSetupDraft(): void {
  setupDraft.deviceName.value = '';
  setupDraft.teacher.value = emptyTeacher();
  setupDraft.club.value = emptyClubDraft();
}

/**
 * The lead teacher sets up the club's laptop. A phone joins later and can be any adult's, so that it must
 * not put its owner in the lead teacher's seat.
 */
function emptyTeacher(): TeacherProfile {
  return { display_name: '', seat: isTouchDevice() ? null : 'T1', roles: [...STAFF_ROLES] };
}
