import { isOneOf } from '../../../base/fields.ts';
import type { PlanAdults } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import type { SeatOwner } from './session-adults.ts';

/** Who was chosen for a day, had the adult always had their seat. Its owner may have been freed of it while away. */
export function choicesWithSeat(
  chosen: PlanAdults,
  { teacher_id, seat }: SeatOwner,
  roles: ClassSession['teacher_roles'],
  isFreed: boolean,
): PlanAdults {
  const usualSeat = (id: string) => SEATS.find(each => roles[each].teacher_id === id);
  const former = usualSeat(teacher_id);
  if (former === seat) return chosen;
  const isAway = former && chosen[former] === null;
  // Choosing one adult also stores those who only keep their usual seat.
  const kept = former && chosen[former] === teacher_id ? without(chosen, former) : chosen;
  const isHeld = seat && roles[seat].teacher_id && !isFreed;
  if (!seat || isHeld || Object.values(kept).includes(teacher_id)) return kept;
  if (isAway) return kept[seat] ? kept : { ...kept, [seat]: null };
  const standIn = kept[seat];
  const own = standIn && usualSeat(standIn);
  // Whoever stood in goes back to a seat left empty.
  if (own && !kept[own]) return without(kept, seat, own);
  // Beside a stand-in the adult keeps the place of that day.
  if (standIn) return former ? { [former]: teacher_id, ...chosen } : kept;
  // Nobody was to sit there because there was nobody.
  const free = without(kept, seat);
  return former && isFreed ? { ...free, [former]: null } : free;
}

function without(adults: PlanAdults, ...seats: readonly Seat[]): PlanAdults {
  const left = Object.entries(adults).filter(([seat]) => !isOneOf(seats, seat));
  return Object.fromEntries(left);
}
