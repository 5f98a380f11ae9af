// 960 by 720. Feet stand at 620 to 690; scenery keeps to the edges, and the middle stays quiet.

import type { Colour } from '../../../src/rules/media/characters.ts';
import { box, join, oval, ovals } from '../form.ts';
import { pointsOf, times } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import { arrange, type Drawing, mark, motif, put, scatter, shape, tint, within } from '../pen.ts';
import { flags } from '../things/books.ts';
import { awning, openWindow, stall } from '../things/furniture.ts';
import { bowl, jar, tin } from '../things/kitchen.ts';
import { rainfall, star, sun, WATER } from '../things/outdoors.ts';
import { bush, cornPlant, palm, plantain, reeds, tree, tuft } from '../things/plants.ts';
import {
  dirtRoad,
  farCloud,
  farHut,
  farTrees,
  fence,
  glow,
  ground,
  hills,
  house,
  kitchenHut,
  meadow,
  nearer,
  path,
  ripples,
  sand,
  sky,
  wash,
  washingLine,
} from './scenery.ts';

/**
 * Paler than `MEADOW`, so that the hills seem further off than the grass.
 */
const FAR_GREEN = lighter('grass', 0.45);
const MEADOW = lighter('grass', 0.15);

const EARTH = '#EAC49C';

/**
 * One small cluster of three dots, which `day` scatters whole; the points there place clusters,
 * not single flowers.
 */
const FLOWERS = motif('white', ovals('0 0 14-8 26 3', 4));

/** One tone near us, because waves are laid over it; the far water shines. */
const water = (): Drawing => [
  ground(WATER),
  tint('white', 'M-10 480Q480 464 970 480L970 506Q480 492-10 506Z', 0.35),
  ripples('110 530 380 510 700 520 880 580 80 660 860 690'),
];

/** So small that a form for each is enough. */
const farShoppers = (xs: string): Drawing =>
  (xs.match(/\d+/g) ?? []).map((x, i) =>
    arrange([
      [
        Number(x),
        496,
        1,
        [
          shape(
            lighter((['red', 'teal', 'purple', 'blue', 'amber'] as const)[i % 5]!, 0.35),
            'M-11 0Q-14-34 0-36Q14-34 11 0Z',
          ),
          shape(lighter('skin', 0.25), oval(0, -44, 9)),
        ],
      ],
    ]),
  );
/**
 * The row rises by a few units in the middle, like the furrows of `farm` on which it stands.
 */
const seedlings = () =>
  scatter(put(tuft(), { k: 0.55 }), '400 508 460 504 520 502 580 502 640 504 700 507 760 511');

/**
 * The white oval lies under the wavy lines. It reaches 30 to the left of its own (0, 0), so `fog`
 * can let a bank run off the page by starting it at -40.
 */
const MIST = [
  tint('white', oval(140, 12, 170, 30), 0.7),
  mark(
    'M0 0Q35-16 70 0Q105 16 140 0Q175-16 210 0Q245 16 280 0M70 28Q105 44 140 28Q175 12 210 28',
    3,
    'metal',
  ),
];

/**
 * Shared by `rain` and `storm`, which paint it after the land and before the rainfall, so the
 * drops pass in front of the clouds.
 */
const rainClouds = (paint: Colour) =>
  arrange([
    [200, 86, 1.2, farCloud(paint)],
    [500, 72, 1, farCloud(paint)],
    [810, 92, 1.35, farCloud(paint)],
  ]);
/**
 * Each of the three heaps has two goods below and one on top. For x 100 the centres are 80 and 120
 * at -146, and 100 at -176. No space is needed before a y, because its minus sign starts a new
 * number.
 */
const farStall = (paint: Colour, goods: Colour) => [
  within(stall(lighter(paint, 0.35))),
  [-100, 0, 100].map(x =>
    shape(lighter(goods, 0.2), ovals(`${x - 20}-146 ${x + 20}-146 ${x}-176`, 19)),
  ),
];
/**
 * The top of the board is at y 0, so goods placed at y 0 stand on it. It is 170 long and starts at
 * -10: put at x 0 or 810, it runs off the page at that side.
 */
