/*
 * Draws a pig by handing its paints, outlines, head and measures to `fourLegs`, with the pose and
 * acting passed on unchanged.
 */
import { oval, ovals } from '../form.ts';
import { darker, lighter } from '../paint.ts';
import { type Drawing, mark, put, shape, solid } from '../pen.ts';
import { eyesAt } from '../people/eyes.ts';
import { muzzleMouth } from './animal-acting.ts';
import { type FourLegActing, type FourLegPose, fourLegs } from './four-legs.ts';

export function pig(pose: FourLegPose = 'stand', acting: FourLegActing = {}): Drawing {
  // A quarter of the way to white, so that the ears and snout in plain icing stand out from the
  // skin.
  const skin = lighter('icing', 0.25);
  const ear = 'M-14-26Q-34-44-32-64Q-4-60 6-36Z';
  // In the face, the far ear comes before the head and the near one after it. The snout follows
  // the mouth and covers it where they meet.
  return fourLegs(
    {
      coat: skin,
      body: oval(-4, -78, 84, 50),
      tail: mark('M-86-88C-112-80-118-110-104-110C-92-108-102-88-124-102', 4, darker('pink', 0.3)),
      face: [
        put(shape('icing', ear), { at: [22, 4], rot: 30 }),
        shape(skin, oval(0, 0, 44, 40), { shade: 4 }),
        shape('icing', ear),
        eyesAt(acting.eyes ?? 'open', [-4, 24], -12, acting.gaze, 7),
        put(muzzleMouth(acting), { at: [-6, 20], k: 0.9 }),
        shape('icing', oval(34, 9, 19, 14)),
        solid(ovals('28 9 41 9', 3, 5)),
      ],
      mouthAt: [20, 30],
      belly: 30,
      span: 48,
      leg: { upper: 26, lower: 18, r: 11, hasHoof: true },
      neck: { from: [44, -80], length: 36, r: 26, way: 116 },
    },
    pose,
    acting,
  );
}
