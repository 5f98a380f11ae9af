// 960 by 720. Feet stand at 620 to 690; scenery keeps to the edges, and the middle stays quiet.

import type { Colour } from '../../../src/rules/media/characters.ts';
import { box, join, oval, ovals } from '../form.ts';
import { pointsOf, times } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import { arrange, type Drawing, mark, put, scatter, shape, tint, within } from '../pen.ts';
import { flags } from '../things/books.ts';
import { awning, openWindow, stall } from '../things/furniture.ts';
import { bowl, jar, tin } from '../things/kitchen.ts';
import { rainfall, star, sun, WATER } from '../things/outdoors.ts';
import { bush, cornPlant, palm, plantain, reeds, tree, tuft } from '../things/plants.ts';
import {
  dirtRoad,
  farCloud,
  fence,
  glow,
  ground,
  hills,
  house,
  ripples,
  sand,
  sky,
  wash,
} from './scenery.ts';

const FAR_GREEN = lighter('grass', 0.45);
const MEADOW = lighter('grass', 0.15);

const MIST = [
  tint('white', oval(140, 12, 170, 30), 0.7),
  mark(
    'M0 0Q35-16 70 0Q105 16 140 0Q175-16 210 0Q245 16 280 0M70 28Q105 44 140 28Q175 12 210 28',
    3,
    'metal',
  ),
];

const tufts = () =>
  arrange([
    [40, 700, 1.3, tuft()],
    [926, 694, 1.1, tuft()],
  ]);
const rainClouds = (paint: Colour) =>
  arrange([
    [200, 86, 1.2, farCloud(paint)],
    [500, 72, 1, farCloud(paint)],
    [810, 92, 1.35, farCloud(paint)],
  ]);
const farStall = (paint: Colour, goods: Colour) => [
  within(stall(lighter(paint, 0.35))),
  [-100, 0, 100].map(x =>
    shape(lighter(goods, 0.2), ovals(`${x - 20}-146 ${x + 20}-146 ${x}-176`, 19)),
  ),
];
const shelf = (goods: Drawing) => [shape('wood-light', box(-10, 0, 170, 12)), goods];
const wall = () => [
  wash('cream'),
  tint(lighter('teal', 0.75), box(-10, 330, 980, 170, 0)),
  put(flags(960), { at: [0, 20] }),
  ground(lighter('wood-light', 0.35)),
];

