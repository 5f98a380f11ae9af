/*
 * Builds the lion cub as SVG text. Tail and mane are in the back layer, so the body and the round
 * head cover the middle of the mane and leave its scallops showing. The states reuse the same eyes
 * and two mouths, and tell moods apart by paws, brows and cheeks.
 */
import type { MascotDef } from './mascot-def.ts';
import { scallopedRing } from './outlines.ts';
import {
  BARE,
  both,
  CREAM,
  cheeks,
  dotEyes,
  happyEyes,
  type Limb,
  limb,
  limbs,
  line,
  mirrored,
  openMouth,
  oval,
  pair,
  STARS,
  shape,
  soundLines,
  THIN,
  zigzag,
} from './parts.ts';

const YELLOW = '#eab308';
const MANE = '#b4581d';
const NOSE = '#7a3b1d';

/**
 * Drawn twice, 13 wide and then 5 wide in yellow, which leaves an edge of 4 on both sides. The
 * tuft is painted later and hides the tail's end.
 */
const TAIL = 'M128 170 Q166 180 168 150';
const PAW_DOWN: Limb = [66, 152, 10, 19, 18];
const PAW_UP: Limb = [51, 122, 10.5, 26, -42];

const EYES = dotEyes(84, 72);
const CHEEKS = cheeks(73, 88);
/**
 * It starts at y 92, the tip of the nose, so nose and mouth must move together.
 */
const MOUTH_SHUT = line(both('M100 92 V95 Q96 102 89 97'));
const MOUTH_OPEN = openMouth(96, 9, 13) + line('M100 92 V96');

export const LION_CUB: MascotDef = {
  id: 'MASCOT_ODUM',
  name: 'Ọdụm',
  animal: 'lion cub',
  colour: YELLOW,
  back: [
    shape('none', TAIL, ' stroke-width="13"'),
    shape('none', TAIL, ` stroke="${YELLOW}" stroke-width="5"`),
    shape(MANE, 'M168 156 Q152 146 172 128 Q186 150 168 156 Z'),
    shape(MANE, scallopedRing(100, 78, 50, 12)),
  ],
  body: [
    pair(79, x => oval(YELLOW, x, 185, 16, 10)),
    oval(YELLOW, 100, 148, 37, 38),
    oval(CREAM, 100, 155, 22, 23),
    zigzag(152, MANE),
    pair(71, x => oval(YELLOW, x, 46, 13) + oval(CREAM, x, 46, 6.5, 6.5, BARE)),
    oval(YELLOW, 100, 79, 39),
    oval(CREAM, 100, 96, 20, 15.5, BARE),
    shape(NOSE, 'M93 84 H107 L100 92 Z', THIN),
  ],
  states: {
    IDLE: [limbs(YELLOW, PAW_DOWN), EYES, MOUTH_SHUT],
    SPEAK: [limbs(YELLOW, PAW_DOWN), EYES, MOUTH_OPEN, soundLines(168, 98)],
    ACTION_CUE: [
      limb(YELLOW, PAW_DOWN),
      limb(YELLOW, mirrored([54, 113, 10.5, 31, -30])),
      EYES,
      line(both('M77 59 Q84 52 91 57')),
      MOUTH_OPEN,
    ],
    CELEBRATE: [limbs(YELLOW, PAW_UP), happyEyes(84, 73), CHEEKS, MOUTH_OPEN, STARS],
    ENCOURAGE_RETRY: [
      limbs(YELLOW, [83, 140, 10, 19, -68]),
      EYES,
      line(both('M76 61 Q84 60 90 55')),
      CHEEKS,
      MOUTH_SHUT,
    ],
  },
};
