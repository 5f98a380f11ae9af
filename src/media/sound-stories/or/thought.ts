/*
 * Draws a thought bubble with Papa among his corn, and fades it in and out around the "farm" cue.
 * What is inside is posed once, when the bubble is built; the returned function changes just the
 * group around it, so the picture moves as one.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { held, lerp } from '../../../rules/media/timing.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { Draw } from '../../stage/kit.ts';
import { circle, ellipse } from '../../stage/shapes.ts';
import { C, el, opacity, scaleAbout, show } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { cornCob } from './props.ts';

// biome-ignore format: a table.
const COBS = [[494, -10], [516, -3], [538, 4], [560, 11]] as const;

/** Grandma thinks of Papa on the farm. */
export function thoughtBubble(world: Element): Draw {
  const g = el(world, 'g');
  ellipse(g, [470, 175, 150, 110], C.white);
  circle(g, [425, 290, 15], C.white);
  circle(g, [400, 330, 10], C.white);
  ellipse(g, [470, 240, 112, 26], C.grass);
  for (const [x, rot] of COBS) cornCob(g, x, 250, 46, rot);
  const arms = { l: REST, r: { a: 70, b: 40 } };
  makeCharacter(g, 'papa').pose({ x: 430, y: 250, k: 0.62, face: 'happy', look: 0.3, arms });

  return t => {
    const farm = cue('farm');
    const shown = held(t, farm.at + 0.2, farm.end + 0.2, 0.6);
    show(g, shown >= 0.01);
    opacity(g, shown);
    // It swells from 0.8 to full size about [470, 175], the middle of the big ellipse, so it grows
    // in place and doesn't drift.
    scaleAbout(g, 470, 175, lerp(0.8, 1, shown));
  };
}
