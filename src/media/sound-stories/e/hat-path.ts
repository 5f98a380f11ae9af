import { between, type Point } from '../../../rules/media/point.ts';
import { bump, held, ramp, riseFall, seg, wave } from '../../../rules/media/timing.ts';
import { cue } from '../../stage/timeline.ts';

export const HAT_SIZE = 2.5;
/** Among the bushes, beyond the right edge of the first view. */
export const HIDING_PLACE: Point = [1440, 622];
export const CHIKA_START = 400;
export const CHIKA_END = 1040;
/** Chika's crown, above her feet. */
const CROWN = 282;

/** The hat's way back: Obi picks it up and holds it out, and Chika puts it on. */
export function returnAt(t: number) {
  const [give, thanks] = [cue('give').at, cue('thanks').at];
  return {
    lifted: ramp(t, give + 0.5, give + 1.1),
    offered: ramp(t, give + 1.15, give + 1.75),
    worn: ramp(t, thanks + 0.1, thanks + 0.8),
  };
}

/** In body units. The hat hops with her. */
export function chikaLift(t: number): number {
  const thanks = cue('thanks').at;
  return 14 * (bump(t, thanks + 1, 0.45) + bump(t, thanks + 1.5, 0.45));
}

export function hatAt(t: number): { at: Point; rot: number } {
  const [wind, sees, hen, hop] = [cue('wind').at, cue('sees').at, cue('hen').at, cue('hop').at];
  const flown = seg(t, wind + 0.3, wind + 2.4);
  if (flown < 1) {
    const [x, y] = between([CHIKA_START, 610 - CROWN], HIDING_PLACE, flown);
    const flutter = 5 * bump(t, wind, 0.3) * wave(t, 7);
    return { at: [x, y - 260 * Math.sin(Math.PI * flown)], rot: 720 * flown + flutter };
  }

  const wobble = held(t, sees + 0.1, hen - 0.2) * wave(t, 2.4) * (0.6 + 0.4 * wave(t, 0.6));
  const onTheHen = riseFall(t, hen + 0.2, hen + 0.9, hop + 0.1, hop + 0.5);
  const lying: Point = [
    HIDING_PLACE[0] - 8 * onTheHen,
    HIDING_PLACE[1] - 9 * Math.abs(wobble) - 84 * onTheHen,
  ];
  const { lifted, offered, worn } = returnAt(t);
  const carried = between(between(lying, [1345, 500], lifted), [1190, 450], offered);
  const [x, y] = between(carried, [CHIKA_END, 610 - CROWN - 2 * chikaLift(t)], worn);
  // Over her head and down, not through her face.
  return {
    at: [x, y - 72 * Math.sin(Math.PI * worn)],
    rot: 7 * wobble - 14 * onTheHen,
  };
}
