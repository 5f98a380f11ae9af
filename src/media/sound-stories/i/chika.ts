/*
 * Works out Chika's place, limbs and face afresh from the time and the shared beats. Cue times
 * become weights, mostly from 0 to 1, and these blend one arm, leg or head position into another.
 * The scene poses her before it reads where her hands are, because the dish and the dot follow
 * them. Her calling arm and the arcs from her mouth share one weight, so they rise and fade
 * together.
 */
import { mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import type { Leg } from '../../../rules/media/rig/legs.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { around, cue, during, talking } from '../../stage/timeline.ts';
import { type Beats, DISH_HELD_OUT } from './beats.ts';
import { fingerUp } from './marks.ts';

/** How far the dish's rim lies above the hand that carries it. */
export const DISH_DEPTH = 30;

const AT_THE_STALL = { x: 620, y: 640, k: 2.3 };
const DISH_HOLD: PlainArm = { to: [-10, -62], elbow: 'out' };
const CALLING: PlainArm = { to: [26, -116], hand: 'open', handAngle: 175, elbow: 'down' };

export function callingAt(t: number): number {
  return Math.max(around(t, 'call1', 0.35, 0.2), around(t, 'call2', 0.3, 0.35));
}

export function poseChika(chika: Character, t: number, { raised, landsAt }: Beats): void {
  const sees = cue('sees').at;
  const idea = cue('idea').at;
  // She waits clear of the stall's post, before which her finger would not show.
  const { x, walk } = walkAt(
    t,
    -90,
    [
      [0.3, 3.8, 510],
      [sees + 0.5, sees + 1.4, AT_THE_STALL.x],
      [landsAt + 0.4, landsAt + 1.2, 510],
    ],
    56,
  );
  const tiptoe = around(t, 'call2', 0.3, 0.3);
  const stretched: Leg = [5 - 2 * tiptoe, -5 + 2 * tiptoe, 1 + 0.35 * tiptoe];
  const dejected = held(t, cue('hear').at + 0.3, idea - 0.4);
  // The arm is fully out from 23.3 to 24.6: she has stopped at the stall by 23.2, and the fish
  // lands at 24.3.
  const holdingOut = riseFall(t, sees + 0.8, sees + 1.5, landsAt + 0.3, landsAt + 0.9);
  // Reckoned for her stand at the stall, not for the moving x. The rim therefore meets
  // DISH_HELD_OUT once she has arrived.
  const under = chika.toBody([DISH_HELD_OUT[0], DISH_HELD_OUT[1] + DISH_DEPTH], AT_THE_STALL);
  const thanks = cue('thanks').at;

  // The right arm's blends are nested, so the raised finger, mixed in last, wins over the call and
  // the stride.
  chika.pose({
    ...AT_THE_STALL,
    x,
    walk,
    legs: tiptoe > 0 ? { l: stretched, r: stretched } : 'walk',
    lift: 7 * tiptoe,
    squash: -0.4 * tiptoe,
    nod: 0.8 * dejected + 0.7 * bump(t, thanks + 0.3, 0.7),
    look: 0.7 * (1 - dejected),
    gaze: dejected > 0.5 ? [0, 1] : [1, -0.2],
    blink: blinkAt(t),
    face: faceAt(t, landsAt),
    mouth:
      during(t, 'i1', 0.1) || during(t, 'i1b', 0.1)
        ? 'e'
        : (talking(t, 'call1') ?? talking(t, 'call2') ?? talking(t, 'thanks')),
    arms: {
      l: mixPose(DISH_HOLD, { to: under, elbow: 'out' }, holdingOut),
      r: mixPose(mixPose(strideArm(walk, 'r'), CALLING, callingAt(t)), fingerUp(), raised),
    },
  });
}

function faceAt(t: number, landsAt: number): FaceName {
  const idea = cue('idea').at;
  // The first match wins, so the order of these tests matters.
  if (during(t, 'noisy', 0.4)) return 'surprised';
  if (t > cue('hear').at && t < idea) return 'sad';
  if (t >= idea && t < idea + 0.8) return 'surprised';
  return t > cue('thanks').at || (t > landsAt && t < landsAt + 1) ? 'happy' : 'smile';
}
