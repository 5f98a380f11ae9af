// One thing in front of the actors, at a lower corner that they leave free: the page gets its depth from it.

import { box, extentOf, fluff, join, oval, ovals } from '../form.ts';
import { darker, lighter } from '../paint.ts';
import { type Drawing, mark, motif, partsOf, put, scatter, shape } from '../pen.ts';
import { marketBag } from '../things/containers.ts';
import type { PlaceName } from './places.ts';

/**
 * The roots are at y 30. `nearThing` puts the drawing at 710, so they end at 740, below the page's
 * edge at 720, and the flat cut is out of sight.
 */
const BLADES =
  'M-30 30Q-30-40-8-92Q-6-40 6-14Q14-70 44-112Q38-60 36-20Q54-62 88-78Q66-40 62-10Q84-34 116-36Q88-12 84 30Z';

const grass = (paint = darker('grass', 0.08)): Drawing => shape(paint, BLADES);
/**
 * The stems end close to the two points where the heads are scattered, so both strings have to
 * change together.
 */
const flowers = (): Drawing => [
  mark('M20 10Q26-60 18-116M62 10Q70-40 84-88', 3, 'leaf'),
  scatter(
    [shape('white', ovals('-9 0 9 0 0-9 0 9', 7)), motif('amber', oval(0, 0, 5))],
    '18-120 85-94',
  ),
];
const stones = (): Drawing => [
  put(grass(), { at: [66, 6], k: 0.6 }),
  shape(lighter('stone', 0.1), 'M-20 20L-16-34Q6-62 44-52Q76-42 84 20Z', { shade: 8 }),
  shape(lighter('stone', 0.25), 'M64 20Q66-14 94-16Q124-12 128 20Z', { shade: 5 }),
];
/**
 * The mouth comes first; the body is painted over its front half.
 */
const waterPot = (): Drawing => [
  shape(darker('clay', 0.3), oval(48, -96, 34, 9)),
  shape('clay', 'M14-96Q48-78 82-96L78-80C118-62 118 0 84 30L12 30C-22 0-22-62 18-80Z', {
    shade: 10,
    inside: mark('M-20-40L0-52L20-40L40-52L60-40L80-52L100-40L120-52', 3, 'cream'),
  }),
];
const lilies = (): Drawing => [
  shape(
    lighter('leaf', 0.25),
    join(
      'M-20-8Q20-44 74-22L40-8L82 0Q40 26-20 14Z',
      'M84 4Q112-16 144 2L122 8L142 14Q110 26 84 4Z',
    ),
  ),
  shape('icing', 'M6-18Q-4-44 12-40Q18-62 28-42Q46-48 36-20Q20-8 6-18Z'),
];
/**
 * The fruit is painted before the basket, whose rim hides the lower part of it.
 */
const oranges = (): Drawing => [
  shape('orange', ovals('14-62 50-66 84-60 32-88 66-88', 20)),
  shape('basket', 'M-20-54Q46-34 112-54L92 30L-4 30Z', {
    shade: 8,
    inside: mark('M-20-30Q46-10 112-30M-20-4Q46 14 112-4M10-60L16 30M46-60L46 30M82-60L76 30', 2),
  }),
];
/**
 * Each book's top is the next one's bottom, at -22 and -48, so the pile has no gaps.
 */
const books = (): Drawing => [
  shape('red', box(-20, -22, 120, 30, 4)),
  shape('teal', box(-20, -48, 104, 26, 4)),
  shape('amber', box(-20, -70, 112, 22, 4)),
  mark('M86-62L86-54M76-42L76-28M92-14L92 4', 4, 'white'),
];
const broadLeaves = (paint = lighter('leaf', 0.12)): Drawing => [
  shape(
    paint,
    'M-20 20C-6-60 50-96 112-84C68-60 50-24 46 20ZM30 20C40-20 84-50 136-36C100-20 84 0 80 20Z',
  ),
  mark('M4 12C20-40 54-70 104-82M54 16C64-10 92-30 128-35', 2, 'leaf'),
];

/** Stand at the lower left corner, about 130 wide and 100 high. */
const NEAR: Record<PlaceName, () => Drawing> = {
  // Entries are functions, so only the chosen thing is drawn. The `Record` type makes the compiler
  // ask for an entry whenever a place is added.
  day: () => [grass(), flowers()],
  'day-sun': stones,
  'warm-high': stones,
  yard: () => broadLeaves(lighter('green', 0.1)),
  rain: () => grass(darker('grass', 0.18)),
  pond: () => [grass(), flowers()],
  hut: waterPot,
  road: stones,
  river: lilies,
  market: oranges,
  sunset: () => grass('#B98A5A'),
  shop: () => put([marketBag().back, marketBag().front], { at: [50, 20], k: 0.9 }),
  fog: () => grass(lighter('grass', 0.3)),
  storm: () => grass(darker('grass', 0.3)),
  farm: () => broadLeaves(),
  dusk: () => grass('#5F7A78'),
  evening: () => grass('#5F7A78'),
  'back-yard': waterPot,
  'under-tree': () => [
    shape(lighter('leaf', 0.2), fluff(30, 10, 92, 62, 11, 0.2), { shade: 10 }),
    motif('red', ovals('10-20 50-30 70 0 34-4', 6)),
  ],
  'river-rocks': lilies,
  classroom: books,
  hall: books,
  white: () => [],
};

/**
 * Slightly more than the things take up, which leaves a margin between them and the actors.
 */
const [WIDE, HIGH] = [140, 112];

/** Nothing, when the actors need both corners. */
export function nearThing(place: PlaceName, cast: Drawing): Drawing {
  // Tints and empty forms don't count as being in the way.
  const boxes = partsOf(cast)
    .filter(({ role, form }) => role !== 'tint' && form.length > 0)
    .map(({ form }) => extentOf(form));
  // The corner reaches from y 608 to 720. A part over x 130 to 300 and y 500 to 650 blocks the
  // left corner, since 130 is below 140, but not the right one, which starts at 820. Touching
  // edges don't block.
  const isFree = (left: number) =>
    !boxes.some(([x0, y0, x1, y1]) => x0 < left + WIDE && x1 > left && y1 > 720 - HIGH && y0 < 720);
  // From page to page it changes sides.
  const corners = [0, 960 - WIDE].filter(isFree);
  // With both corners free, an even number of parts gives the left and an odd number the right, so
  // the same cast lands on the same side each time. With none free, the remainder by 0 is NaN and
  // `left` is undefined.
  const left = corners[boxes.length % corners.length];
  // On the right the thing is mirrored and stands at 960, not at `left`, so it grows inwards from
  // the edge.
  return left !== undefined && put(NEAR[place](), { at: [left && 960, 710], flip: left > 0 });
}
