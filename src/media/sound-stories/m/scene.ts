/*
 * Builds a yard with a cooking mother, a baby and Titi once, and returns the function that redraws
 * it for a time t in seconds. Times are looked up by cue name, and Titi's movements come from
 * titi.ts. Titi must be posed first in each frame, as the rattle, the notes and the buzz take
 * their places from her hand and lips.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { mixPose, REST } from '../../../rules/media/rig/arms.ts';
import { blinkAt, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { buzzLine } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { mat, pot } from '../../stage/props/household.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { line } from '../../stage/shapes.ts';
import { sleepBubbles } from '../../stage/sleep-bubbles.ts';
import { C, el, set } from '../../stage/stage.ts';
import { around, cue, talking } from '../../stage/timeline.ts';
import { cryAt } from './crying.ts';
import { baby, notes, rattle } from './props.ts';
import timing from './timing.ts';
import {
  FINGER_ON_LIPS,
  HUM_SEC,
  isHumming,
  laidDownAt,
  poseTiti,
  shakeAt,
  songSpan,
} from './titi.ts';

export const STYLE = 'soft';

const RATTLE_ON_THE_MAT: Point = [482, 606];
const POT_X = 1035;

/** Neither a rattle nor a song stops the baby's crying. Titi's hum does: "m". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, yard);
}

function yard(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 110],
    // biome-ignore format: a table.
    clouds: [[190, 160, 1, 6], [600, 120, 0.65, 3]],
  });
  hut(world).pose({ x: 150, y: 606, k: 0.88 });
  tree(world).pose({ x: 915, y: 600, k: 1.05 });
  mat(world).pose({ x: 655, y: 640, k: 1.1 });
  // Whatever is made later is painted over what came before, so Mama stands behind the baby, and
  // the rattle lies over Titi's hand.
  const drawMama = cookingMama(world);
  const child = baby(world);
  const titi = makeCharacter(world, 'titi');
  const toy = rattle(world);
  const music = el(world, 'g', { 'data-prop': 'notes' });
  const buzz = el(world, 'g');
  const bubbles = el(world, 'g');
  const [loudColour, softColour] = [C.red, C.purple];

  return t => {
    const hum = cue('m1').at;
    const dozesOff = cue('sleep').at + 0.4;
    drawMama(t);
    // The cue is at 25.9, so dozesOff is 26.3 and asleep goes from 0 to 1 between 26.0 and 26.6.
    child.pose(680, 622, 1.75, t, {
      cry: cryAt(t),
      asleep: ramp(t, dozesOff - 0.3, dozesOff + 0.3),
    });
    sleepBubbles(bubbles, t - dozesOff, [715, 445]);

    poseTiti(titi, t);
    // The rattle passes from hand to mat between about 9.47 and 9.77, while she is bent down. Its
    // angle is 25 at rest, 60 at a full swing and 80 on the mat.
    const laid = ramp(t, laidDownAt() - 0.25, laidDownAt() + 0.05);
    const at = between(titi.handAt('r'), RATTLE_ON_THE_MAT, laid);
    toy.pose(...at, 1.4, lerp(25 + 35 * shakeAt(t), 80, laid), true);

    const [x, y] = titi.at('lips');
    const [sings, stops] = songSpan();
    // Both songs draw into one group, so just one of them may run in a frame.
    if (t < hum)
      notes(music, t, [x + 40, y + 20], sings, stops - 0.3, { big: true, color: loudColour });
    else notes(music, t, [x + 62, y + 10], hum, hum + HUM_SEC, { color: softColour });
    buzzLine(buzz, t, { on: isHumming(t), at: [x - 78, y], len: 52, amp: 8, zig: 5, angle: 90 });

    const touch = cue('touch').at;
    const calm = cue('calm').at;
    film(
      t,
      closeIn(
        { z: 1.65, fx: 520, fy: 425 },
        riseFall(t, touch + 0.4, touch + 1.5, calm + 1.8, calm + 2.8),
      ),
    );
  };
}

function cookingMama(world: Element): Draw {
  const mama = makeCharacter(world, 'mama');
  const stick = line(world, '', C['wood-dark'], 9);
  const stew = pot(world);
  const body = { x: 1150, y: 622, k: 2 };
  return t => {
    const speaks = cue('mama');
    const hushing = around(t, 'mama', 0.4, 0.5);
    // Hand and stick both follow stir, so as she hushes Titi they come to rest together.
    const stir = Math.sin(4 * t) * (1 - hushing);
    const grip: Point = [1052 + 16 * stir, 440];
    const isWatching = t > cue('loud').at + 1.5;
    // The grip is a point in the yard, so toBody needs the same body that places her; change one
    // alone and her hand leaves the stick.
    mama.pose({
      ...body,
      look: -0.8,
      gaze: [-1, isWatching ? 0.2 : 1],
      blink: blinkAt(t, 4.1, 1.3),
      face: t > cue('calm').at + 1 ? 'happy' : t < speaks.end ? 'calm' : 'smile',
      brows: t < speaks.end ? 'worried' : null,
      mouth: talking(t, 'mama') && 'sh',
      arms: {
        l: { to: mama.toBody(grip, body), elbow: 'down' },
        r: mixPose(REST, FINGER_ON_LIPS, hushing),
      },
    });
    set(stick, 'd', `M${grip[0] + 4} ${grip[1] - 22} L${POT_X + 26 * stir} 560`);
    stew.pose({ x: POT_X, y: 638, k: 0.9, steam: t });
  };
}
