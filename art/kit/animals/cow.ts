/*
 * Draws a cow by describing its coat, measures and face to fourLegs, which works out the legs, the
 * neck and the pose. Only the face and the udder are made here, and the udder is painted first so
 * that the body covers its top.
 */
import { oval, ovals } from '../form.ts';
import { type Drawing, mark, mirrored, motif, put, shape, solid } from '../pen.ts';
import { eyesAt } from '../people/eyes.ts';
import { type FourLegActing, type FourLegPose, fourLegs } from './four-legs.ts';

/** The head looks at us: from the side, horns and muzzle would be a goat's. */
export function cow(pose: FourLegPose = 'stand', acting: FourLegActing = {}): Drawing {
  // Of the acting only the eyes and the gaze change this face; the line of the mouth is fixed.
  const face = [
    mirrored([
      shape('straw', 'M10-34C44-36 54-54 50-78C72-50 58-22 24-20Z'),
      shape('white', 'M28-18Q56-26 70-6Q48 10 28-2Z'),
    ]),
    shape('white', 'M-34-18C-30-48 30-48 34-18L30 30L-30 30Z'),
    eyesAt(acting.eyes ?? 'open', [-15, 15], -8, acting.gaze, 8),
    shape('icing', oval(0, 32, 38, 23)),
    solid(ovals('-14 26 14 26', 4, 5)),
    mark('M-14 41Q0 48 14 41', 2.4),
  ];
  // The udder reaches from y -86 to -44 and the belly is about 70 up, so only the lower part
  // shows. It is outside the group that fourLegs lowers for a lying animal, so it would not follow
  // the body down and is left out.
  return [
    pose !== 'lie' &&
      put(
        shape(
          'icing',
          'M-26-10Q-26 16-16 18L-16 32L-8 32L-6 20L6 20L8 32L16 32L16 18Q26 16 26-10Z',
        ),
        { at: [-22, -76] },
      ),
    fourLegs(
      {
        coat: 'white',
        body: 'M-116-150C-116-192-60-184 0-182C60-200 112-186 108-130C104-70 40-72 0-72C-60-68-116-80-116-150Z',
        markings: motif(
          'iron',
          'M-90-190C-104-130-50-120-36-150Q-28-170-30-190ZM-4-120C0-156 54-150 52-116C48-86-8-88-4-120Z',
        ),
        tail: [mark('M-112-164Q-140-150-134-96', 5), shape('iron', oval(-134, -84, 9, 16))],
        face,
        mouthAt: [10, 44],
        belly: 70,
        span: 82,
        leg: { upper: 54, lower: 40, r: 12, hasHoof: true },
        neck: { from: [76, -150], length: 60, r: 26, way: 130 },
      },
      pose,
      acting,
    ),
  ];
}