const shelf = (goods: Drawing) => [shape('wood-light', box(-10, 0, 170, 12)), goods];
/**
 * `hall` is this and nothing more, and `classroom` hangs its board and window on it, so a change
 * here shows in both.
 */
const wall = () => [
  wash('cream'),
  tint(lighter('teal', 0.75), box(-10, 330, 980, 170, 0)),
  put(flags(960), { at: [0, 20] }),
  ground(lighter('wood-light', 0.45)),
  nearer(lighter('wood-light', 0.32)),
];

// biome-ignore format: a line for each depth
const evening = (stars?: Drawing): Drawing => [
  glow('#6F7FC4', '#B9AEDD'), hills('#7F9BA8'), farTrees('330 36 390 48 620 30', '#6B879A'),
  stars,
  put(palm(), { at: [20, 480], k: 0.8 }), sand('#B9A48F'), path('#D3C4B2', [760, 474], 480),
  put([house(), tint('flame', box(-112, -138, 84, 66), 0.75)], { at: [850, 480], k: 0.42 }),
  tint('navy', box(-10, 150, 980, 580, 0), 0.04),
];

/** The little books know these and no others. */
// biome-ignore format: a line for each depth
export const BACKGROUNDS = {
  // Layers run from far to near, and later ones cover earlier ones. A row in `arrange` is x, y,
  // scale and drawing. Huts and bushes stand at about 480 and come before the meadow, which is
  // painted over whatever reaches into it; the path follows, because it lies on the grass.
  day: () => [
    sky(), hills(FAR_GREEN), farTrees('250 30 300 42 690 36'),
    arrange([[130, 90, 0.8, farCloud()], [840, 70, 0.6, farCloud()], [760, 478, 0.9, farHut()], [860, 476, 0.6, farHut()], [30, 480, 1, bush()]]),
    meadow(), path(EARTH, [800, 474], 500), scatter(FLOWERS, '90 540 250 600 900 560'),
  ],
  'day-sun': () => [
    sky(), hills(FAR_GREEN), farTrees('520 30 570 44 790 34'),
    arrange([[96, 92, 0.95, sun()], [330, 70, 0.7, farCloud()], [300, 478, 0.8, farHut()], [930, 482, 1, bush()]]),
    sand(), path(lighter('yard', 0.45), [330, 474], 560), put(tree(), { at: [30, 474], k: 0.62 }),
  ],
  'warm-high': () => [
    sky(lighter('gold', 0.35)), hills(lighter('straw', 0.3)), farTrees('300 26 700 34 740 24', lighter('thatch', 0.35)),
    arrange([[846, 104, 1.25, sun()], [500, 476, 0.7, farHut()], [26, 480, 0.8, palm()]]),
    sand('straw'), path(lighter('straw', 0.5), [520, 474], 640),
  ],
  // There are two houses. The small one, at 0.42, comes before the sand and belongs to the
  // distance; the one at 0.62 comes after it and stands in the yard, with the end of the path
  // beside it.
  yard: () => [
    sky(), hills(FAR_GREEN), farTrees('330 40 390 30 640 36'),
    arrange([[860, 84, 0.7, farCloud()], [470, 476, 0.42, house()], [920, 470, 0.95, plantain()], [832, 478, 1, fence()]]),
    sand(), path(lighter('yard', 0.5), [120, 476], 520), put(house(), { at: [70, 478], k: 0.62 }),
    put(washingLine(), { at: [690, 494], k: 0.72 }),
  ],
  // Hills and trees take pale leaf tones in place of the usual `FAR_GREEN`. The rainfall has to
  // stay last, so that it falls in front of everything.
  rain: () => [
    sky(lighter('rain-cloud', 0.5)), hills(lighter('leaf', 0.6)), farTrees('560 40 620 30', lighter('leaf', 0.48)),
    arrange([[870, 478, 0.9, farHut()], [20, 480, 0.9, palm()]]),
    meadow(), dirtRoad(),
    rainClouds('rain-cloud'), put(rainfall(960, 320, 84), { at: [24, 140] }),
  ],
  // Water, shine and ripples must keep this order, or the pond would cover its own light. The pond
  // runs to 970, ten past the page, so its right bank never shows; the reeds stand before it.
  pond: () => [
    sky(), hills(FAR_GREEN), farTrees('420 36 480 48 760 30'), arrange([[150, 80, 0.7, farCloud()], [250, 476, 0.8, farHut()], [20, 482, 1, bush()]]),
    meadow(), path(EARTH, [250, 474], 160),
    shape(WATER, 'M400 590C390 520 620 496 970 510L970 700C700 716 410 680 400 590Z'), tint('white', 'M470 560C560 520 800 514 970 526L970 548C800 534 600 540 470 560Z', 0.35), ripples('600 560 820 590 690 660'),
    put(reeds(), { at: [920, 530] }),
  ],
  // The zigzag follows the top of the clay band at 400 and stops between 120 and 840, behind the
  // actors. The 24 strokes of thatch are 42 apart, so the last starts at 966 and the roof is
  // filled to the edge. The pale patch comes last, because it is light lying on the floor.
  hut: () => [
    wash(lighter('mud-wall', 0.55)), tint(lighter('clay', 0.6), box(-10, 400, 980, 100, 0)),
    mark('M0 400L20 380L40 400L60 380L80 400L100 380L120 400M840 400L860 380L880 400L900 380L920 400L940 380L960 400', 3, lighter('clay', 0.3)),
    shape(lighter('thatch', 0.3), box(-10, -10, 980, 50, 0), { inside: mark(times(24, i => `M${i * 42} 0L${i * 42 - 10} 40`).join(''), 2, 'thatch') }),
    shape('wood', box(-10, 36, 980, 14, 0)),
    arrange([[0, 250, 1, shelf(arrange([[40, 0, 0.62, jar(lighter('amber'))], [104, 0, 0.72, bowl(undefined, lighter('teal', 0.2))]]))], [850, 250, 0.7, openWindow()]]),
    ground(lighter('khaki', 0.45)), nearer(lighter('khaki', 0.3)), tint(lighter('gold', 0.6), 'M700 500L880 500L700 690L470 690Z', 0.4),
  ],
  // The side track starts 16 wide between the two huts and is 110 wide at y 566. It comes before
  // `dirtRoad`, which is painted over the place where they meet.
  road: () => [
    sky(), hills(FAR_GREEN), farTrees('300 34 350 46 560 30'),
    arrange([[760, 76, 0.8, farCloud()], [660, 478, 0.9, farHut()], [752, 476, 0.7, farHut()], [20, 480, 0.9, palm()], [930, 482, 1, bush()]]),
    meadow(), shape(EARTH, 'M693 474C670 490 730 510 690 566L800 566C780 520 690 500 709 474Z'), dirtRoad(), tint('#D69C70', 'M-10 664Q480 680 970 650L970 700Q480 716-10 700Z', 0.5), put(tuft(), { at: [890, 540] }),
  ],
  // The far bank is a strip of meadow from about 430 to 500. Its huts come after it and stand
  // higher than in other places, at about 450, because the water is painted over the lower part of
  // the strip.
  river: () => [
    sky(), hills(FAR_GREEN), farTrees('330 34 390 46 620 32'),
    arrange([[170, 80, 0.8, farCloud()], [930, 450, 0.7, palm()], [40, 452, 1, bush(60)]]),
    shape(MEADOW, 'M-10 440Q480 424 970 440L970 500L-10 500Z'), arrange([[200, 454, 0.8, farHut()], [276, 452, 0.6, farHut()], [700, 450, 0.7, farHut()]]),
    water(),
  ],
  // Depth comes from scale and order: stalls at 0.26 to 0.3 lie behind the sand, the shoppers
  // stand on it, and two stalls at 0.6 take the edges. The shoppers' five colours repeat, so the
  // sixth, at 790, is red like the first.
  market: () => [
    sky(), hills(FAR_GREEN), put(farCloud(), { at: [480, 66], k: 0.7 }), farTrees('400 40 560 34'),
    arrange([[250, 474, 0.3, farStall('yellow', 'green')], [390, 472, 0.26, farStall('blue', 'amber')], [700, 474, 0.3, farStall('green', 'red')], [560, 472, 0.26, farStall('pink', 'amber')]]),
    sand(), path(lighter('yard', 0.5), [480, 474], 480), farShoppers('320 470 486 520 640 790'),
    arrange([[50, 490, 0.6, farStall('red', 'orange')], [910, 490, 0.6, farStall('teal', 'red')]]),
  ],
  // The sun is centred at 462 and comes before the trees and the sand, so it seems to sink behind
  // them.
  sunset: () => [
    glow('#FFC9A8', '#FFE9A8'), put(sun(), { at: [840, 462], k: 1.6 }), farTrees('420 36 480 26', '#E0A882'),
    arrange([[740, 90, 0.8, farCloud('#FFE3D0')], [300, 476, 0.9, farHut()], [24, 480, 0.9, palm()]]),
    sand('#E3B27E'), path('#F0CBA0', [320, 474], 560),
  ],
  // The awnings are 340 apart, and the outer two are centred beyond the page, so the row seems to
  // go on. Shelves hang in pairs at 230 and 350 on each side, which leaves the middle to the
  // actors.
  shop: () => [
    wash(lighter('gold', 0.65)), tint(lighter('amber', 0.6), box(-10, 400, 980, 100, 0)),
    arrange([-10, 330, 670, 1010].map(x => [x, 44, 0.9, awning(lighter('teal', 0.4))])),
    arrange([
      [0, 230, 1, shelf(scatter(put(tin(lighter('red')), { k: 0.8 }), '34 0 84 0 132 0'))],
      [0, 350, 1, shelf(scatter(put(jar(lighter('amber')), { k: 0.65 }), '44 0 114 0'))],
      [810, 230, 1, shelf(scatter(put(bowl('rice', lighter('blue')), { k: 0.7 }), '36 0 112 0'))],
      [810, 350, 1, shelf(scatter(put(tin(lighter('leaf')), { k: 0.8 }), '24 0 74 0 124 0'))],
    ]),
    ground(lighter('wood-light', 0.45)), nearer(lighter('wood-light', 0.3)),
  ],
  // The white tint covers the whole page and pales all that was painted before it. The banks of
  // mist come later and keep their full strength; moved before the tint, they would fade too.
  fog: () => [
    sky(lighter('rain-cloud', 0.6)), hills(lighter('leaf', 0.8)),
    arrange([[30, 480, 0.9, palm()], [930, 478, 0.6, tree(false)]]),
    ground(lighter('grass', 0.45)), tint('white', box(-10, -10, 980, 740, 0), 0.45),
    scatter(MIST, '-40 290 40 400 720 330 640 430 330 100'),
  ],
  // The lightning starts at y 100 and is painted before the clouds, so it comes out from behind
  // the right one, at (810, 92). The palm leans by 12 degrees. Meadow and path are the usual
  // colours, darkened.
  storm: () => [
    sky(lighter('rain-cloud-dark', 0.3)), hills(lighter('beetle', 0.45)), farTrees('560 46 630 34 300 30', lighter('beetle', 0.3)), put(palm(), { at: [0, 484], k: 0.9, rot: 12 }),
    meadow(darker(MEADOW, 0.12)), path(darker(EARTH, 0.15), [420, 474], 560), shape('yellow', 'M880 100L842 190L872 186L846 270L916 160L884 164L916 100Z'),
    rainClouds('cloud-dark'), put(rainfall(1020, 420, 64), { at: [10, 130] }),
  ],
  // The three furrows bow upwards in the middle and run past both edges. The seedlings fill the
  // far field, while the tall corn keeps to the sides.
  farm: () => [
    sky(), hills(FAR_GREEN), farTrees('460 40 520 30 760 36'), arrange([[820, 76, 0.7, farCloud()], [330, 478, 0.9, farHut()]]),
    ground(lighter('mud', 0.52)), nearer(lighter('mud', 0.4)), mark('M-10 530Q480 510 970 530M-10 610Q480 590 970 610M-10 700Q480 680 970 700', 2.4, lighter('mud', 0.25)),
    seedlings(), arrange([[24, 506, 0.85, cornPlant()], [110, 490, 0.65, cornPlant()], [936, 506, 0.85, cornPlant()]]),
  ],
  // The stars keep out of the way of a moon, which stands in the right half.
  dusk: () => evening(arrange(pointsOf('60 90 180 170 320 60 250 290 420 210 930 60 916 330').map(([x, y]) => [x, y, 0.4, star()]))),
  /** The yard from its other side. */
  'back-yard': () => [
    sky(), hills(FAR_GREEN), farTrees('420 34 480 46 700 30'),
    arrange([[180, 76, 0.7, farCloud()], [300, 480, 0.8, fence(5)], [40, 476, 0.8, tree()], [880, 482, 0.9, kitchenHut()]]),
    sand('#E3BD86'), path(lighter('yard', 0.5), [830, 478], 420), put(washingLine(), { at: [560, 492], k: 0.8 }),
  ],
  /** Grass with a wide tree at its edge. */
  'under-tree': () => [
    sky(), hills(lighter('grass', 0.5)), farTrees('610 40 680 30'), arrange([[600, 84, 0.8, farCloud()], [470, 476, 0.7, farHut()], [930, 480, 1, bush(90)]]),
    meadow('#B5DB86'), path(EARTH, [520, 474], 700),
    put(tree(), { at: [-16, 560], k: 1.5 }), tint('leaf', oval(30, 566, 210, 22), 0.22),
  ],
  /** All water, below a steep bank with rocks. */
  'river-rocks': () => [
    sky(), hills(lighter('leaf', 0.6)), arrange([[800, 84, 0.8, farCloud()], [90, 450, 0.62, tree(false)], [230, 452, 0.44, tree(false)]]),
    shape(lighter('grass', 0.05), 'M-10 436Q240 420 470 446Q700 462 970 434L970 500L-10 500Z'), arrange([[620, 456, 0.8, bush(50)], [940, 448, 0.9, reeds()], [880, 452, 0.7, reeds()]]),
    water(), shape(lighter('stone', 0.2), join('M40 506Q56 470 100 474Q140 478 150 508Z', 'M168 512Q180 488 210 490Q236 494 240 514Z'), { shade: 5 }),
  ],
} satisfies Record<string, () => Drawing>;

