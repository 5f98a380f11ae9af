import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { path } from '../../stage/shapes.ts';
import { C, place } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';

// biome-ignore format: a table.
const CORNERS = [[-1, -0.6], [1, -0.9], [-1.1, 0.5], [1.1, 0.4]] as const;
const EVERY_SEC = 0.3;
const LIFE_SEC = 0.6;

/**
 * Stars round a point while a cue lasts, or for `hold` seconds if that is longer. Several mouths may
 * share a group, so the caller empties it.
 */
export function sparkles(
  group: Element,
  t: number,
  name: string,
  [x, y]: Point,
  spread: number,
  size: number,
  hold = 0,
): void {
  const { at, end } = cue(name);
  const until = Math.max(end, at + hold) + EVERY_SEC;
  for (let star = 0; at + EVERY_SEC * star < until; star++) {
    const [dx, dy] = CORNERS[star % CORNERS.length]!;
    sparkle(group, x + dx * spread, y + 0.6 * dy * spread, size, t - at - EVERY_SEC * star);
  }
}

function sparkle(group: Element, x: number, y: number, size: number, age: number): void {
  if (age < 0 || age > LIFE_SEC) return;
  const tip = size * Math.sin((Math.PI * age) / LIFE_SEC);
  const waist = 0.28 * tip;
  const points = `0 ${-tip} ${waist} ${-waist} ${tip} 0 ${waist} ${waist} 0 ${tip} ${-waist} ${waist} ${-tip} 0 ${-waist} ${-waist}`;
  // Edged, as yellow alone is lost in the cream sky.
  const edge = { stroke: shade(C.amber, 0.1), 'stroke-width': 3, 'stroke-linejoin': 'round' };
  place(path(group, `M${points} Z`, C.yellow, edge), x, y);
}
