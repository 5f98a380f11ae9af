/*
 * Draws a sheep and a ram, which differ in their paints and in the crest on the head. Each builds
 * its crest and passes it to `woolly`, which adds fleece, face and measures and hands the whole to
 * `fourLegs`.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { fluff, oval } from '../form.ts';
import { pointsOf } from '../geometry.ts';
import { type Drawing, mark, put, shape, solid } from '../pen.ts';
import { eyesAt } from '../people/eyes.ts';
import { muzzleMouth } from './animal-acting.ts';
import { type FourLegActing, type FourLegPose, fourLegs } from './four-legs.ts';

export function sheep(pose: FourLegPose = 'stand', acting: FourLegActing = {}): Drawing {
  const ear = shape('khaki', 'M-20-14C-38-20-58-10-62 6C-44 12-26 4-20-14Z');
  return woolly(
    'white',
    'khaki',
    [shape('white', fluff(-4, -32, 28, 15, 8, 0.22)), ear],
    pose,
    acting,
  );
}

export function ram(pose: FourLegPose = 'stand', acting: FourLegActing = {}): Drawing {
  // The ridges are open lines laid over the horn, not clipped to it, so they must be moved along
  // with its outline.
  const horn = [
    shape(
      'thatch',
      'M8-32C-6-70-72-66-76-14C-78 26-30 40-14 12C-10 2-14-8-22-12C-22 8-48 10-48-12C-46-34-20-34-12-20Z',
    ),
    mark('M-14-52L-20-32M-44-54L-35-32M-68-34L-48-22M-74-2L-48-4M-52 24L-40 6', 2),
  ];
  return woolly(
    'cream',
    'wood-light',
    [shape('cream', fluff(8, -32, 18, 11, 7, 0.22)), horn],
    pose,
    acting,
  );
}

function woolly(
  wool: Colour,
  skin: Colour,
  crest: Drawing,
  pose: FourLegPose,
  acting: FourLegActing,
): Drawing {
  // Each point becomes a small sagging curve 18 wide: -50-122 gives M-59 -122Q-50 -109 -41 -122.
  // All six are joined into one mark.
  const tufts = pointsOf('-50-122 -8-132 30-112 -28-94 8-86 -66-92').map(
    ([x, y]) => `M${x - 9} ${y}Q${x} ${y + 13} ${x + 9} ${y}`,
  );
  // The coat is the bare skin, and the wool is a separate, larger fleece round the body.
  // `acting.onCoat` goes inside the fleece after the tufts, so it covers them and is clipped to
  // the wool. The eyes come after the crest, so that neither wool nor horn can hide them.
  return fourLegs(
    {
      coat: skin,
      body: oval(0, -104, 70, 36),
      fleece: shape(wool, fluff(-4, -106, 90, 52, 15, 0.13), {
        shade: 9,
        inside: [mark(tufts.join(''), 2), acting.onCoat],
      }),
      tail: shape(acting.tail ?? wool, fluff(-98, -122, 16, 14, 6, 0.25)),
      face: [
        shape(
          skin,
          'M-28-12C-22-40 18-42 30-20C38-8 54 2 55 17C56 34 40 40 24 38C-2 34-34 20-28-12Z',
          { shade: 5 },
        ),
        crest,
        eyesAt(acting.eyes ?? 'open', [13], -6, acting.gaze),
        solid('M43 8L55 9L51 17Z'),
        put(muzzleMouth(acting), { at: [21, 22] }),
      ],
      mouthAt: [46, 30],
      belly: 54,
      span: 52,
      leg: { upper: 42, lower: 32, r: 8, hasHoof: true },
      neck: { from: [52, -110], length: 58, r: 20, way: 140 },
    },
    pose,
    acting,
  );
}
