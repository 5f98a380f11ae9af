import { between, type Point } from '../../../rules/media/point.ts';
import { held, ramp, riseFall } from '../../../rules/media/timing.ts';
import { cue } from '../../stage/timeline.ts';

/** The fish that Chika gets: on top of the heap, and in the dish that she holds out. */
export const ON_THE_HEAP: Point = [815, 436];
export const DISH_HELD_OUT: Point = [672, 452];

/** What the people and the fish must agree on at one moment. */
export type Beats = ReturnType<typeof beatsAt>;

export function beatsAt(t: number) {
  const sees = cue('sees').at;
  const finger = cue('finger').at;
  const again = cue('i1b').at;
  const liftsAt = sees + 1.2;
  const landsAt = sees + 2.5;
  const carried = ramp(t, liftsAt, landsAt);
  const [x, y] = between(ON_THE_HEAP, DISH_HELD_OUT, carried);
  return {
    liftsAt,
    landsAt,
    carried,
    fishAt: [x, y - 6 * carried - 62 * Math.sin(Math.PI * carried)] as Point,
    noise: held(t, cue('noisy').at - 0.2, sees - 0.4, 0.4),
    raised: Math.max(
      riseFall(t, finger + 0.3, finger + 1.1, sees + 0.2, sees + 0.7),
      riseFall(t, again - 0.6, again - 0.1, again + 0.9, again + 1.4),
    ),
  };
}
