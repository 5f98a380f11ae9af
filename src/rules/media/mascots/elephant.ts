/*
 * Builds the elephant as SVG text from shared parts and a trunk of its own. The ears are in the
 * back layer, so the head hides their inner edges. Each state brings paws, mouth, trunk and eyes;
 * the trunk must follow the mouth, because it hangs across it.
 */
import type { MascotDef } from './mascot-def.ts';
import {
  BARE,
  BLUSH,
  both,
  CREAM,
  cheeks,
  dotEyes,
  happyEyes,
  limbs,
  line,
  openMouth,
  oval,
  STARS,
  shape,
  soundLines,
  zigzag,
} from './parts.ts';

const PURPLE = '#7e3af2';

/** It grows from the middle of the face; a patch there hides the end of its outline. */
function trunk(course: string): string {
  // The pen starts at (100, 76) and the course goes on from there. The first stroke is 20 wide in
  // the outline colour of the surrounding group, the purple one 12, so (20 - 12) / 2 = 4 shows as
  // an edge on both sides.
  const d = `M100 76 ${course}`;
  return (
    shape('none', d, ' stroke-width="20"') +
    shape('none', d, ` stroke="${PURPLE}" stroke-width="12"`) +
    oval(PURPLE, 99, 74, 12, 11, BARE)
  );
}

/**
 * One paw is written and limbs adds the other: x 61 becomes 139, and the angle 20 becomes -20.
 */
const PAWS_DOWN = limbs(PURPLE, [61, 144, 11, 20, 20]);
const EYES = dotEyes(81, 65);
const MOUTH_OPEN = openMouth(95, 11, 14);

export const ELEPHANT: MascotDef = {
  id: 'MASCOT_ENYI',
  name: 'Enyi',
  animal: 'elephant',
  colour: PURPLE,
  back: [
    shape(PURPLE, both('M72 48 C48 22 16 38 18 70 C20 100 46 118 70 96 Z')),
    shape(BLUSH, both('M66 56 C50 38 28 48 29 70 C30 92 48 104 66 88 Z'), BARE),
  ],
  body: [
    shape(PURPLE, both('M70 164 V189 Q70 194 75 194 H91 Q96 194 96 189 V164 Z')),
    shape(CREAM, both('M75 191 a3.5 4.5 0 0 1 7 0 Z M84 191 a3.5 4.5 0 0 1 7 0 Z'), BARE),
    oval(PURPLE, 100, 141, 42, 39),
    oval(CREAM, 100, 150, 25, 23),
    zigzag(150, PURPLE),
    oval(PURPLE, 100, 74, 44, 42),
    line('M100 31 V19 M93 32 Q92 25 87 22 M107 32 Q108 25 113 22'),
    cheeks(71, 84),
  ],
  states: {
    IDLE: [PAWS_DOWN, line('M80 96 Q100 112 120 96'), trunk('V110 Q100 128 116 123'), EYES],
    SPEAK: [
      PAWS_DOWN,
      MOUTH_OPEN,
      trunk('Q104 90 124 94 Q146 98 146 80'),
      EYES,
      soundLines(160, 122),
    ],
    ACTION_CUE: [
      PAWS_DOWN,
      MOUTH_OPEN,
      trunk('Q112 90 130 84 Q150 76 150 22'),
      EYES,
      line(both('M73 51 Q80 44 88 49')),
    ],
    CELEBRATE: [
      limbs(PURPLE, [47, 120, 11, 24, -50]),
      openMouth(94, 15, 17),
      trunk('Q112 90 132 85 Q154 76 152 52 Q150 36 137 38'),
      happyEyes(81, 65),
      STARS,
    ],
    ENCOURAGE_RETRY: [
      PAWS_DOWN,
      line('M113 100 Q120 103 124 96'),
      trunk('V110 Q100 128 84 123'),
      EYES,
      line(both('M72 54 Q81 53 87 48')),
    ],
  },
};
