/*
 * Builds the tortoise as SVG text, with the five states and also the five poses. mascotPicture
 * puts a pose in place of the whole state layer, so a pose has to bring its own paws, eyes, brows
 * and mouth. Sound lines, stars and heart serve twice: inside their states, and as the accents
 * that still show on top of a pose.
 */
import type { MascotDef } from './mascot-def.ts';
import { mirrorPath, zigzagRing } from './outlines.ts';
import {
  BARE,
  BLUSH,
  both,
  CREAM,
  cheeks,
  DARK,
  happyEye,
  happyEyes,
  type Limb,
  limb,
  limbs,
  line,
  mirrored,
  openEye,
  openEyes,
  openMouth,
  oval,
  pair,
  STARS,
  shape,
  soundLines,
  THIN,
  TONGUE,
  WHITE,
  zigzag,
} from './parts.ts';

const SKIN = '#b08a52';
const SHELL = '#5e4127';
const RIM = '#e0b061';
const DRUM = '#a4532c';

/**
 * Both paws are written for the left side. To raise only the right one, ACTION_CUE mirrors PAW_UP:
 * x 52 becomes 148 and the angle -38 becomes 38.
 */
const PAW_DOWN: Limb = [61, 134, 11, 20, 24];
const PAW_UP: Limb = [52, 98, 11, 25, -38];
const PAWS_DOWN = limbs(SKIN, PAW_DOWN);

const BROW = { level: 'M78 44 Q85 40 92 43', raised: 'M78 41 Q85 34 92 39' };
/**
 * Both arguments are left brows; the second is mirrored. Two different ones lift a single brow, as
 * in tongue_th.
 */
const brows = (left: string, right = left) => line(`${left} ${mirrorPath(right)}`, CREAM);

const EYES = openEyes(85, 57);
/**
 * Only the sideways shift of the pupils is 0; they keep the default of 1 downwards.
 */
const EYES_STRAIGHT = openEyes(85, 57, 0);
const SMILE = line('M89 75 Q100 85 111 75');
const MOUTH_OPEN = openMouth(73, 11, 14);
const SPEAKING = soundLines(148, 68);
const HEART = shape(BLUSH, 'M164 64 C140 48 150 28 164 41 C178 28 188 48 164 64 Z', THIN);

/**
 * The zigzag on the shell has 18 teeth between the radii 54 and 47 across, which fits between the
 * shell's edge at 61 and the inner oval at 41. The neck comes before belly and head, which hide
 * its two ends. In celebrate_drum the drum comes first, then its skin over the upper edge, then
 * the paws on top. IDLE and ACTION_CUE have no accent, so a pose looks the same in both.
 */
export const TORTOISE: MascotDef = {
  id: 'MASCOT_DEZ',
  name: 'Dez',
  animal: 'tortoise',
  colour: SKIN,
  back: [
    oval(SHELL, 100, 130, 61, 53),
    line(zigzagRing([100, 130, 54, 46], 18, 7), RIM),
    oval('none', 100, 130, 41, 35, THIN),
  ],
  body: [
    pair(77, x => oval(SKIN, x, 183, 17, 12)),
    shape(SKIN, 'M86 84 V112 H114 V84 Z'),
    oval(CREAM, 100, 140, 32, 38),
    line('M74 124 Q100 130 126 124 M73 156 Q100 162 127 156 M100 104 V127 M100 159 V176', RIM),
    zigzag(140, DRUM),
    oval(SKIN, 100, 60, 39, 35),
    oval(SHELL, 100, 33, 4.5, 3, BARE) + pair(89, x => oval(SHELL, x, 32.5, 2.6, 2, BARE)),
    cheeks(73, 72),
  ],
  states: {
    IDLE: [PAWS_DOWN, EYES, brows(BROW.level), SMILE],
    SPEAK: [PAWS_DOWN, EYES, brows(BROW.level), MOUTH_OPEN, SPEAKING],
    ACTION_CUE: [
      limb(SKIN, PAW_DOWN),
      limb(SKIN, mirrored(PAW_UP)),
      EYES_STRAIGHT,
      brows(BROW.raised),
      oval(DARK, 100, 79, 6, 7, THIN),
    ],
    CELEBRATE: [limbs(SKIN, PAW_UP), happyEyes(85, 58), brows(BROW.level), MOUTH_OPEN, STARS],
    ENCOURAGE_RETRY: [PAWS_DOWN, EYES_STRAIGHT, brows('M76 47 Q84 46 91 42'), SMILE, HEART],
  },
  poses: {
    idle_smile: [
      limbs(SKIN, [82, 130, 10.5, 20, -66]),
      EYES_STRAIGHT,
      brows(BROW.level),
      line('M85 74 Q100 90 115 74'),
    ],
    tongue_th: [
      PAWS_DOWN,
      openEye(85, 56, 1, 3),
      happyEye(115, 58),
      brows(BROW.raised, BROW.level),
      openMouth(70, 17, 19),
      shape(TONGUE, 'M90 76 V84 Q90 95 100 95 Q110 95 110 84 V76 Z', THIN),
      shape(
        WHITE,
        'M85 70 H115 L113 78 H87 Z M93 70 V78 M100 70 V78 M107 70 V78',
        ' stroke-width="2"',
      ),
    ],
    listen_ear: [
      limb(SKIN, PAW_DOWN),
      limb(SKIN, [142, 92, 10.5, 25, 14]),
      shape(SKIN, 'M139 76 Q150 66 141 52 Q160 50 160 68 Q159 82 148 84'),
      line('M174 56 q-7 8 0 16 M186 49 q-13 15 0 30'),
      openEyes(85, 57, 2.5, 0),
      brows(BROW.level, BROW.raised),
      line('M96 78 Q102 82 108 77'),
    ],
    think_chin: [
      limb(SKIN, PAW_DOWN),
      limb(SKIN, [123, 109, 10.5, 24, -40]),
      openEyes(85, 57, 2, -3),
      brows(BROW.level, 'M77 40 Q84 32 91 38'),
      line('M94 78 L106 76'),
      oval(WHITE, 146, 42, 3.5, 3.5, THIN) +
        oval(WHITE, 159, 31, 6, 6, THIN) +
        oval(WHITE, 179, 16, 11, 11, THIN),
    ],
    celebrate_drum: [
      shape(DRUM, 'M68 146 Q68 178 80 192 Q100 198 120 192 Q132 178 132 146 Z'),
      line('M76 166 l8 10 l8 -9 l8 10 l8 -10 l8 9 l8 -10', CREAM),
      oval(CREAM, 100, 146, 32, 11),
      limb(SKIN, [72, 128, 10.5, 20, -38]) + limb(SKIN, [128, 118, 10.5, 20, 62]),
      line(both('M30 112 l-12 -6 M28 128 H14 M30 144 l-12 6')),
      happyEyes(85, 58),
      brows(BROW.level),
      MOUTH_OPEN,
    ],
  },
  accents: { SPEAK: [SPEAKING], CELEBRATE: [STARS], ENCOURAGE_RETRY: [HEART] },
};
