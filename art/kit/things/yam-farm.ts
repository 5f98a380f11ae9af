import { bone, box, oval } from '../form.ts';
import { darker } from '../paint.ts';
import { type Drawing, type Halves, mark, put, shape } from '../pen.ts';
import { mound } from './outdoors.ts';

/** A heap with a vine on its stake, 250 high. */
export function yamVine(isWilted = false): Drawing {
  const blade = shape(isWilted ? 'khaki' : 'leaf', 'M0-8C-30 8-34-32 0-58C34-32 30 8 0-8Z', {
    inside: mark('M0 0L0-40', 1.6),
  });
  const side = (y: number, i: number) =>
    put(
      isWilted
        ? [mark('M0 0Q30-16 34 8', 2.6), put(blade, { at: [34, 6], rot: 178, k: 0.8 })]
        : put(blade, { at: [6, 0], rot: 52 }),
      { at: [0, y], flip: i % 2 === 1 },
    );
  return [shape('wood', bone([0, -40], [0, -240], 4)), [-110, -130, -184, -204].map(side), mound()];
}

/** Of planks, 220 wide and 110 high; yams lie in it at y -110. */
export const yamCrate = (): Halves => ({
  back: shape(darker('wood', 0.45), 'M-110-110L-90-136L90-136L110-110Z'),
  front: shape('wood-light', box(-110, -110, 220, 110, 2), {
    shade: 8,
    inside: mark('M-88-110L-88 0M88-110L88 0M-88-73L88-73M-88-36L88-36', 2.2),
  }),
});

/** A thick round cut from a yam, with its white face towards us. */
export const yamRound = (): Drawing => [
  shape('yam-skin', 'M-30-40L-30-8Q0 10 30-8L30-40Z', {
    inside: mark('M-18-16L-8-13M8-10L18-14', 1.8),
  }),
  shape('cream', oval(0, -40, 30, 15)),
];
