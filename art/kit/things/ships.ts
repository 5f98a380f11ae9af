import { bone, box, ovals } from '../form.ts';
import { darker } from '../paint.ts';
import { cover, type Drawing, mark, motif, put, shape } from '../pen.ts';
import { WATER } from './outdoors.ts';
import { waves } from './vehicles.ts';

/** A broad boat whose floor is seen, 620 long; whoever is in it stands at y -112. */
export const broadBoat = (onFloor?: Drawing): Drawing => [
  shape('wood-light', 'M-300-136Q0-246 316-146Q0-10-300-136Z', {
    inside: [mark('M-300-136Q0-186 316-146M-300-136Q0-104 316-146', 2, 'wood-dark'), onFloor],
  }),
  shape('blue', 'M-300-136Q0-10 316-146Q276-10 190 0L-196 0Q-272-14-300-136Z', {
    shade: 10,
    inside: [
      motif('white', 'M-310-140Q0-10 326-150L326-124Q0 14-310-116Z'),
      mark('M-280-66Q0 22 290-70', 2),
    ],
  }),
  put(waves(660), { at: [0, -16] }),
];

/** A square sail on its mast, which stands on (0, 0) and is 480 high. */
export const mainSail = (): Drawing => [
  shape('wood-dark', bone([0, 0], [0, -480], 8, 6)),
  shape('red', 'M6-480L70-462L6-444Z'),
  shape('cream', 'M-104-424L104-424Q144-300 118-176Q0-206-118-176Q-88-300-104-424Z', {
    shade: 10,
    inside: motif('red', 'M-130-326Q0-346 140-326L140-286Q0-306-130-286Z'),
  }),
  shape('wood-dark', bone([-118, -426], [118, -426], 6)),
];

/** The hull of a ship on the water, 840 long; its deck is 120 above (0, 0). */
export const shipHull = (): Drawing => [
  shape(
    'navy',
    'M-400-150L-290-150L-270-120L250-120L280-156L440-170Q400-40 320 0L-340 0Q-392-50-400-150Z',
    {
      shade: 10,
      inside: mark('M-410-100L440-100', 6, 'red'),
    },
  ),
  shape('glass', ovals('-240-58 -120-58 0-58 120-58 240-58', 19)),
  put(waves(900), { at: [10, -16] }),
];

/** Seen from on board: sea, side and planks across the page, with (0, 0) at its upper left corner. */
export const shipDeck = (): Drawing => [
  cover(WATER, box(-10, 440, 980, 200, 0)),
  mark('M-10 440L970 440', 2.4, darker('water', 0.25)),
  shape('wood-light', box(-10, 590, 980, 140, 0), {
    inside: mark('M-10 636L970 636M-10 690L970 690', 1.8, 'wood'),
  }),
  shape('navy', box(-10, 572, 980, 26, 0)),
  mark(
    'M60 520Q75 530 90 520Q105 530 120 520M430 490Q445 500 460 490Q475 500 490 490M850 530Q865 540 880 530Q895 540 910 530',
    2.6,
    'white',
  ),
];
