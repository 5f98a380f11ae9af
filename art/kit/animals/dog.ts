/*
 * Draws a dog in profile by giving its shapes and measures to fourLegs, and adds a digging pose
 * made from the startled one.
 */
import { oval } from '../form.ts';
import { type Drawing, groundShadow, motif, put, shape, solid, tint } from '../pen.ts';
import { eyesAt } from '../people/eyes.ts';
import { muzzleMouth } from './animal-acting.ts';
import { type FourLegActing, type FourLegPose, fourLegs } from './four-legs.ts';

export function dog(pose: FourLegPose | 'dig' = 'stand', acting: FourLegActing = {}): Drawing {
  if (pose === 'dig') {
    // The call uses another pose, so it goes one level deep. The neck and tilt stand before the
    // acting and can be overridden, but the shadow stands after it: the dog is turned by 16, and a
    // shadow drawn inside would tilt with it, so a level one is drawn outside.
    const digging = dog('startled', { neck: 128, tilt: 10, ...acting, shadow: false });
    return [groundShadow(0, 90), put(digging, { rot: 16, at: [-14, 2] })];
  }
  const face = [
    shape('wood', 'M-32-8C-32-42 18-46 28-16L54-10C70-4 66 26 44 29C14 36-32 34-32-8Z', {
      shade: 5,
      inside: tint('cream', oval(46, 14, 28, 22), 0.8),
    }),
    shape('wood-dark', 'M-8-32C-30-42-52-18-46 20C-40 34-22 26-18 8C-16-8-8-18-8-32Z'),
    eyesAt(acting.eyes ?? 'open', [10], -11, acting.gaze, 8.5),
    solid(oval(59, -4, 9, 7.5)),
    put(muzzleMouth(acting), { at: [22, 13] }),
  ];
  // The collar is part of the face and therefore follows every turn of the head; it comes first,
  // so the jaw lies over it.
  return fourLegs(
    {
      coat: 'wood',
      body: 'M-70-86C-64-110-10-100 26-106C64-110 72-76 54-56C34-40-4-52-24-54C-54-52-76-62-70-86Z',
      markings: motif('wood-dark', oval(-22, -102, 28, 22)),
      tail: shape(acting.tail ?? 'wood', 'M-58-84C-92-88-104-120-92-150C-84-126-76-108-52-100Z'),
      face: [shape('royal-red', 'M-34 20Q-12 42 14 34L10 46Q-18 52-40 30Z'), face],
      mouthAt: [50, 22],
      belly: 48,
      span: 48,
      leg: { upper: 36, lower: 30, r: 9, hasHoof: false },
      neck: { from: [38, -84], length: 58, r: 19, way: 152 },
    },
    pose,
    acting,
  );
}
