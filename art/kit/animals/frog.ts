/*
 * Draws a frog or a toad, sitting or leaping. Both animals hand their skin and spots to one shared
 * builder, and the toad adds its own body and eyelids. The builder makes the trunk once, then sets
 * legs behind and in front of it for the pose. Order in each list is depth, so a later part covers
 * an earlier one.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import { bone, chain, type Form, join, oval, ovals } from '../form.ts';
import { go } from '../geometry.ts';
import { darker } from '../paint.ts';
import { type Drawing, groundShadow, mark, motif, put, shape, solid, tint } from '../pen.ts';
import { eyesAt } from '../people/eyes.ts';
import type { AnimalActing } from './animal-acting.ts';

/** A leaping frog has (0, 0) in its middle. */
export function frog(pose: 'sit' | 'leap' = 'sit', acting: AnimalActing = {}): Drawing {
  return hopper('green', motif('leaf', ovals('-26-46 -14-56 -30-32', 4)), pose, acting);
}

/** Squat, with a lumpy back and heavy eyelids: smooth and wide awake it is taken for a frog. */
export function toad(pose: 'sit' | 'leap' = 'sit', acting: AnimalActing = {}): Drawing {
  const skin = '#A98452';
  // Missing eyes count as open. With other eyes the lids become `false`, which draws nothing but
  // still differs from undefined, so the eyes stay at the toad's height.
  const isAwake = (acting.eyes ?? 'open') === 'open';
  return hopper(
    skin,
    [
      motif('#7A5A34', ovals('-42-34 -30-52 -16-64 -20-38 -4-50 -2-30 -36-18 48-44', 6, 5)),
      motif('#C9A873', ovals('-30-53 -16-65 -4-51 -20-39', 2.4)),
    ],
    pose,
    acting,
    {
      body: join(
        'M-56-18C-62-44-48-58-34-66C-12-80 0-74 8-76C34-78 62-72 66-52C68-38 52-34 48-26C44-6 14-4-10-4Q-52-2-56-18Z',
        ovals('6-76 40-76', 14, 12),
        ovals('-55-36 -46-54 -32-66 -16-74', 7),
      ),
      lids:
        isAwake &&
        shape(skin, join('M-5-80C-5-94 17-94 17-80Z', 'M27-80C27-94 49-94 49-80Z'), { width: 3 }),
    },
  );
}

/** A webbed foot whose toes point one way. */
export function frogFoot(at: Point = [0, 0], way = 90): Form {
  // Three toes of length 15 fan out round `way`: the default 90 gives directions 56, 90 and 124,
  // all towards the right.
  return join(...[-34, 0, 34].map(spread => bone(at, go(at, way + spread, 15), 3, 3.6)));
}

/**
 * The two bumps at x 6 and 38 carry the eyes, whose places are fixed in `hopper`; another body
 * needs bumps near the same spots.
 */
const FROG = join(
  'M-42-22C-48-56-20-66-12-70C0-88 56-86 58-60C58-48 46-44 42-36C40-8 10-4-10-4Q-38-4-42-22Z',
  ovals('6-84 38-84', 14),
);

function hopper(
  skin: Colour,
  spots: Drawing,
  pose: 'sit' | 'leap',
  acting: AnimalActing,
  { body, lids }: { body: Form; lids?: Drawing } = { body: FROG },
): Drawing {
  const trunk = [
    shape(skin, body, { shade: 5, inside: [tint('cream', oval(24, -24, 19, 22), 0.8), spots] }),
    eyesAt(acting.eyes ?? 'open', [6, 38], lids === undefined ? -85 : -78, acting.gaze, 8.5),
    lids,
    acting.mouth === 'open'
      ? solid('M2-63Q26-58 52-65C46-40 10-40 2-63Z', '#5A1E14')
      : mark('M0-63Q24-46 52-63'),
    put(acting.inMouth, { at: [40, -56] }),
  ];
  if (pose === 'leap') {
    const leaping = [
      shape(
        darker(skin, 0.12),
        join(
          chain('-14-14 -28 20 -64 34', 12, 5),
          frogFoot([-64, 34], -60),
          chain('34-38 66-30', 5),
          frogFoot([66, -30], 100),
        ),
      ),
      trunk,
      shape(
        skin,
        join(
          chain('-28-22 -62 0 -96 2', 14, 5),
          frogFoot([-96, 2], -80),
          chain('14-34 42-10', 5),
          frogFoot([42, -10], 60),
        ),
      ),
    ];
    // The trunk is drawn sitting on y = 0, so a leap is lowered by 36 to bring its middle to the
    // origin: the top of the eye bumps goes from -98 to -62.
    return put(leaping, { at: [0, 36] });
  }
  return [
    acting.shadow !== false && groundShadow(0, 60),
    shape(darker(skin, 0.12), join(chain('34-34 42-8', 5), frogFoot([42, -8], 66))),
    trunk,
    shape(
      skin,
      join(bone([-38, -14], [-20, -28], 12, 15), chain('-42-5 -20-5', 5), frogFoot([-20, -6], 84)),
    ),
    shape(skin, join(chain('10-34 14-8', 5.5, 5), frogFoot([14, -8], 60))),
  ];
}
