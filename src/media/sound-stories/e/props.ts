/*
 * Draws the two props of the hat story, a straw hat and a white hen, from simple shapes around an
 * origin at the ground. Shapes are added from back to front, since later ones cover earlier ones.
 * Both are built once and then only moved through their `pose`.
 */
import { shade } from '../../../rules/media/palette.ts';
import { prop } from '../../stage/props/prop.ts';
import { circle, ellipse, line, outlined, path } from '../../stage/shapes.ts';
import { C, el, place, STYLE, set, show } from '../../stage/stage.ts';

/** Its origin lies under the middle of the brim. */
export function hat(parent: Element) {
  const g = outlined(parent, 3.5);
  // An edge of its own: straw is nearly the colour of the yard.
  const edge = STYLE.soft ? { stroke: shade(C.straw, 0.32), 'stroke-width': 1 } : {};
  ellipse(g, [0, -4, 32, 5], shade(C.straw, 0.06), edge);
  path(g, 'M-18 -6 C-18 -33 18 -33 18 -6 Z', C.straw, edge);
  path(g, 'M5 -25.5 C13 -23.5 17.5 -17 17.5 -6 H10 Q11 -18 5 -25.5 Z', shade(C.straw, 0.12), {
    stroke: 'none',
  });
  path(g, 'M-18 -11 Q0 -8 18 -11 L18.5 -5 Q0 -2 -18.5 -5 Z', C.red, { 'stroke-width': 2.5 });
  return { g, pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}

interface HenMoves {
  peck?: number;
  flap?: number;
  /** The phase of the stride; null while it stands. */
  walk?: number | null;
  legs?: boolean;
}

/** It faces left, and has no outline in either style. */
export function hen(parent: Element) {
  const g = el(parent, 'g', { stroke: 'none', 'data-prop': 'hen' });
  // Empty at first: the path is written at every pose. It is made before the body so that the body
  // covers the tops of the legs.
  const feet = line(g, '', C.orange, 3.5);
  path(g, 'M14 -32 Q22 -46 30 -45 Q29 -40 33 -38 Q30 -34 32 -30 Q28 -20 18 -16 Z', '#E9E2D6');
  ellipse(g, [2, -22, 22, 15], C.white);
  line(g, 'M-6 -20 Q4 -11 16 -20', '#E9E2D6', 4);
  const wing = ellipse(g, [6, -22, 12, 7], '#EDE6DA');
  const head = el(g, 'g');
  path(head, 'M-20 -43 q-2 -8 3 -6 q2 -7 5 -1 q6 -3 4 6 Z', C.red);
  line(head, 'M-13 -36 L-9 -26', C.white, 14);
  circle(head, [-14, -38, 9], C.white);
  ellipse(head, [-20.5, -31.5, 2.2, 3.4], C.red);
  path(head, 'M-22 -40.5 L-30 -37 L-22 -34.5 Z', C.orange);
  circle(head, [-16.5, -39.5, 1.8], '#2B2D42');

  // A move that is left out falls back to rest, so nothing carries over from the frame before.
  return prop<HenMoves>(g, ({ peck = 0, flap = 0, walk = null, legs = true }) => {
    // Turns about the neck and not the beak; the minus sign brings the head of a bird facing left
    // down, by 28 degrees at a full peck.
    set(head, 'transform', `rotate(${-28 * peck} -6 -30)`);
    set(wing, 'transform', `rotate(${-35 * flap} 14 -24)`);
    // Half a turn between the legs sends one forward as the other goes back. Standing, leg 1 runs
    // from 4 -8 to 3 0, with a foot 5 long.
    const leg = (i: number) => {
      const step = walk === null ? 0 : 5 * Math.sin(walk + i * Math.PI);
      return `M${7 * i - 3} -8 L${7 * i - 4 + step} 0 h-5`;
    };
    set(feet, 'd', `${leg(0)} ${leg(1)}`);
    show(feet, legs);
  });
}
