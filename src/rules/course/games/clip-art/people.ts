/*
 * Draws a girl, a boy and a man as strings of SVG markup, with a face and an arm pose that are
 * picked by name. Each figure stacks its parts from back to front, because SVG paints later
 * elements over earlier ones, and all three get their limbs and head from `bothArms` and `head`.
 * `PEOPLE` is built while the module loads, so the tables of faces and arms have to stand above
 * it.
 */
import {
  ART_INK,
  bothSides,
  disc,
  dot,
  line,
  moved,
  oval,
  PAINT,
  patch,
  shape,
  tube,
} from './pen.ts';

const { skin, red, yellow, navy, green, cream, white, sky, coal } = PAINT;

/**
 * Faces are drawn around (0, 0), the middle of the head; `head` moves them to their height.
 */
const EYES = bothSides(dot(4.5, 1, 2.6, white) + dot(4.8, 1, 2));
const GLAD_EYES = bothSides(line('M2.5 1.5Q4.5-1.5 7 1.5'));

const FACES = {
  smiling: EYES + line('M-4 6Q0 9.5 4 6'),
  laughing: GLAD_EYES + shape(white, 'M-5 5H5C4 11.5-4 11.5-5 5Z'),
  eating: GLAD_EYES + oval(ART_INK, 0, 7, 3, 2),
  surprised: EYES + oval(ART_INK, 0, 7.5, 1.3, 1.8),
  sad:
    EYES + line('M-3.5 9Q0 5.5 3.5 9') + patch(sky, 'M-7 3.5C-11 9-9 10.5-7.5 10.5S-4.5 9-7 3.5Z'),
};

type Joint = readonly [x: number, y: number];

/** Elbow and hand of the left and the right arm, measured from a child's shoulder. */
// biome-ignore format: a table
const ARMS = {
  holding: [[[-3, 6.5], [-6, 13]], [[6, 8], [12, 0]]],
  hanging: [[[-3, 6.5], [-6, 13]], [[3, 6.5], [6, 13]]],
  reaching: [[[-3, 6.5], [-6, 13]], [[8, 3], [17, 4]]],
  cheering: [[[-9, -3], [-14, -14]], [[9, -3], [14, -14]]],
  eating: [[[-10, 2], [-9, -7]], [[10, 2], [9, -7]]],
} satisfies Record<string, [Joint, Joint][]>;

export interface Acting {
  readonly face?: keyof typeof FACES;
  readonly arms?: keyof typeof ARMS;
}

export function girl({ face = 'smiling', arms = 'holding' }: Acting = {}): string {
  return [
    bothSides(disc(ART_INK, 12, -27, 5.5)),
    legs(),
    bothArms(arms, 7.5, -4, 1),
    shape(yellow, 'M-7-8H7L15 18Q0 22-15 18Z'),
    line('M-13 13Q0 17 13 13', red),
    dot(-4, 2, 1.8, red),
    dot(4, 2, 1.8, red),
    dot(0, 8, 1.8, red),
    head(-20, 12.5, 'M-12-22C-12-37 12-37 12-22 6-27-6-27-12-22Z', face),
    bothSides(line('M8.5-30l3 2.5', red)),
  ].join('');
}

export function boy({ face = 'smiling', arms = 'holding' }: Acting = {}): string {
  return [
    legs(),
    bothArms(arms, 8, -4, 1),
    shape(navy, 'M-9 9H9L10 22H2L0 17-2 22H-10Z'),
    shape(red, 'M-5-8H5L13-4 10 2 9 1V12H-9V1L-10 2-13-4Z'),
    patch(white, 'M-8 3H8V6.5H-8Z'),
    head(-20, 12.5, 'M-12.5-21C-13-37 13-37 12.5-21 9-27-9-27-12.5-21Z', face),
  ].join('');
}

/** Beard and trousers leave no doubt that it is a man. */
export function man({ face = 'smiling', arms = 'holding' }: Acting = {}): string {
  // The beard comes before the head, so only its lower rim shows: the face ends at y = -21.5, the
  // beard at about -16.8.
  return [
    bothSides(oval(ART_INK, 7.5, 43, 5.5, 2)),
    shape(navy, 'M-11 8H11L11.5 41H2.5L0 19-2.5 41H-11.5Z'),
    bothArms(arms, 12, -13, 1.3),
    shape(green, 'M-6-20H6L15-17 18-9 12-6V11H-12V-6L-18-9-15-17Z'),
    line('M0-13V11'),
    bothSides(shape(cream, 'M0-14L5-21 8.5-18 5-11Z')),
    shape(ART_INK, 'M-11.5-31C-12-12 12-12 11.5-31Z'),
    head(-33, 11.5, 'M-11.5-34C-12-49 12-49 11.5-34 8-41-8-41-11.5-34Z', face),
  ].join('');
}

/** Everybody holds out one hand: at (20, -4) for the children, (28, -13) for the adult. */
export const PEOPLE = { girl: girl(), boy: boy(), adult: man() };

function bothArms(pose: keyof typeof ARMS, x: number, y: number, length: number): string {
  return ARMS[pose]
    .map((joints, side) => {
      // The table already has the signs for left and right, so only the shoulder is mirrored here.
      // A boy who is `holding` has his right hand at 8 + 12 = 20, -4 + 0 = -4.
      const shoulder = side ? x : -x;
      const rest = joints.map(([dx, dy]): Joint => [shoulder + dx * length, y + dy * length]);
      // Neighbouring joints must differ: `tube` divides by their distance, and a `length` of 0
      // would fill the path with NaN.
      return tube(skin, 6, [shoulder, y], ...rest);
    })
    .join('');
}

function legs(): string {
  // The round upper end reaches y = 11, so the clothes, which are painted later, must cover it.
  return bothSides(tube(skin, 6, [5, 14], [5, 28]) + oval(coal, 6, 31.5, 5, 2.5));
}

/** A brown face with ears; the hair is a path of its own. */
function head(y: number, r: number, hair: string, face: keyof typeof FACES): string {
  // `y` moves the ears, the disc and the face but not the hair, whose path has to fit that height
  // by itself.
  return [
    bothSides(disc(skin, r, y + 2, 2.5)),
    disc(skin, 0, y, r),
    shape(ART_INK, hair),
    moved(0, y, FACES[face]),
  ].join('');
}
