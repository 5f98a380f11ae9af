import { between, type Point } from '../../../rules/media/point.ts';
import { bump, lerp, ramp, seg } from '../../../rules/media/timing.ts';
import { cue } from '../../stage/timeline.ts';
import { BACK_ON_THE_TABLE, BASKET, LYING, ORANGE, POPS, ROLLED_TO } from './places.ts';
import type { OrangePose } from './props.ts';

// biome-ignore format: a table.
const HEAP: readonly Point[] = [[-30, -50], [2, -56], [32, -50], [0, -80]];
const FALL_SEC = 0.5;

export const FLIGHT_SEC = 0.5;
/** The radius of an orange in Mama's basket. */
export const SMALL_ORANGE = 13;

export function fallsAt(index: number): number {
  return cue('tip').at + 1 + 0.06 * index;
}

/** One of the four oranges: in the heap, falling, rolling, and then lying still. */
export function spiltAt(t: number, index: number): Required<Omit<OrangePose, 'show'>> {
  const [heapX, heapY] = [BASKET[0] + HEAP[index]![0], BASKET[1] + HEAP[index]![1]];
  const landsAt = fallsAt(index) + FALL_SEC;
  const fallen = seg(t, fallsAt(index), landsAt);
  const rolled = ramp(t, landsAt, cue('roll').at + 1.6 + 0.3 * index);
  // They pour over the low side of the basket, not through its bottom.
  const poured = lerp(heapX, 900 + 30 * index, fallen) - 85 * bump(t, fallsAt(index), FALL_SEC);
  const x = lerp(poured, ROLLED_TO[index]!, rolled);
  const y =
    lerp(heapY, LYING, fallen ** 2) -
    60 * bump(t, fallsAt(index), FALL_SEC) -
    6 * bump(t, landsAt, 0.25);
  return { x, y, r: ORANGE, spin: 2.2 * (x - heapX) };
}

/** The same orange, and what Titi does with it: three go to Mama's hand, the last back on the table. */
export function looseOrangeAt(
  t: number,
  index: number,
  mamasHand: Point,
  titisHand: Point,
): OrangePose {
  const spilt = spiltAt(t, index);
  const from: Point = [spilt.x, spilt.y];
  const pop = POPS[index];
  if (pop) {
    const { at } = cue(pop);
    const flown = seg(t, at, at + FLIGHT_SEC);
    const [x, y] = between(from, [mamasHand[0], mamasHand[1] + 30], flown);
    const r = lerp(ORANGE, SMALL_ORANGE, flown);
    return { ...spilt, x, y: y - 90 * bump(t, at, FLIGHT_SEC), r, show: flown < 1 };
  }
  const got = cue('got').at;
  const inHand = between(
    from,
    [titisHand[0] + 14, titisHand[1] + 10],
    ramp(t, got - 0.2, got + 0.1),
  );
  const [x, y] = between(inHand, BACK_ON_THE_TABLE, ramp(t, got + 1.5, got + 1.8));
  return { ...spilt, x, y };
}
