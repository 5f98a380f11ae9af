import type { Signal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import type { Seat } from '../../rules/model/club-constants.ts';
import { mayTeach } from '../../rules/model/teacher-list.ts';
import type { TeacherProfile } from '../../store/profiles.ts';

/**
 * Fills in the seat `usual`, unless another one was chosen. None for whoever only looks after the device: a seat would
 * give them children to test, and take the place of an adult who comes.
 */
export function useFilledSeat(profile: Signal<TeacherProfile>, usual: Seat | null): void {
  const seat = mayTeach({ seat: null, roles: profile.value.roles }) ? usual : null;
  const filledIn = useRef(seat);
  useEffect(() => {
    if (profile.peek().seat !== filledIn.current) return;
    filledIn.current = seat;
    profile.value = { ...profile.peek(), seat };
  }, [seat]);
}
