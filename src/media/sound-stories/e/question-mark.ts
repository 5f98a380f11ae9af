import type { Point } from '../../../rules/media/point.ts';
import { back, seg } from '../../../rules/media/timing.ts';
import { circle, line } from '../../stage/shapes.ts';
import { C, el, place } from '../../stage/stage.ts';

const HOOK = 'M-12 -22 C-12 -43 18 -43 16 -24 C15 -15 3 -16 3 -8 V2';

/** It pops up at `from` and shrinks away after `to`. Like every effect it empties its group. */
export function questionMark(group: Element, t: number, at: Point, from: number, to: number): void {
  group.replaceChildren();
  if (t < from || t > to + 0.3) return;
  const g = el(group, 'g', { 'data-prop': 'question' });
  place(g, ...at, 2.2 * back(seg(t, from, from + 0.3)) * (1 - seg(t, to, to + 0.3)));
  line(g, HOOK, C.white, 15);
  circle(g, [3, 16, 7], C.white);
  line(g, HOOK, C.orange, 8);
  circle(g, [3, 16, 4.5], C.orange);
}
