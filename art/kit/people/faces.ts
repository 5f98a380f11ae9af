/*
 * Turns the name of a feeling into a drawn face. One table pairs each feeling with eyes, brows and
 * a mouth; the brows and mouths are ready drawings placed about the middle of the face. What an
 * expression gives itself goes before what its face sets, and a missing face counts as a smile.
 * Full features add cheeks, nose, lashes, glasses and tears, while other creatures can take the
 * eyes with brows and the mouth apart.
 */
import type { Point } from '../../../src/rules/media/point.ts';
import { oval, type Path } from '../form.ts';
import { cover, type Drawing, mark, mirrored, motif, put, shape, solid, tint } from '../pen.ts';
import type { Who } from './cast.ts';
import { type EyeKind, eyesAt } from './eyes.ts';

/**
 * Each entry but `uneven` draws one brow and mirrors it; `uneven` has both sides in its path,
 * since they differ.
 */
const BROWS = {
  calm: mirrored(mark('M11-17Q19-21 27-16', 2.8)),
  up: mirrored(mark('M11-19Q19-24 27-18', 2.8)),
  high: mirrored(mark('M10-23Q19-29 28-21', 2.8)),
  worried: mirrored(mark('M9-22Q17-16 28-14', 2.8)),
  cross: mirrored(mark('M7-9L29-19', 4.4)),
  uneven: mark('M10-22Q19-29 28-21M-10-15L-28-16', 2.8),
};

/**
 * The order counts: the dark hole first, then tongue and teeth over it, and the outline last so
 * that its line stays whole.
 */
const openMouth = (path: Path, tongueAt: number, teeth?: Path): Drawing => [
  solid(path, '#5A1E14'),
  cover('#E8747C', oval(0, tongueAt, 6.5, 3.4)),
  teeth !== undefined && cover('white', teeth),
  mark(path, 2.2),
];

/**
 * isSpeaking() tests these names, so a renamed or new open mouth must be matched there too.
 */
const MOUTHS = {
  smile: [mark('M-14 27Q0 39 14 27', 2.8), mark('M-16 28L-13 25M16 28L13 25', 1.6)],
  grin: openMouth(
    'M-15 26Q0 29 15 26C13 43-13 43-15 26Z',
    36,
    'M-14 26Q0 29 14 26L12 31Q0 33-12 31Z',
  ),
  laugh: openMouth(
    'M-18 24Q0 28 18 24C16 48-16 48-18 24Z',
    38,
    'M-17 24Q0 28 17 24L15 30Q0 33-15 30Z',
  ),
  o: openMouth(oval(0, 34, 8, 9), 39),
  shout: openMouth(oval(0, 34, 12, 10.5), 40, 'M-9 27Q0 22 9 27L8 29L-8 29Z'),
  wail: openMouth('M-15 42C-16 20 16 20 15 42Q0 39-15 42Z', 37),
  sad: mark('M-11 36Q0 26 11 36', 2.8),
  aside: mark('M-6 34Q4 33 12 29', 2.8),
  pursed: [solid(oval(2, 32, 4)), mark('M-14 22Q-8 32-14 41M17 22Q12 31 17 39', 2)],
  lick: [
    shape('#E8747C', 'M1 32C2 48 22 44 14 28Z', { width: 4 }),
    mark('M-14 27Q0 39 15 26', 2.8),
  ],
  yuck: [
    shape('#E8747C', 'M-7 31C-10 51 10 51 7 31Z', { width: 4 }),
    mark('M-14 35Q0 25 14 35M0 32L0 39', 2.6),
  ],
};

interface Face {
  eyes: EyeKind;
  brows: keyof typeof BROWS;
  mouth: keyof typeof MOUTHS;
  gaze?: Point;
  /**
   * 1 puts a tear under one eye and 2 under both; any other number draws none.
   */
  tears?: number;
}

