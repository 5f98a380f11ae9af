/*
 * Poses Chika and Obi in the hat story for a given time. Each function first finds where the
 * character walks, then builds the body, then aims the arms at the hat with that body, and poses
 * the character last. Arms are layered with `mixPose`, where a later mix covers an earlier one.
 * The hat's spot comes from the caller and the progress of its return from `returnAt`, so hands
 * and hat move together.
 */
import { clamp } from '../../../base/clamp.ts';
import { between, type Point } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { crouch } from '../../../rules/media/rig/legs.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, held, lerp, ramp, riseFall, wave } from '../../../rules/media/timing.ts';
import type { Character, CharacterPose } from '../../stage/character/character.ts';
import { around, cue, during, talking } from '../../stage/timeline.ts';
import { CHIKA_END, CHIKA_START, chikaLift, HIDING_PLACE, returnAt } from './hat-path.ts';

const SHADING: PlainArm = {
  to: 'forehead',
  dx: 2,
  dy: -2,
  hand: 'flat',
  handAngle: -90,
  elbow: 'out',
};
const GRABBING: PlainArm = { a: 125, b: -10, hand: 'open' };
const CHEER: PlainArm = { a: 80, b: -30, hand: 'open' };

/**
 * Turns a spot in the world, with an offset for the hand, into a target in body units. `body` must
 * be the one posed in the same frame: the character still has its old pose here, and the hand
 * would miss the hat.
 */
function reachFor(who: Character, body: CharacterPose, [x, y]: Point, [dx, dy]: Point): PlainArm {
  return { to: who.toGrip([x + dx, y + dy], body), elbow: 'down' };
}

export function poseChika(chika: Character, t: number, hatSpot: Point): void {
  const [wind, look, noTree] = [cue('wind').at, cue('look').at, cue('notree')];
  const [bush, thanks] = [cue('bush').at, cue('thanks').at];
  // She ends at `CHIKA_END`, where `hatAt` sets the hat down. Another end here would leave the hat
  // beside her head.
  const { x, walk } = walkAt(t, CHIKA_START, [
    [look + 0.2, noTree.at, 590],
    [bush, bush + 2.3, CHIKA_END],
  ]);
  const lift = chikaLift(t);
  const body = { x, y: 610, k: 2, walk, lift };

  const searching = held(t, look - 0.1, noTree.at - 0.2);
  const shake = around(t, 'notree', 0.1, 0.4) * wave(t, 2.2);
  // She looks after the hat, but searching and shaking her head each bring this to zero, so the
  // movements do not add up in `looking`.
  const turn =
    0.7 * ramp(t, wind + 0.3, wind + 0.7) * (1 - searching) * (1 - around(t, 'notree', 0.1, 0.4));
  const { worn } = returnAt(t);
  const joy = ramp(t, thanks + 0.9, thanks + 1.3);

  const startled = mixPose(strideArm(walk, 'r'), GRABBING, held(t, wind + 0.3, look - 0.6));
  // The brim reaches 32 * 2.5 = 80 to each side, so 66 is a grip just inside its edge. Her hand
  // crosses from the left edge to the right as the hat goes on.
  const taking = reachFor(chika, body, hatSpot, [lerp(-66, 66, worn), -6]);
  // She has the hat in full at `thanks` + 0.1, the moment `worn` starts to rise. A later grip
  // would let the hat leave without her hand.
  const right = mixPose(
    mixPose(startled, SHADING, searching),
    taking,
    ramp(t, thanks - 0.4, thanks + 0.1),
  );
  const looking = turn + searching * wave(t - look, 0.55) + shake;
  chika.pose({
    ...body,
    legs: lift > 3 ? 'jump' : 'walk',
    look: looking,
    headX: 3 * shake,
    gaze: [looking, 0.7 * held(t, cue('sees').at, cue('give').end)],
    blink: blinkAt(t),
    face: chikaFace(t),
    mouth: talking(t, 'thanks'),
    arms: { l: mixPose(strideArm(walk, 'l'), CHEER, joy), r: mixPose(right, CHEER, joy) },
  });
}

function chikaFace(t: number): FaceName {
  // This test must come first: after `hen` the next line would also match and keep her surprised
  // to the end.
  if (t < cue('wind').at + 0.3 || t > cue('hen').end) return 'happy';
  if (t < cue('look').at || t > cue('sees').at) return 'surprised';
  return t < cue('obi').end ? 'sad' : 'calm';
}

export function poseObi(obi: Character, t: number, hatSpot: Point): void {
  const [comes, bush, sees] = [cue('obi').at, cue('bush').at, cue('sees').at];
  const [hen, hop, give] = [cue('hen').at, cue('hop').at, cue('give').at];
  const { x, walk, heading } = walkAt(t, 1360, [
    [comes - 0.2, comes + 2, 860],
    [bush, bush + 2.2, 1250],
    [hop, give, 1335],
  ]);
  // He straightens from `give` + 0.5 to 1.1, the same span as `lifted`, so the hat comes up with
  // him.
  const bent = riseFall(t, give, give + 0.45, give + 0.5, give + 1.1);
  // While `bent` is 0 the spread adds nothing and the legs are left to the walk.
  const body = { x, y: 616, k: 2, walk, tilt: 16 * bent, ...(bent > 0 && crouch(bent)) };

  const puzzled = held(t, sees + 1.2, hen + 0.3, 0.5);
  const pointing: PlainArm = { to: obi.toBody(HIDING_PLACE, body), hand: 'point', elbow: 'down' };
  const { lifted, offered, worn } = returnAt(t);
  // An elbow kept down would flip as this hand crosses his body.
  const picking: PlainArm = {
    ...reachFor(obi, body, hatSpot, between([-20, -58], [66, -6], lifted)),
    elbow: 'out',
  };
  // His hand moves to the right edge while he offers the hat, which leaves the left edge for
  // Chika. He has let go once `worn` reaches 0.5.
  const holding = reachFor(obi, body, hatSpot, [lerp(-66, 66, offered), -6]);
  const pointed = mixPose(strideArm(walk, 'r'), pointing, held(t, sees + 2, hen + 0.3, 0.5));
  const toChika = held(t, comes + 1.6, bush - 0.2) + ramp(t, give + 1, give + 1.5);
  // The clamp is needed because a heading of 1 plus 0.7 would turn him beyond the range.
  const look = clamp(heading + 0.7 * held(t, bush + 1.8, give + 0.9) - 0.7 * toChika, -1, 1);
  obi.pose({
    ...body,
    look,
    gaze: [look, 0.9 * held(t, sees, give + 0.9)],
    headTilt: 9 * puzzled,
    blink: blinkAt(t, 4.3, 1.1),
    face: t > hen + 0.9 ? 'happy' : t > hen + 0.2 ? 'surprised' : puzzled > 0.3 ? 'calm' : 'smile',
    brows: puzzled > 0.3 ? 'up' : null,
    mouth: during(t, 'e1') ? 'e' : talking(t, 'give'),
    arms: {
      l: mixPose(
        strideArm(walk, 'l'),
        holding,
        ramp(t, give + 0.7, give + 1.15) * (1 - Math.min(1, 2 * worn)),
      ),
      r: mixPose(pointed, picking, ramp(t, give, give + 0.45) * (1 - offered)),
    },
  });
}