/**
 * Each stem touches its ring, whose radius is 17: the first at 0 + 17, the second at 69 - 17 = 52.
 * Moving a ring means moving its stem. These are lines to be marked, not a shape to be filled.
 */
const CHALK = join(
  oval(0, 0, 17),
  'M17-18L17 18M52-44L52 18',
  oval(69, 0, 17),
  'M146-11C132-28 110-12 114 4C118 20 136 22 146 11',
);

/** A lesson picture holds its own background, so it may use four more. */
// biome-ignore format: a line for each depth
export const PLACES = {
  ...BACKGROUNDS,
  // Board and window are each a wooden box with a second one set in by 12, so the frames are
  // equally wide. The bar at 820 halves the window, which is 176 wide from 732. Palm and bush
  // stand at 316 and 290, below the pane's lower edge at 274, so only their upper parts are seen
  // through it.
  classroom: () => [
    wall(),
    shape('wood', box(330, 116, 290, 176, 6)), shape('#6FA088', box(342, 128, 266, 152)), put(mark(CHALK, 5, 'white'), { at: [410, 210] }),
    shape('wood-light', box(720, 116, 200, 170)),
    shape('sky', box(732, 128, 176, 146), { inside: arrange([[860, 316, 0.42, palm()], [760, 290, 1, bush(46)]]) }),
    mark('M820 128L820 274', 6, 'wood-light'),
  ],
  /** Dusk without its stars. */
  evening: () => evening(),
  /** The classroom's bare wall. */
  hall: wall,
  // Draws nothing, and its entry in `NEAR` is empty as well, so the actors stand on the bare page.
  white: () => [],
} satisfies Record<string, () => Drawing>;

/**
 * `satisfies` checks the entries but keeps their exact names, so this is a union of the real keys,
 * those of `BACKGROUNDS` included. A misspelt place is then an error at compile time.
 */
export type PlaceName = keyof typeof PLACES;
