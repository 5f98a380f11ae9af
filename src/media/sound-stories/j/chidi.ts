/*
 * Poses Chidi at a given time, from his shy wait beside the rope to his jumps and his thanks. Cue
 * times become weights for hopping, shyness, sadness, watching and cheering, which are then
 * blended into one pose. The caller passes in the rope's angle, so that his head and eyes can
 * follow its turns. The cues must stay in story order, since the tests for his face rely on it.
 */
import { mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue, talking } from '../../stage/timeline.ts';

export const JUMPS = ['sj1', 'sj2', 'sj3', 'sj4'];
export const MIDDLE = 590;
export const GROUND = 614;

/** The action of the sound: jump with both arms up. */
export const ARMS_UP: PlainArm = { a: 150, b: 15, hand: 'open' };

const FIST_AT_CHIN: PlainArm = { to: 'chin', dx: 2, dy: 3, elbow: 'down' };

/** He comes along nearer to us than the rope reaches, and steps in between two of its turns. */
export function stepsInAt(): number {
  return cue('hit').at - 0.7;
}

export function poseChidi(chidi: Character, t: number, ropeAngle: number): void {
  const shy = cue('shy').at;
  const come = cue('come').at;
  const hit = cue('hit').at;
  const watch = cue('watch').at;
  const yes = cue('yes').at;
  const thanks = cue('thanks').at;
  const stepsIn = stepsInAt();
  const { x, walk } = walkAt(
    t,
    1095,
    [
      [shy + 0.4, shy + 1.4, 1165],
      [come + 1.2, stepsIn, MIDDLE + 30],
      [stepsIn, stepsIn + 0.5, MIDDLE],
    ],
    46,
  );
  // Each hop starts 0.27 s before its cue and lasts 0.54 s, so the sound falls in the middle of
  // the jump, not at the landing.
  const hop = Math.max(...JUMPS.map(name => bump(t, cue(name).at - 0.27, 0.54)));
  // The hop at 'hit' reaches 13 against 28 for a real jump, so it lifts the arms less than halfway
  // too.
  const lift = 28 * hop + 13 * bump(t, hit + 0.03, 0.4);
  const bashful = riseFall(t, shy + 0.2, shy + 0.8, come + 0.8, come + 1.3);
  const dejected = held(t, cue('oops').at + 0.6, watch + 0.3);
  const watching = held(t, watch + 1.2, cue('sj1').at - 0.5);
  const toTiti = held(t, watch + 0.2, watch + 1.2) + ramp(t, thanks - 0.3, thanks + 0.2);
  const cheering = riseFall(t, yes - 0.1, yes + 0.4, thanks - 0.6, thanks - 0.1);
  // He looks towards the rope at -0.8 until he steps in, then ahead; toTiti turns him the other
  // way.
  const look = toTiti - 0.8 * (1 - ramp(t, stepsIn, stepsIn + 0.4));
  const arm = (side: 'l' | 'r') =>
    mixPose(
      mixPose(strideArm(walk, side), { a: 60, b: -20, hand: 'open' }, lift / 28),
      { ...ARMS_UP, a: 132 },
      cheering,
    );
  const isSaying = JUMPS.some(name => t >= cue(name).at && t <= cue(name).at + 0.3);

  // The step in ends 0.2 s before 'hit', just as the squash begins, so he dips before he hops.
  chidi.pose({
    x,
    y: lerp(GROUND + 26, GROUND, ramp(t, stepsIn, stepsIn + 0.5)),
    k: 2,
    walk,
    lift,
    legs: lift > 4 ? 'jump' : 'walk',
    squash: 0.7 * bump(t, hit - 0.2, 0.25),
    shrug: 0.6 * bashful,
    headTilt: 8 * bashful,
    nod: 0.8 * dejected + 0.4 * watching * Math.cos(ropeAngle),
    look,
    gaze: [look, Math.max(0.6 * bashful, dejected) + watching * Math.cos(ropeAngle)],
    blink: blinkAt(t, 3.4, 0.5),
    face: bashful > 0.3 ? 'calm' : faceAt(t),
    brows: bashful > 0.3 ? 'worried' : null,
    mouth: isSaying ? 'u' : talking(t, 'thanks'),
    arms: {
      l: arm('l'),
      r: mixPose(
        mixPose(arm('r'), FIST_AT_CHIN, bashful),
        { a: 50, b: -50, hand: 'open' },
        ramp(t, thanks, thanks + 0.5),
      ),
    },
  });
}

function faceAt(t: number): FaceName {
  const watch = cue('watch').at;
  if (t < cue('hit').at) return 'smile';
  if (t < cue('oops').at + 0.6) return 'surprised';
  if (t < watch + 0.8) return 'sad';
  if (t < cue('sj1').at - 0.3) return 'calm';
  return t > cue('yes').at && t < cue('thanks').at - 0.3 ? 'happy' : 'smile';
}
