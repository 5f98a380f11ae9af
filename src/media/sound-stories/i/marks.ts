import type { Point } from '../../../rules/media/point.ts';
import type { PlainArm } from '../../../rules/media/rig/arms.ts';
import type { Character } from '../../stage/character/character.ts';
import { marksOf } from '../../stage/marks.ts';
import { circle, line, lineColour } from '../../stage/shapes.ts';
import { rounded, set } from '../../stage/stage.ts';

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

/** Three arcs that spread from a mouth, to the left (-1) or the right (1). It owns the group. */
export function noiseArcs(
  group: Element,
  t: number,
  [x, y]: Point,
  side: -1 | 1,
  level: number,
  scale: number,
  phase: number,
): void {
  marksOf(group, level > 0.02 ? 3 : 0, makeArc).forEach((arc, index) => {
    const spread = (1.6 * t + phase + index / 3) % 1;
    const r = rounded(scale * (18 + 58 * spread));
    const top = `${rounded(x + 0.8 * side * r)} ${rounded(y - 0.6 * r)}`;
    set(arc, 'd', `M${top} a${r} ${r} 0 0 ${side > 0 ? 1 : 0} 0 ${rounded(1.2 * r)}`);
    set(arc, 'stroke-width', 6 * scale);
    set(arc, 'stroke-opacity', rounded(level * (1 - spread * spread)));
  });
}

function makeArc(group: Element) {
  return line(group, '', '#3D5A80', 6);
}
