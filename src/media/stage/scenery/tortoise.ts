/*
 * Draws a tortoise at a fixed place and scale and returns a pose that slides its head. The head is
 * painted before the shell, so the shell covers it when it is drawn in. Nothing else moves after
 * drawing.
 */
import { circle, ellipse, line, path, rect } from '../shapes.ts';
import { el, place } from '../stage.ts';

const PLATES = [
  'M-40 -50 l20 -14 h22 l18 14 l-18 16 h-22 Z',
  'M22 -30 l18 -10 l16 10 l-4 20 h-18 Z',
  'M-66 -24 l16 -12 l14 10 l-4 18 h-18 Z',
];

export function tortoise(parent: Element, x: number, y: number, k: number) {
  const g = el(parent, 'g');
  place(g, x, y, k);
  ellipse(g, [0, 6, 100, 12], '#000', { opacity: 0.13 });
  for (const foot of [-52, 46]) ellipse(g, [foot, -2, 19, 12], '#86B86A');
  const head = el(g, 'g');
  ellipse(head, [-92, -40, 34, 30], '#9CCB7A');
  circle(head, [-102, -48, 6.5], '#141414');
  circle(head, [-100, -50.5, 2.2], '#FFFFFF');
  line(head, 'M-118 -30 q10 9 21 2', '#3A5A2A', 4);
  path(g, 'M-76 -6 Q-70 -96 0 -98 Q70 -96 76 -6 Z', '#4E8F5A');
  for (const plate of PLATES) path(g, plate, '#6DAF73');
  rect(g, [-80, -12, 160, 12, 6], '#E6C27A');
  // At 0.5 the head is shifted by 29 and 5. The value is not clamped, so one above 1 pushes the
  // head further out.
  return {
    g,
    /** At 0 the head hides under the shell, at 1 it is out. */
    pose: (out: number) => place(head, 58 * (1 - out), 10 * (1 - out)),
  };
}
