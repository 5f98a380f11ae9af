/*
 * Draws a puddle, a rain cloud and a patch of fog at a given place. The puddle is finished at
 * once, while the other two return a draw function that must be called with the time.
 */
import type { Draw } from '../../stage/kit.ts';
import { ovals } from '../../stage/scenery/merged-shapes.ts';
import { ellipse, line, outlined, rect } from '../../stage/shapes.ts';
import { C, el, opacity, place } from '../../stage/stage.ts';

export function mudPuddle(parent: Element, x: number, y: number, r: number): void {
  const g = outlined(parent, 3);
  place(g, x, y);
  // The pool and the offsets scale with r, but the splash drops keep their size: at 105 the pool
  // is 21 high from its centre, and the drops are still 6 to 8 wide.
  ellipse(g, [0, 0, r, 0.2 * r], C.mud);
  line(g, `M${-0.55 * r} ${-0.03 * r} q${0.3 * r} ${-0.08 * r} ${0.6 * r} ${-0.04 * r}`, C.wood, 5);
  // biome-ignore format: a table.
  ovals(g, [[-0.6 * r, -0.4 * r, 7, 9], [0.05 * r, -0.52 * r, 8, 11], [0.62 * r, -0.38 * r, 6, 8]], C.mud);
}

export function rainCloud(parent: Element, x: number, y: number): Draw {
  const streaks = Array.from({ length: 12 }, () => line(parent, 'M0 0 l-6 18', C.blue, 6));
  const g = outlined(parent, 3);
  place(g, x, y);
  rect(g, [-112, 0, 224, 52, 26], C['rain-cloud-dark']);
  // biome-ignore format: a table.
  ovals(g, [[-70, 6, 36], [-26, -18, 48], [32, -12, 44], [74, 10, 32]], C['rain-cloud-dark']);
  return t => {
    for (const [i, streak] of streaks.entries()) {
      // Steps of 0.37 scatter the streaks through the fall. At t 0, streak 3 has 1.11 % 1 = 0.11.
      // A negative t would give a negative remainder and lift streaks into the cloud.
      const fallen = (1.3 * t + 0.37 * i) % 1;
      place(streak, x - 70 + 13 * i, y + 55 + 230 * fallen);
      opacity(streak, 1 - 0.6 * fallen);
    }
  };
}

// biome-ignore format: a table.
const FOG_PATCHES = [[-70, 0, 150, 24], [70, 36, 170, 26], [-40, 74, 180, 24], [60, -38, 120, 20]] as const;

export function fog(parent: Element, x: number, y: number): Draw {
  const g = el(parent, 'g');
  for (const patch of FOG_PATCHES) ellipse(g, patch, C.white, { 'fill-opacity': 0.75 });
  return t => place(g, x + 14 * Math.sin(0.9 * t), y);
}
