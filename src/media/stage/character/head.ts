/*
 * Draws a head around (0, 0) from back to front: tufts of hair, skin, a cap of hair or a wrap, and
 * the face. The returned function places the whole group where the body says, then hands the same
 * pose and body to the face, which moves within it.
 */
import type { CharacterDescription } from '../../../rules/media/characters.ts';
import type { Body } from '../../../rules/media/rig/body.ts';
import { circle, ellipse, lineColour, path } from '../shapes.ts';
import { colourOf, el, place, rounded, STYLE, set } from '../stage.ts';
import { type FaceFields, makeFace } from './face.ts';

/** A little larger than the head, or a rim of skin would show above the hair. */
const CAP = 'M-20.3 -1 A20.3 19.5 0 0 1 20.3 -1 Q10 -10.5 0 -9.5 Q-10 -10.5 -20.3 -1 Z';
const WRAP = 'M-21 -2 Q-24 -24 0 -27 Q24 -24 21 -2 Q10 -9 0 -9 Q-10 -9 -21 -2 Z';
const KNOT = 'M14 -22 Q26 -30 30 -20 Q24 -16 17 -16 Z';
// biome-ignore format: a table.
const BUNS = [[-15, -16, 8.5], [15, -16, 8.5]] as const;
const PUFF = [[0, -21, 11]] as const;
const THIN = { 'stroke-width': 3 };

export function makeHead(parent: Element, who: CharacterDescription, skin: string) {
  const g = el(parent, 'g');
  const hair = lineColour('#2B1B14');
  const tufts = who.hair === 'buns' ? BUNS : who.hair === 'puff' ? PUFF : [];
  const backHair = tufts.map(disc => ({ x: disc[0], node: circle(g, disc, hair) }));
  ellipse(g, [0, 0, STYLE.soft ? 20 : 19, 19], skin);
  if (who.hair === 'wrap') {
    for (const d of [WRAP, KNOT]) path(g, d, colourOf(who.wrap ?? 'teal'), THIN);
  } else {
    path(g, CAP, hair, THIN);
  }
  const poseFace = makeFace(g, who.glasses ?? false);

  return (pose: FaceFields & { headTilt?: number }, body: Body) => {
    place(g, body.head[0], body.head[1], body.headScale, pose.headTilt);
    // Tufts lie behind the head, so they slide against the look while the face slides with it: at
    // look 1 the bun at 15 goes to 13. Starting from the stored x keeps the shift from adding up
    // over frames.
    for (const { x, node } of backHair) set(node, 'cx', rounded(x - 2 * body.look));
    poseFace(pose, body);
  };
}
