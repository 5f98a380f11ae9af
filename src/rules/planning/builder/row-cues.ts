import { type AdultsDay, takerOf, taskSeats } from '../../club/run/day-adults.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { AdultCueCard } from '../../course/run/adult-cue-cards.ts';
import { oneAdultLabel } from '../../course/run/one-adult.ts';
import { adultOfSeat } from '../../course/run/script-adults.ts';

type LedRow = Pick<ClassTimelineRow, 'whole' | 'who' | 'default_who' | 'half'>;

/**
 * Who does what in a row: every adult while the club is together, else whoever leads the class. `day` is
 * null for a template, which knows no adults.
 */
export function rowCues(
  cards: readonly AdultCueCard[],
  row: LedRow,
  block: PlanBlock,
  day: AdultsDay | null,
): readonly AdultCueCard[] {
  const led = cards.filter(({ seat }) => seat === row.who);
  if (!row.whole) return led.map(own => ({ ...own, ...taskOfClass(cards, row) }));
  if (led.length === 0) return led;
  const taken = cards.map(card => ({
    ...card,
    adult: (day && adultOfSeat(takerOf(day, card.seat))) ?? card.adult,
  }));
  if (!day || taskSeats(day).length > 1) return taken;
  const textOf = (seat: 'T1' | 'T2') => cards.find(card => card.seat === seat)?.text ?? '';
  return taken.slice(0, 1).map(card => {
    const hasLabel = card.source === 'LABEL';
    const text = hasLabel && oneAdultLabel(block, { T1: textOf('T1'), T2: textOf('T2') }, []);
    return { ...card, text: text || card.text };
  });
}

/** Whoever leads a class has the task of the adult who usually does. Only the older classes change tables. */
function taskOfClass(cards: readonly AdultCueCard[], { who, default_who, half }: LedRow) {
  const seat = half ? 'T3' : default_who;
  const usual = who === default_who ? undefined : cards.find(card => card.seat === seat);
  return usual && { text: usual.text, also: usual.also };
}
