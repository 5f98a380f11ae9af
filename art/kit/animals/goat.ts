/*
 * Draws a goat by handing its paints, outlines and measures to `fourLegs`, along with the pose and
 * acting. The head is put together first, from back to front, round its own origin.
 */
import { oval } from '../form.ts';
import { darker } from '../paint.ts';
import { type Drawing, mark, motif, put, shape, solid, tint } from '../pen.ts';
import { eyesAt } from '../people/eyes.ts';
import { muzzleMouth } from './animal-acting.ts';
import { type FourLegActing, type FourLegPose, fourLegs } from './four-legs.ts';

const HORN = 'M-14-30C-18-56-36-68-56-66C-36-84 2-68 4-32Z';

export function goat(pose: FourLegPose = 'stand', acting: FourLegActing = {}): Drawing {
  // One horn outline serves twice. The far horn is darker, turned by 16 degrees and a tenth
  // smaller, and must come before the head so that the head hides its root; the near horn comes
  // after the head and lies over it.
  const face = [
    put(shape(darker('straw'), HORN), { at: [16, -4], rot: 16, k: 0.9 }),
    shape('wood-dark', 'M14 32C10 50 16 62 20 70C24 62 36 52 34 34Z'),
    shape(
      'cream',
      'M-30-14C-24-42 16-44 28-22C36-8 58 0 61 16C63 34 44 41 26 38C0 34-36 20-30-14Z',
      { shade: 5, inside: tint('icing', oval(56, 16, 17, 20), 0.55) },
    ),
    shape('straw', HORN),
    mark('M-18-44L-4-48M-26-56L-15-63', 1.8),
    shape('brown', 'M-18-18C-40-28-66-16-72 2C-52 10-28 4-18-18Z', {
      inside: motif('icing', 'M-28-13Q-48-14-60-2Q-40 0-28-13Z'),
    }),
    eyesAt(acting.eyes ?? 'open', [9], -7, acting.gaze),
    solid(oval(51, 11, 3.4, 2.6)),
    put(muzzleMouth(acting), { at: [26, 22] }),
  ];
  // `acting.tail` is a paint: when given it replaces the brown.
  return fourLegs(
    {
      coat: 'cream',
      body: 'M-88-122C-74-146-20-134 24-140C70-146 90-116 70-88C50-64 10-62-24-66C-62-68-98-84-88-122Z',
      markings: motif(
        'brown',
        'M-70-146C-76-104-40-88-20-104C-4-116-6-130-10-146ZM10-146C12-112 46-108 50-128C52-140 40-146 30-150Z',
      ),
      tail: shape(
        acting.tail ?? 'brown',
        'M-80-128C-100-130-110-150-104-168C-90-160-76-148-70-132Z',
      ),
      face,
      mouthAt: [52, 30],
      belly: 64,
      span: 60,
      leg: { upper: 52, lower: 36, r: 9, hasHoof: true },
      neck: { from: [52, -116], length: 80, r: 21, way: 158 },
    },
    pose,
    acting,
  );
}
