/*
 * Draws the mango basket, grass tuft and floor pump of the bicycle story as SVG shapes around a
 * local origin, with negative y going up. Each builder adds its shapes once and returns functions
 * that move or reshape them from their arguments alone. The grass blades, hose and rod start as
 * empty paths, so they show nothing until the first pose.
 */
import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { ellipse, groundShadow, line, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, place, rounded, set } from '../../stage/stage.ts';

export function mangoBasket(parent: Element) {
  const g = outlined(parent, 3);
  const fruits = [
    [-16, -35, C.amber],
    [0, -42, C.orange],
    [16, -35, C.yellow],
  ] as const;
  for (const [x, y, colour] of fruits) {
    ellipse(g, [x, y, 13, 11], colour);
    ellipse(g, [x - 4, y - 4, 4, 2.4], C.white, { 'fill-opacity': 0.45, stroke: 'none' });
    line(g, `M${x + 1} ${y - 10} q1 -6 7 -5`, C.leaf, 2.6);
  }
  // The basket comes after the fruits to cover their lower edges: a side mango reaches down to
  // -24, and the basket starts at -30.
  path(g, 'M-28 -30 H28 L34 -5 Q35 0 29 0 H-29 Q-35 0 -34 -5 Z', C.basket);
  path(g, 'M18 -30 H28 L34 -5 Q35 0 29 0 H22 Z', shade(C.basket, 0.1), { stroke: 'none' });
  line(g, 'M-29 -19 H29 M-31.5 -9.5 H31.5', shade(C.basket, 0.25), 2, {
    'stroke-dasharray': '7 4',
  });
  rect(g, [-31, -33, 62, 6, 3], shade(C.basket, 0.25));
  return { g, set: (x: number, y: number, k: number) => place(g, x, y, k) };
}

export function grassTuft(parent: Element) {
  const g = el(parent, 'g');
  const blades = line(g, '', C.leaf, 5);
  return {
    /** `amount` is how hard the wind blows, from 0 to 1. */
    pose(x: number, y: number, t: number, amount: number) {
      place(g, x, y);
      const curves = [0, 1, 2, 3, 4].map(i => {
        const height = i % 2 ? 76 : 62;
        // The blades lean from -12 to 12 by their place, and full wind swings them up to 14 either
        // way around that. The phase step of 1.3 keeps them from moving as one.
        const bend = Math.sin(9 * t + 1.3 * i) * 14 * amount + (i - 2) * 6;
        const control = `${rounded(0.4 * bend)} ${rounded(-0.55 * height)}`;
        return `M${(i - 2) * 9} 0 q${control} ${rounded(bend)} ${-height}`;
      });
      set(blades, 'd', curves.join(' '));
    },
  };
}

const BARREL_HEIGHT = 108;

export function pump(parent: Element) {
  const g = outlined(parent, 3);
  groundShadow(g, [4, 4, 38, 8]);
  const hose = line(g, '', C.tyre, 6);
  const rod = line(g, '', C['cloud-dark'], 7);
  ellipse(g, [0, 0, 28, 7], C.iron);
  rect(g, [-13, -BARREL_HEIGHT, 26, BARREL_HEIGHT, 5], C.red);
  line(g, 'M-6 -92 V-14', C.white, 4, { 'stroke-opacity': 0.35 });
  rect(g, [-16, -BARREL_HEIGHT - 4, 32, 13, 4], shade(C.red, 0.3));
  const handle = rect(g, [-26, 0, 52, 9, 4.5], C.iron);
  return {
    pose(x: number, y: number, handleHeight: number, valve: Point) {
      place(g, x, y);
      set(handle, 'y', -handleHeight - 4.5);
      set(rod, 'd', `M0 ${-handleHeight} V${-BARREL_HEIGHT}`);
      // The valve comes in the caller's coordinates, but the hose is drawn inside the moved group,
      // so the pump's position is taken off.
      const [dx, dy] = [valve[0] - x, valve[1] - y];
      set(hose, 'd', `M0 -14 Q${dx / 2} 30 ${dx} ${dy}`);
    },
    /** Where the handle is gripped. */
    hand: (x: number, y: number, handleHeight: number): Point => [x, y - handleHeight - 4],
  };
}
