/*
 * Draws a baby in one of two poses around a single face, which is built about its own (0, 0) and
 * then scaled and moved into place. Later parts are painted over earlier ones, so the face comes
 * last in both poses.
 */
import { chain, join, oval, ovals } from '../form.ts';
import { HAIR, lighter } from '../paint.ts';
import { type Drawing, mark, mirrored, put, shape } from '../pen.ts';
import { type Expression, features } from './faces.ts';

const SKIN = lighter('skin', 0.05);

/** Sits on (0, 0), on the ground or on a lap; `wrapped` lies in a cloth, to be held. */
export function baby(pose: 'sit' | 'wrapped' = 'sit', expression: Expression = {}): Drawing {
  const face = [
    shape(SKIN, join(oval(0, 0, 51, 49), ovals('-51 8 51 8', 9)), { shade: 4 }),
    mark('M-12-46Q-16-62-4-62M0-48Q2-66 14-60M10-46Q18-54 24-48', 4, HAIR),
    put(features({ build: 'child' }, expression), { at: [4, 2] }),
  ];
  if (pose === 'wrapped')
    return [
      shape('glass', 'M-62-66C-20-74 20-50 62-36C78-26 72-2 52 0L-40 0C-90-2-98-56-62-66Z', {
        shade: 6,
        inside: mark('M-14-62Q0-24-26 0M-6-34Q24-30 40 0', 2.2),
      }),
      put(face, { at: [-48, -36], k: 0.58, rot: -40 }),
    ];
  // At 0.72 the head reaches 49 * 0.72 = 35 below its middle at -96, so the chin ends near -61 and
  // overlaps the top of the clothes at -70.
  return [
    mirrored(
      shape(
        SKIN,
        join(
          chain('14-14 40-10', 12, 9),
          oval(48, -16, 8, 13),
          chain('18-58 38-50 48-66', 8, 7),
          oval(50, -71, 9),
        ),
      ),
    ),
    shape('white', 'M-26-28L26-28Q26-4 10 0L-10 0Q-26-4-26-28Z'),
    shape('glass', 'M-18-70L18-70Q30-46 27-24Q0-16-27-24Q-30-46-18-70Z'),
    put(face, { at: [0, -96], k: 0.72 }),
  ];
}
