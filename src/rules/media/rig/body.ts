import { clamp } from '../../../base/clamp.ts';
import { DEGREE, type Point } from '../point.ts';
import { SIGN, type Side } from './limb.ts';

/** Where a body stands and how it holds itself. Body units start between the feet; up is negative. */
export interface BodyPose {
  x?: number;
  y?: number;
  k?: number;
  /** Degrees about the feet. */
  tilt?: number;
  /** Above 0 squat and wide, below 0 stretched. */
  squash?: number;
  /** In body units. */
  lift?: number;
  /** The phase of the stride in radians; null while standing. */
  walk?: number | null;
  shrug?: number;
  nod?: number;
  headX?: number;
  headTilt?: number;
  /** From -1 (to the left of the picture) to 1. */
  look?: number;
}

/** A pose with every default filled in. */
export interface Body {
  readonly soft: boolean;
  readonly origin: Point;
  readonly scale: number;
  readonly tilt: number;
  readonly stretch: Point;
  readonly lift: number;
  readonly shoulderY: number;
  readonly head: Point;
  readonly headScale: number;
  readonly look: number;
  readonly nod: number;
}

export function bodyOf(pose: BodyPose, baseScale: number, soft: boolean): Body {
  const { x = 0, y = 0, k = 1, tilt = 0, squash = 0, lift = 0, headX = 0 } = pose;
  const shrug = clamp(pose.shrug ?? 0);
  const nod = clamp(pose.nod ?? 0);
  return {
    soft,
    origin: [x, y],
    scale: k * baseScale,
    tilt,
    stretch: [1 + 0.1 * squash, 1 - 0.12 * squash],
    lift: lift + Math.abs(Math.sin(pose.walk ?? 0)) * 2.5,
    shoulderY: -104 - 7 * shrug,
    head: [headX, -131 + 4 * shrug + 3 * nod],
    headScale: soft ? 1.22 : 1,
    look: clamp(pose.look ?? 0, -1, 1),
    nod,
  };
}

type Locate = (side: number, body: Body) => Point;

const onHead = ({ head, headScale }: Body, dx: number, dy: number): Point => [
  head[0] + dx * headScale,
  head[1] + dy * headScale,
];

const LANDMARKS = {
  nose: (_, body) => onHead(body, 4 * body.look, 3),
  mouth: (_, body) => onHead(body, 4 * body.look, 10),
  lips: (_, body) => onHead(body, 4 * body.look, 10),
  chin: (_, body) => onHead(body, 2 * body.look, 18),
  eye: (side, body) => onHead(body, 4 * body.look + 6.8 * side, 2),
  ear: (side, body) => onHead(body, 19 * side, 3),
  otherEar: (side, body) => onHead(body, -19 * side, 3),
  cheek: (side, body) => onHead(body, 4 * body.look + 12 * side, 8),
  headSide: (side, body) => onHead(body, 17 * side, -9),
  headTop: (side, body) => onHead(body, 7 * side, -19),
  forehead: (_, body) => onHead(body, 4 * body.look, -8),
  throat: (_, { head, shoulderY }) => [0.4 * head[0], shoulderY - 7],
  neckBack: (side, { head, shoulderY }) => [0.4 * head[0] + 7 * side, shoulderY - 9],
  chest: () => [0, -94],
  belly: () => [0, -74],
  hip: side => [21 * side, -58],
  knee: side => [10 * side, -26],
  shoulder: (side, { shoulderY }) => [15 * side, shoulderY],
  otherShoulder: (side, { shoulderY }) => [-12 * side, shoulderY + 3],
} satisfies Record<string, Locate>;

export type Landmark = keyof typeof LANDMARKS;

export function bodyPoint(body: Body, target: Landmark | Point, side: Side): Point {
  if (typeof target !== 'string') return target;
  if (!Object.hasOwn(LANDMARKS, target)) throw new Error(`unknown landmark ${target}`);
  const locate: Locate = LANDMARKS[target];
  return locate(SIGN[side], body);
}

/** Follows place, scale, tilt and lift, but not the squash: what is held must not wobble with it. */
export function stagePoint({ origin, scale, tilt, lift }: Body, [x, y]: Point): Point {
  const [turnedX, turnedY] = turned([x, y - lift], tilt);
  return [origin[0] + scale * turnedX, origin[1] + scale * turnedY];
}

/** The body point that is drawn on this stage point, whatever the tilt, squash, lift and stride. */
export function bodyPointOn({ origin, scale, tilt, stretch, lift }: Body, [x, y]: Point): Point {
  const upright = turned([(x - origin[0]) / scale, (y - origin[1]) / scale], -tilt);
  return [upright[0] / stretch[0], upright[1] / stretch[1] + lift];
}

function turned([x, y]: Point, degrees: number): Point {
  const cos = Math.cos(degrees * DEGREE);
  const sin = Math.sin(degrees * DEGREE);
  return [x * cos - y * sin, x * sin + y * cos];
}
