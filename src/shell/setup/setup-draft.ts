import { signal } from '@preact/signals';
import { STAFF_ROLES } from '../../rules/model/club-constants.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import { type ClubDraft, EMPTY_CLUB } from './ClubForm.tsx';
import { seatAtSetup } from './seat-owner.ts';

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

function emptyTeacher(): TeacherProfile {
  return { display_name: '', seat: seatAtSetup(), roles: [...STAFF_ROLES] };
}
