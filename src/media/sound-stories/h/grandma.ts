/*
 * Shows Grandma and a loose pair of glasses as one actor. One set of times decides when the worn
 * pair gives way to the loose one, where the loose one goes and what her hands do, so the swap
 * isn't seen. The loose pair's spot is found first, then the arms reach for it, and after her pose
 * the glasses are placed through her. Dirt and fog build and clear from the cues alone.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { blinkAt, held, lerp, ramp, riseFall, wave } from '../../../rules/media/timing.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { around, cue, during, talking } from '../../stage/timeline.ts';
import { specs } from './props.ts';

const BREATHS = ['h1', 'h2'];

// Where the glasses are, in her body units.
const ON_HER_NOSE: Point = [0, -128];
const BEFORE_HER: Point = [0, -98];
const ON_HER_WRAPPER: Point = [0, -66];
/** At this size the loose glasses match those drawn on her face. */
const WORN_SIZE = 0.52;

/** Grandma with her glasses, which she takes off, cleans and puts on again. */
export function grandmaWithSpecs(world: Element) {
  const grandma = makeCharacter(world, 'grandma');
  const glasses = specs(world);
  const body = { x: 640, y: 610, k: 2.2 };
  return {
    at: grandma.at,
    pose(t: number, book: { at: Point; taken: number }) {
      const [dirty, rub, still] = [cue('dirty').at, cue('rub').at, cue('still').at];
      const [wipe, read] = [cue('wipe').at, cue('read').at];
      const [takenOff, putOn] = [dirty + 0.5, read - 0.1];
      // The worn pair is hidden just while the loose pair is shown, from 4.5 up to 20.1, so there
      // is one pair at any time.
      const isOff = t >= takenOff && t < putOn;
      const lowered = riseFall(t, takenOff, takenOff + 0.8, putOn - 0.6, putOn);
      const rubbing = held(t, rub, still - 0.6, 0.4) + held(t, wipe, wipe + 1.3, 0.4);
      // The inner step lowers the glasses from nose to chest, and the outer one takes them on to
      // the wrapper. Fully lowered and with rubbing at 0.5, y is -82.
      const [x, y] = between(between(ON_HER_NOSE, BEFORE_HER, lowered), ON_HER_WRAPPER, rubbing);
      const spot: Point = [x + 6 * rubbing * wave(t, 3), y];
      const size = lerp(WORN_SIZE, 0.8, lowered);

      // Her hands go up before the glasses come off and leave only after they are back on, so the
      // pair never moves by itself.
      const busy = riseFall(t, dirty, takenOff, putOn, putOn + 0.4);
      const arm = (side: number) => {
        const pinching: PlainArm = {
          to: spot,
          dx: side * (34 * size + 3),
          hand: 'pinch',
          elbow: 'down',
        };
        const reading: PlainArm = {
          to: grandma.toGrip([book.at[0] + side * 64, book.at[1] - 22], body),
          elbow: 'out',
        };
        // Pinching lies over reading. As busy falls after 20.1 and the book is taken from 20.2,
        // her hands pass from the glasses to the book.
        return mixPose(mixPose(REST, reading, book.taken), pinching, busy);
      };
      const toAda = held(t, cue('idea').at + 0.2, cue('idea').end - 0.5) + around(t, 'thanks');
      // The sounds last only 0.047, so the open mouth is held for 0.4 around each to be seen.
      const isBreathing = BREATHS.some(name => t >= cue(name).at - 0.05 && t < cue(name).at + 0.35);
      grandma.pose({
        ...body,
        glasses: !isOff,
        look: 0.7 * toAda,
        gaze: [toAda, Math.max(lowered, book.taken) * (1 - 0.6 * toAda)],
        blink: blinkAt(t, 3.1, 0.9),
        face: faceAt(t),
        mouth: isBreathing
          ? 'a'
          : t > read + 1
            ? (talking(t, 'read') ?? talking(t, 'thanks'))
            : null,
        arms: { l: arm(-1), r: arm(1) },
      });

      const breathed = BREATHS.map(name => ramp(t, cue(name).at + 0.1, cue(name).at + 0.5));
      // Only the second wipe clears the lenses, from 17.3 to 18.3. The earlier rubbing leaves the
      // dirt at 1.
      const unwiped = 1 - ramp(t, wipe + 0.4, wipe + 1.4);
      glasses.pose(...grandma.at(spot), size * grandma.scale(), {
        show: isOff,
        dirt: unwiped,
        fog: unwiped * (0.6 * breathed[0]! + 0.4 * breathed[1]!),
      });
    },
  };
}

function faceAt(t: number): FaceName {
  // This must come first, since the next test is true for everything after 11.9 and would hide the
  // happy spell from 18.7 to 19.8.
  if (t > cue('thanks').at || (t > cue('wipe').at + 1.8 && t < cue('read').at - 0.4))
    return 'happy';
  if (t > cue('idea').at + 0.6 || t < cue('intro').end) return 'smile';
  return t > cue('still').at || during(t, 'dirty') ? 'sad' : 'calm';
}