/** The little books know these and no others. */
// biome-ignore format: a line for each depth
export const BACKGROUNDS = {
  day: () => [
    sky(), hills(FAR_GREEN),
    arrange([[130, 90, 0.8, farCloud()], [840, 70, 0.6, farCloud()], [30, 480, 1, bush()], [940, 480, 1, bush(56)]]),
    ground(MEADOW), tufts(),
  ],
  'day-sun': () => [
    sky(), hills(FAR_GREEN),
    arrange([[96, 92, 0.95, sun()], [330, 70, 0.7, farCloud()], [930, 482, 1, bush()]]),
    sand(), put(tree(), { at: [30, 474], k: 0.62 }), tufts(),
  ],
  'warm-high': () => [
    sky(lighter('gold', 0.35)), hills(lighter('straw', 0.3)),
    arrange([[846, 104, 1.25, sun()], [26, 480, 0.8, palm()]]),
    sand('straw'), put(tuft(), { at: [920, 690] }),
  ],
  yard: () => [
    sky(), hills(FAR_GREEN),
    arrange([[860, 84, 0.7, farCloud()], [920, 470, 0.95, plantain()], [832, 478, 1, fence()]]),
    sand(), put(house(), { at: [70, 478], k: 0.62 }), tufts(),
  ],
  rain: () => [
    sky(lighter('rain-cloud', 0.5)), hills(lighter('leaf', 0.6)), put(palm(), { at: [20, 480], k: 0.9 }),
    ground(MEADOW), dirtRoad(),
    rainClouds('rain-cloud'), put(rainfall(960, 320, 84), { at: [24, 140] }),
  ],
  pond: () => [
    sky(), hills(FAR_GREEN), arrange([[150, 80, 0.7, farCloud()], [20, 482, 1, bush()]]),
    ground(MEADOW),
    shape(WATER, 'M400 590C390 520 620 496 970 510L970 700C700 716 410 680 400 590Z'), ripples('600 560 820 590 690 660'),
    arrange([[920, 530, 1, reeds()], [40, 700, 1.3, tuft()]]),
  ],
  hut: () => [
    wash(lighter('mud-wall', 0.55)), tint(lighter('clay', 0.6), box(-10, 400, 980, 100, 0)),
    shape(lighter('thatch', 0.3), box(-10, -10, 980, 50, 0), { inside: mark(times(24, i => `M${i * 42} 0L${i * 42 - 10} 40`).join(''), 2, 'thatch') }),
    shape('wood', box(-10, 36, 980, 14, 0)),
    put(openWindow(), { at: [850, 250], k: 0.7 }),
    ground(lighter('khaki', 0.35)),
  ],
  road: () => [
    sky(), hills(FAR_GREEN),
    arrange([[760, 76, 0.8, farCloud()], [20, 480, 0.9, palm()], [930, 482, 1, bush()]]),
    ground(MEADOW), dirtRoad(), put(tuft(), { at: [890, 540] }),
  ],
  river: () => [
    sky(), hills(FAR_GREEN),
    arrange([[170, 80, 0.8, farCloud()], [930, 450, 0.7, palm()], [40, 452, 1, bush(60)]]),
    shape(MEADOW, 'M-10 440Q480 424 970 440L970 500L-10 500Z'), ground(WATER),
    ripples('110 530 380 510 700 520 880 580 80 660 860 690'),
  ],
  market: () => [
    sky(), hills(FAR_GREEN), put(farCloud(), { at: [480, 66], k: 0.7 }),
    sand(), arrange([[50, 490, 0.6, farStall('red', 'orange')], [910, 490, 0.6, farStall('teal', 'red')]]),
  ],
  sunset: () => [
    glow('#FFC9A8', '#FFE9A8'), put(sun(), { at: [840, 462], k: 1.6 }),
    arrange([[740, 90, 0.8, farCloud('#FFE3D0')], [24, 480, 0.9, palm()]]),
    sand('#E3B27E'), tufts(),
  ],
  shop: () => [
    wash(lighter('gold', 0.65)),
    arrange([-10, 330, 670, 1010].map(x => [x, 44, 0.9, awning(lighter('teal', 0.4))])),
    arrange([
      [0, 230, 1, shelf(scatter(put(tin(lighter('red')), { k: 0.8 }), '34 0 84 0 132 0'))],
      [0, 350, 1, shelf(scatter(put(jar(lighter('amber')), { k: 0.65 }), '44 0 114 0'))],
      [810, 230, 1, shelf(scatter(put(bowl('rice', lighter('blue')), { k: 0.7 }), '36 0 112 0'))],
      [810, 350, 1, shelf(scatter(put(tin(lighter('leaf')), { k: 0.8 }), '24 0 74 0 124 0'))],
    ]),
    ground(lighter('wood-light', 0.35)),
  ],
  fog: () => [
    sky(lighter('rain-cloud', 0.6)), hills(lighter('leaf', 0.8)),
    arrange([[30, 480, 0.9, palm()], [930, 478, 0.6, tree(false)]]),
    ground(lighter('grass', 0.45)), tint('white', box(-10, -10, 980, 740, 0), 0.45),
    scatter(MIST, '-40 290 40 400 720 330 640 430 330 100'),
  ],
  storm: () => [
    sky(lighter('rain-cloud-dark', 0.3)), hills(lighter('beetle', 0.45)), put(palm(), { at: [0, 484], k: 0.9, rot: 12 }),
    ground(darker(MEADOW, 0.1)), shape('yellow', 'M880 100L842 190L872 186L846 270L916 160L884 164L916 100Z'),
    rainClouds('cloud-dark'), put(rainfall(1020, 420, 64), { at: [10, 130] }),
  ],
  farm: () => [
    sky(), hills(FAR_GREEN), put(farCloud(), { at: [820, 76], k: 0.7 }),
    ground(lighter('mud', 0.45)), mark('M-10 530Q480 510 970 530M-10 610Q480 590 970 610M-10 700Q480 680 970 700', 2.4, lighter('mud', 0.25)),
    arrange([[24, 506, 0.85, cornPlant()], [110, 490, 0.65, cornPlant()], [936, 506, 0.85, cornPlant()]]),
  ],
  dusk: () => [
    glow('#6F7FC4', '#B9AEDD'), hills('#7F9BA8'),
    arrange(pointsOf('70 70 230 130 380 50 600 70 760 140 900 60').map(([x, y]) => [x, y, 0.4, star()])),
    put(palm(), { at: [20, 480], k: 0.8 }), sand('#B9A48F'),
    tint('navy', box(-10, 150, 980, 580, 0), 0.04),
  ],
} satisfies Record<string, () => Drawing>;

const CHALK = join(
  oval(0, 0, 17),
  'M17-18L17 18M52-44L52 18',
  oval(69, 0, 17),
  'M146-11C132-28 110-12 114 4C118 20 136 22 146 11',
);

/** A lesson picture holds its own background, so it may use three more. */
// biome-ignore format: a line for each depth
export const PLACES = {
  ...BACKGROUNDS,
  classroom: () => [
    wall(),
    shape('wood', box(330, 116, 290, 176, 6)), shape('#6FA088', box(342, 128, 266, 152)), put(mark(CHALK, 5, 'white'), { at: [410, 210] }),
    shape('wood-light', box(720, 116, 200, 170)),
    shape('sky', box(732, 128, 176, 146), { inside: arrange([[860, 316, 0.42, palm()], [760, 290, 1, bush(46)]]) }),
    mark('M820 128L820 274', 6, 'wood-light'),
  ],
  /** The classroom's bare wall. */
  hall: wall,
  white: () => [],
} satisfies Record<string, () => Drawing>;

export type PlaceName = keyof typeof PLACES;
