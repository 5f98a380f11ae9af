/*
 * Builds the eagle as SVG text, once, when the module loads. mascotPicture joins back, body and
 * one state, so whatever comes later is painted over what came before: wings lie on the belly, and
 * eyes, brows and beak on the face. The states share most of their pieces and differ mainly in
 * wings, brows and beak.
 */
import type { MascotDef } from './mascot-def.ts';
import { mirrorPath } from './outlines.ts';
import {
  BARE,
  both,
  CREAM,
  cheeks,
  DARK,
  happyEyes,
  line,
  openEyes,
  oval,
  STARS,
  shape,
  soundLines,
  THIN,
  TONGUE,
  zigzag,
} from './parts.ts';

const GREEN = '#16a34a';
const TAIL = '#86efac';
const BEAK = '#f2a33a';

/**
 * Both paths are drawn for the wing on the left of the picture. The outline is closed and filled,
 * the feathers are open strokes on top of it.
 */
type Wing = readonly [outline: string, feathers: string];

const FOLDED: Wing = [
  'M68 106 Q42 116 43 146 Q44 158 49 166 Q55 162 57 156 Q61 160 66 160 Q77 134 68 106 Z',
  'M56 132 Q53 144 57 156',
];
const SPREAD: Wing = [
  'M68 110 Q40 98 6 102 Q6 114 16 118 Q14 130 28 132 Q30 143 44 141 Q52 149 64 142 Q72 126 68 110 Z',
  'M16 118 Q28 119 38 116 M28 132 Q38 131 47 126',
];
const THROWN_UP: Wing = [
  'M68 110 Q54 98 48 80 Q38 58 20 52 Q12 64 18 76 Q8 86 20 98 Q16 112 32 117 Q38 136 62 140 Q72 126 68 110 Z',
  'M18 76 Q26 85 34 89 M20 98 Q30 105 40 106',
];
const BECKONING: Wing = [
  'M68 112 Q52 114 46 104 Q44 90 34 84 Q24 90 27 102 Q17 108 26 120 Q24 132 38 135 Q48 145 62 142 Q72 126 68 112 Z',
  'M27 102 Q30 109 36 113 M26 120 Q33 126 42 126',
];

/**
 * The right wing is also given as a left one and mirrored here, so M68 106 becomes M 132 106.
 * Passing a second wing, as ENCOURAGE_RETRY does, moves one side alone.
 */
function wings(left: Wing, right = left): string {
  const wing = (outline: string, feathers: string) => shape(GREEN, outline) + line(feathers);
  return wing(...left) + wing(mirrorPath(right[0]), mirrorPath(right[1]));
}

const FLAT_BROWS = line(both('M76 53 H91'));
const RAISED_BROWS = line(both('M76 52 Q83 44 91 50'));
const CHEEKS = cheeks(74, 85);
const BEAK_SHUT = shape(BEAK, 'M87 82 Q100 71 113 82 Q111 95 100 103 Q89 95 87 82 Z', THIN);
/**
 * Order matters: the lower beak, the dark mouth and the tongue come first, then the upper beak
 * hides their top edges.
 */
const BEAK_OPEN =
  shape(BEAK, 'M87 84 Q87 106 100 108 Q113 106 113 84 Z', THIN) +
  oval(DARK, 100, 94, 8.5, 9, BARE) +
  oval(TONGUE, 100, 99.5, 4.5, 3, BARE) +
  shape(BEAK, 'M85 82 Q100 70 115 82 Q108 89 100 94 Q92 89 85 82 Z', THIN);

/**
 * In the body the feet come before the belly, which covers the tops of the legs, and the crest
 * before the round face, which covers the crest's lower edge.
 */
export const EAGLE: MascotDef = {
  id: 'MASCOT_UGO',
  name: 'Ugo',
  animal: 'eagle',
  colour: GREEN,
  back: [shape(TAIL, both('M84 150 L44 168 Q42 178 54 179 Q54 190 68 186 L96 168 Z'))],
  body: [
    shape(BEAK, both('M80 174 V183 Q69 186 69 194 H96 Q97 186 90 183 V174 Z')),
    oval(GREEN, 100, 136, 42, 45),
    oval(CREAM, 100, 146, 25, 27),
    zigzag(143, GREEN),
    shape(
      GREEN,
      'M80 42 Q70 28 76 17 Q88 20 92 28 Q92 14 100 6 Q108 14 108 28 Q112 20 124 17 Q130 28 120 42 Z',
    ),
    oval(CREAM, 100, 73, 41),
  ],
  states: {
    IDLE: [wings(FOLDED), openEyes(84, 67), FLAT_BROWS, BEAK_SHUT],
    SPEAK: [wings(FOLDED), openEyes(84, 67), FLAT_BROWS, BEAK_OPEN, soundLines(152, 88)],
    ACTION_CUE: [wings(SPREAD), openEyes(84, 67, 0), RAISED_BROWS, BEAK_OPEN],
    CELEBRATE: [wings(THROWN_UP), happyEyes(84, 68), CHEEKS, BEAK_OPEN, STARS],
    ENCOURAGE_RETRY: [
      wings(FOLDED, BECKONING),
      openEyes(84, 67, 0),
      line(both('M75 55 Q84 54 90 49')),
      CHEEKS,
      BEAK_SHUT,
    ],
  },
};
