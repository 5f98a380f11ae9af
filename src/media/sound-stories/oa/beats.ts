import { DEGREE, type Point } from '../../../rules/media/point.ts';
import { ramp, riseFall } from '../../../rules/media/timing.ts';
import { cue } from '../../stage/timeline.ts';

/** What the boat, its crew and the camera must agree on at one moment. */
export type Beats = ReturnType<typeof beatsAt>;

export function beatsAt(t: number) {
  const fast = cue('fast').at;
  const round = cue('round');
  const travel = ramp(t, cue('oa1').at - 0.2, cue('there').at + 0.6);
  const rough = riseFall(t, fast + 0.4, fast + 1, round.end, round.end + 0.6);
  const facing = Math.cos(4 * Math.PI * ramp(t, round.at - 0.4, round.at + 2.6));
  return {
    travel,
    rough,
    boatX: 470 + 1030 * travel,
    bob: 4 * Math.sin(1.7 * t) + 7 * rough * Math.sin(9 * t),
    tilt: 1.2 * Math.sin(1.4 * t) + 6 * rough * Math.sin(7.3 * t),
    /** A spinning boat is drawn narrower and then mirrored, but never so thin that it vanishes. */
    width: (facing < 0 ? -1 : 1) * Math.max(0.14, Math.abs(facing)),
  };
}

/** A place in the boat, `dx` from its middle, as it rises and rocks. */
export function aboard({ boatX, bob, tilt }: Beats, dx: number, y: number): Point {
  return [boatX + dx, y + bob + dx * Math.sin(tilt * DEGREE)];
}
