import { between, type Point } from '../../../../src/rules/media/point.ts';
import { fluff, oval } from '../../../kit/form.ts';
import { times } from '../../../kit/geometry.ts';
import { darker, lighter } from '../../../kit/paint.ts';
import { type Drawing, mark, motif, put, scatter, shape, tint } from '../../../kit/pen.ts';
import { hills, sand, sky } from '../../../kit/places/scenery.ts';

/** Without fruit; its crown is 560 wide and begins 350 above the ground. */
export const shadeTree = (): Drawing => [
  tint('#5A3410', oval(30, 10, 280, 44), 0.16),
  shape(
    'wood-dark',
    'M-62 0Q-30-120-42-290L-120-400L-70-410L0-370L60-420L110-400L40-280Q30-110 64 0Z',
    { shade: 12 },
  ),
  shape(lighter('leaf', 0.15), fluff(0, -470, 280, 115, 17, 0.12), { shade: 22 }),
];

export const stones = (places: string, k = 1): Drawing =>
  scatter(
    put(shape('stone', 'M-24 6C-30-12-12-24 6-22C26-18 32 2 20 12Q-4 20-24 6Z', { shade: 5 }), {
      k,
    }),
    places,
  );

/** A hole in the ground, 200 wide. */
export const hole = (hasWater = false): Drawing => [
  shape('mud', fluff(0, 2, 114, 36, 15, 0.06)),
  shape(darker('soil', 0.45), oval(0, 0, 98, 27), {
    inside: hasWater && [
      motif('water', oval(0, 7, 98, 26)),
      mark('M-56 4Q-42 12-28 4M14 10Q30 18 46 10', 2.4, 'white'),
    ],
  }),
];

/** The way that something has flown. */
export function trail(from: Point, over: Point, to: Point, dashes = 8): Drawing {
  const at = (t: number) => between(between(from, over, t), between(over, to, t), t);
  return mark(
    times(dashes, i => `M${at(i / dashes)}L${at((i + 0.55) / dashes)}`).join(''),
    4,
    'navy',
  );
}

/** A yard without its house, for a page that draws one large. */
export const bareYard = (): Drawing => [sky(), hills(lighter('grass', 0.45)), sand()];
