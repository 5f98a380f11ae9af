import type { Point } from '../../../rules/media/point.ts';
import type { PlainArm } from '../../../rules/media/rig/arms.ts';
import type { Character } from '../../stage/character/character.ts';
import { circle, line, lineColour } from '../../stage/shapes.ts';

/** The action of the sound. Out beside the head: finger and dot would be lost before her hair. */
export function fingerUp(bob = 0): PlainArm {
  return { to: [41, -141 - bob], hand: 'up', handAngle: 180, elbow: 'down' };
}

/** The dot that makes the raised finger a letter i. It adds to the group. */
export function fingerDot(group: Element, child: Character, grown: number): void {
  if (grown <= 0) return;
  const [x, y] = child.handAt('r');
  const k = child.scale();
  circle(group, [x, y - 22 * k, 3.9 * k * grown], lineColour('#26130C'), { 'data-mark': 'dot' });
}

/** Three arcs that spread from a mouth, to the left (-1) or the right (1). It adds to the group. */
export function noiseArcs(
  group: Element,
  t: number,
  [x, y]: Point,
  side: -1 | 1,
  level: number,
  scale: number,
  phase: number,
): void {
  if (level <= 0.02) return;
  for (const index of [0, 1, 2]) {
    const spread = (1.6 * t + phase + index / 3) % 1;
    const r = scale * (18 + 58 * spread);
    const [endX, half] = [x + 0.8 * side * r, 0.6 * r];
    const d = `M${endX} ${y - half} A${r} ${r} 0 0 ${side > 0 ? 1 : 0} ${endX} ${y + half}`;
    line(group, d, '#3D5A80', 6 * scale, { opacity: level * (1 - spread * spread) });
  }
}
