import { mixPose } from '../../../rules/media/rig/arms.ts';
import { walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { Draw } from '../../stage/kit.ts';
import { el, opacity, show } from '../../stage/stage.ts';
import { cue, talking } from '../../stage/timeline.ts';
import { stirringSpoon } from './props.ts';

const AT_THE_POT = 880;
const INDOORS = 1150;

/** She stirs, leaves Obi to watch the pot, and comes back when the beans are done. */
export function cookingMama(world: Element): Draw {
  const g = el(world, 'g');
  const mama = makeCharacter(g, 'mama');
  const spoon = stirringSpoon(g);

  return t => {
    const leaves = cue('tell').end + 0.1;
    const returns = cue('feel').at + 0.6;
    const ready = cue('ready').at;
    const present = 1 - riseFall(t, leaves + 1.5, leaves + 2, returns, returns + 0.5);
    show(g, present > 0);
    opacity(g, present);

    // biome-ignore format: a table.
    const way = walkAt(t, AT_THE_POT, [[leaves, leaves + 2, INDOORS], [returns, returns + 1.8, 900]]);
    const body = { ...way, y: 610, k: 2.4 };
    const stir = Math.sin(3 * t);
    const stirring = 1 - ramp(t, leaves + 0.5, leaves + 1.1);
    // High enough for the handle to show above the lid.
    const grip = mama.toBody([768 + 22 * stir, 362], { ...body, x: AT_THE_POT });
    const swinging = { a: 18 + 10 * Math.sin(way.walk ?? 0), b: 10 };
    const working = mixPose(swinging, { to: grip, elbow: 'down' }, stirring);
    mama.pose({
      ...body,
      look: -0.5 + Math.max(0, way.heading),
      blink: blinkAt(t, 4.3, 1),
      face: t > ready ? 'happy' : 'smile',
      mouth: talking(t, 'tell'),
      arms: {
        l: mixPose(working, { a: 120, b: 40, hand: 'open' }, ramp(t, ready + 0.2, ready + 0.7)),
        r: { a: 20, b: 55 },
      },
    });
    // She takes it indoors with her: left at the pot, it would vanish in full view.
    show(spoon.g, t < returns);
    spoon.pose(...mama.handAt('l'), 1.2, lerp(8, 25 + 10 * stir, stirring));
  };
}