// biome-ignore format: a table
export const FACES = {
  smile: { eyes: 'open', brows: 'calm', mouth: 'smile' },
  glad: { eyes: 'open', brows: 'up', mouth: 'grin' },
  happy: { eyes: 'happy', brows: 'up', mouth: 'laugh' },
  surprised: { eyes: 'wide', brows: 'high', mouth: 'o' },
  sad: { eyes: 'open', brows: 'worried', mouth: 'sad', gaze: [0, 0.8], tears: 1 },
  worried: { eyes: 'open', brows: 'worried', mouth: 'sad' },
  scared: { eyes: 'wide', brows: 'worried', mouth: 'wail' },
  crying: { eyes: 'closed', brows: 'worried', mouth: 'wail', tears: 2 },
  cross: { eyes: 'open', brows: 'cross', mouth: 'sad' },
  scolding: { eyes: 'open', brows: 'cross', mouth: 'shout' },
  thinking: { eyes: 'open', brows: 'uneven', mouth: 'aside', gaze: [1, -0.7] },
  calling: { eyes: 'open', brows: 'high', mouth: 'shout' },
  singing: { eyes: 'closed', brows: 'high', mouth: 'o' },
  puffing: { eyes: 'wide', brows: 'high', mouth: 'pursed' },
  licking: { eyes: 'happy', brows: 'up', mouth: 'lick' },
  disgusted: { eyes: 'closed', brows: 'cross', mouth: 'yuck' },
  asleep: { eyes: 'closed', brows: 'calm', mouth: 'smile' },
} satisfies Record<string, Face>;

export interface Expression {
  face?: keyof typeof FACES;
  /** Where the pupils are: x forwards, y down, each from -1 to 1. */
  gaze?: Point;
  /** In place of the face's own number. */
  tears?: number;
}

/** For faces that are not human: eyes and brows about (0, 0), and the mouth 34 below. */
export function eyesAndBrows(expression: Expression, r = 9.2): Drawing {
  const face: Face = FACES[expression.face ?? 'smile'];
  return [eyesAt(face.eyes, [-19, 19], 1, expression.gaze ?? face.gaze, r), BROWS[face.brows]];
}
export const mouthOf = (expression: Expression): Drawing =>
  MOUTHS[FACES[expression.face ?? 'smile'].mouth];
/**
 * Looks at the mouth and not at the feeling, so `singing` counts through its mouth `o`. The
 * anchors keep a longer name that merely contains an o from matching.
 */
export const isSpeaking = ({ face = 'smile' }: Expression): boolean =>
  /grin|laugh|^o$|shout|wail/.test(FACES[face].mouth);

const TEAR = motif('glass', 'M-25 13C-33 24-30 29-25 29C-20 29-18 24-25 13Z');

export function features(
  who: Pick<Who, 'build' | 'lashes' | 'glasses' | 'old'>,
  expression: Expression,
): Drawing {
  // The type Face lets gaze and tears be read from entries that leave them out. If the gaze is
  // still undefined in the end, eyesAt() uses its own default.
  const face: Face = FACES[expression.face ?? 'smile'];
  // With ?? and not ||, a caller can stop the tears of `crying` by giving 0.
  const tears = expression.tears ?? face.tears;
  // Shut eyes have their outer corner lower, so the lashes start at y 2 instead of -3.
  const isShut = face.eyes === 'happy' || face.eyes === 'closed';
  return [
    mirrored(tint('coral', oval(30, 21, 9, 6), 0.22)),
    eyesAt(
      face.eyes,
      [-19, 19],
      1,
      expression.gaze ?? face.gaze,
      who.build === 'child' ? 9.2 : 7.6,
    ),
    who.lashes && !who.glasses && mirrored(mark(isShut ? 'M27 2L32-1' : 'M26-3L31-7', 2.8)),
    BROWS[face.brows],
    tint('#E8A070', oval(1, 13, 6, 3.6), 0.25),
    mark('M-7 15Q-9 20-3 20Q1 22 5 20Q10 20 8 15', 2.2),
    put(MOUTHS[face.mouth], { at: [1, 0] }),
    tears === 1 && TEAR,
    tears === 2 && mirrored(TEAR),
    who.old && mirrored(mark('M19 22Q24 27 22 34', 1.6)),
    who.glasses && [mirrored(mark(oval(20, 1, 15, 13.5), 2.2)), mark('M-4-1Q0-4 4-1M-36-2L-54-4')],
  ];
}
