import { type AdultsDay, isA3Here, takerOf, taskSeats } from '../../club/run/day-adults.ts';
import type { WhoLeads } from '../../course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { AdultCueCard } from '../../course/run/adult-cue-cards.ts';
import { oneAdultLabel } from '../../course/run/one-adult.ts';
import { ADULT_SEATS, adultOfSeat } from '../../course/run/script-adults.ts';

type LedRow = Pick<ClassTimelineRow, 'whole' | 'who' | 'default_who' | 'half'> &
  Partial<Pick<ClassTimelineRow, 'task_who'>>;

/**
 * The cards in the names and words of that day, on which A3 may have the tasks of another seat. `day` is null
 * for a template, which knows no adults.
 */
export function cuesOfDay(
  cards: readonly AdultCueCard[],
  day: AdultsDay | null,
): readonly AdultCueCard[] {
  if (!day) return cards;
  return cards.map(card => {
    const adult = adultOfSeat(takerOf(day, card.seat)) ?? card.adult;
    if (!card.also || !isA3Here(day)) return { ...card, adult };
    return { ...card, adult, text: `${card.text} Also: ${card.also}`, also: null };
  });
}

/** Of whoever leads a row; A3 may be chosen for the tasks of an empty seat. */
export function leadingCues(
  cards: readonly AdultCueCard[],
  who: WhoLeads,
): readonly AdultCueCard[] {
  const led =
    cards.find(({ seat }) => seat === who) ?? cards.find(({ adult }) => ADULT_SEATS[adult] === who);
  return led ? [led] : [];
}

/** Who does what in a row: every adult while the club is together, else whoever leads the class. */
export function rowCues(
  cards: readonly AdultCueCard[],
  row: LedRow,
  block: PlanBlock,
  day: AdultsDay | null,
): readonly AdultCueCard[] {
  const taken = cuesOfDay(cards, day);
  const led = leadingCues(taken, row.who);
  if (!row.whole) return led.map(own => ({ ...own, ...taskOfClass(taken, row) }));
  if (led.length === 0) return led;
  if (!day || taskSeats(day).length > 1) return taken;
  const textOf = (seat: 'T1' | 'T2') => cards.find(card => card.seat === seat)?.text ?? '';
  return taken.slice(0, 1).map(card => {
    const hasLabel = card.source === 'LABEL';
    const text = hasLabel && oneAdultLabel(block, { T1: textOf('T1'), T2: textOf('T2') }, []);
    return { ...card, text: text || card.text };
  });
}

/** Whoever leads a class has the task of the adult who usually does. Only the older classes change tables. */
function taskOfClass(
  cards: readonly AdultCueCard[],
  { who, default_who, task_who = default_who, half }: LedRow,
) {
  const seat = half ? 'T3' : task_who;
  const usual = who === seat ? undefined : cards.find(card => card.seat === seat);
  return usual && { text: usual.text, also: usual.also };
}
