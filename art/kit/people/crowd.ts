/*
 * Draws a row of onlookers from the back, each made of neck and ears, a top and one of a fixed
 * list of heads, laid in that order. Position, size and kind all follow from the index, so the
 * same arguments give the same crowd.
 */
import { box, fluff, join, oval } from '../form.ts';
import { pointsOf, times } from '../geometry.ts';
import { darker, HAIR, SHEEN } from '../paint.ts';
import { type Drawing, mark, mirrored, put, shape } from '../pen.ts';
import { curls } from './hair.ts';

const GELE = 'M-54-84C-72-130-58-176-14-172C-2-190 40-188 46-164C76-150 70-110 54-84Q0-58-54-84Z';

/** Heads from behind, in the order in which they stand. */
const HEADS: Drawing[] = [
  [
    shape(HAIR, fluff(0, -114, 46, 48, 15, 0.06)),
    curls(pointsOf('-22-132 0-144 22-132 -30-108 -6-116 18-108 32-114 -14-90 10-88')),
  ],
  [shape('teal', GELE), mark('M-54-92Q10-70 56-108M-56-124Q0-96 62-136M-14-170Q10-140 44-152')],
  [
    mirrored(shape(HAIR, fluff(42, -160, 24, 24, 9))),
    shape(HAIR, oval(0, -112, 47, 50)),
    mark('M0-160L0-64M-20-156Q-34-120-22-72M20-156Q34-120 22-72', 2, SHEEN),
  ],
  [
    shape(HAIR, oval(0, -106, 46, 44)),
    shape('red', 'M-49-112C-50-178 50-178 49-112Q0-98-49-112Z'),
    mark('M0-160L0-106M-16-108Q0-122 16-108'),
  ],
  [
    shape(HAIR, fluff(0, -124, 62, 56, 14, 0.12)),
    curls(
      pointsOf(
        '-34-146 -10-160 16-158 36-142 -44-116 -20-128 6-130 30-118 46-116 -30-96 -4-100 20-92',
      ),
    ),
  ],
  [
    shape(
      'purple',
      'M-50-96C-58-178 58-178 50-96Q24-76 12-78L24-44L2-58L-20-44L-12-78Q-30-78-50-96Z',
    ),
    mark('M-50-100Q0-78 50-100'),
  ],
];
/**
 * Must have as many entries as HEADS, because one index reads both and the `!` hides a missing
 * colour from the type check.
 */
const TOPS = ['amber', 'blue', 'pink', 'green', 'cream', 'coral'] as const;

/** People who look on, 100 apart and seen from behind down to the chest: no faces, so they cost little. */
export const crowd = (count = 6, first = 0): Drawing =>
  times(count, i => {
    // `first` shifts where the list starts, and it begins again after six people. It must not be
    // negative, since % would then give a negative index.
    const n = (i + first) % HEADS.length;
    const back = [
      shape(
        darker('skin', 0.04 * (n % 4)),
        join(box(-15, -80, 30, 40, 0), oval(-48, -108, 8, 11), oval(48, -108, 8, 11)),
      ),
      shape(TOPS[n]!, 'M-62 0Q-66-52-20-60Q0-50 20-60Q66-52 62 0Z'),
      HEADS[n],
    ];
    // The row is centred on 0: six people stand from -270 to 270 in steps of 108.
    return put(back, { at: [(i - (count - 1) / 2) * 108, (i % 2) * 9], k: 1 - 0.06 * (i % 3) });
  });
