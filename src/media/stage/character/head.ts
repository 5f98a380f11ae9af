import type { CharacterDescription } from '../../../rules/media/characters.ts';
import type { Body } from '../../../rules/media/rig/body.ts';
import { circle, ellipse, lineColour, path } from '../shapes.ts';
import { colourOf, el, place, STYLE } from '../stage.ts';
import { type FaceFields, makeFace } from './face.ts';

/** A little larger than the head, or a rim of skin would show above the hair. */
const CAP = 'M-20.3 -1 A20.3 19.5 0 0 1 20.3 -1 Q10 -10.5 0 -9.5 Q-10 -10.5 -20.3 -1 Z';
const WRAP = 'M-21 -2 Q-24 -24 0 -27 Q24 -24 21 -2 Q10 -9 0 -9 Q-10 -9 -21 -2 Z';
const KNOT = 'M14 -22 Q26 -30 30 -20 Q24 -16 17 -16 Z';
const THIN = { 'stroke-width': 3 };

export function makeHead(parent: Element, who: CharacterDescription, skin: string) {
  const g = el(parent, 'g');
  const hair = lineColour('#2B1B14');
  const backHair = el(g, 'g');
  if (who.hair === 'buns') for (const x of [-15, 15]) circle(backHair, [x, -16, 8.5], hair);
  if (who.hair === 'puff') circle(backHair, [0, -21, 11], hair);
  ellipse(g, [0, 0, STYLE.soft ? 20 : 19, 19], skin);
  if (who.hair === 'wrap') {
    for (const d of [WRAP, KNOT]) path(g, d, colourOf(who.wrap ?? 'teal'), THIN);
  } else {
    path(g, CAP, hair, THIN);
  }
  const poseFace = makeFace(g, who.glasses ?? false);

  return (pose: FaceFields & { headTilt?: number }, body: Body) => {
    place(g, ...body.head, body.headScale, pose.headTilt);
    place(backHair, -2 * body.look, 0);
    poseFace(pose, body);
  };
}
