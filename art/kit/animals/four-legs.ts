import type { Colour } from '../../../src/rules/media/characters.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import { bone, join, type Path } from '../form.ts';
import { go } from '../geometry.ts';
import { darker } from '../paint.ts';
import { type Drawing, groundShadow, put, shape } from '../pen.ts';
import type { AnimalActing } from './animal-acting.ts';

type LegAngles = readonly [upper: number, lower: number];

/** Hind, far hind, fore, far fore. */
// biome-ignore format: a table
const GAITS = {
  stand: [[-14, 4], [4, 2], [-2, -2], [10, 6]],
  walk: [[-28, -14], [14, 6], [26, 8], [-12, -16]],
  startled: [[-22, -4], [-4, 6], [20, 24], [32, 34]],
  run: [[-54, -74], [-34, -56], [58, 30], [78, 64]],
} satisfies Record<string, LegAngles[]>;

export type FourLegPose = keyof typeof GAITS | 'lie';

export interface FourLegActing extends AnimalActing {
  /** The direction of the neck: 150 is usual, 70 grazes or butts. */
  neck?: number;
  /** Of the head; below 0 looks up. */
  tilt?: number;
  looksBack?: boolean;
  /** Stands on the head. */
  onHead?: Drawing;
  /** Clipped to the body, measured from where the animal stands: mud, jam. */
  onCoat?: Drawing;
  /** Takes the place of the tail's colour. */
  tail?: Colour;
}

export interface FourLegBuild {
  coat: Colour;
  body: Path;
  markings?: Drawing;
  /** Lies over the legs. */
  fleece?: Drawing;
  tail: Drawing;
  /** About its middle. */
  face: Drawing;
  mouthAt: Point;
  /** Of the belly above the ground. */
  belly: number;
  /** From the middle to the hind legs and to the forelegs. */
  span: number;
  leg: { upper: number; lower: number; r: number; hasHoof: boolean };
  neck: { from: Point; length: number; r: number; way: number };
}

export function fourLegs(b: FourLegBuild, pose: FourLegPose, acting: FourLegActing): Drawing {
  const { upper, lower, r, hasHoof } = b.leg;
  const legOf = (i: number) => {
    const isHind = i < 2;
    const x = (isHind ? -b.span : b.span - 14) + (i % 2) * 15;
    // A lying animal's legs are laid forwards along the ground.
    const top: Point = pose === 'lie' ? [x, -b.belly - r - 8] : [x, -upper - lower - 9];
    const [thigh, shin] = pose === 'lie' ? [80, 90] : GAITS[pose][i]!;
    const knee = go(top, thigh, pose === 'lie' ? 30 : upper);
    const foot = go(knee, shin, pose === 'lie' ? 26 : lower);
    const paw = hasHoof ? [] : bone(foot, go(foot, shin + (pose === 'lie' ? 0 : 76), 9), r);
    return {
      limb: join(
        bone(top, knee, r * (isHind && pose !== 'lie' ? 2.5 : 1.7), r),
        bone(knee, foot, r, r * 0.8),
        paw,
      ),
      hoof:
        hasHoof && put(shape('iron', 'M-8-3L8-3L12 10L-9 10Z'), { at: foot, rot: -shin, k: r / 9 }),
    };
  };
  const [hind, farHind, fore, farFore] = [legOf(0), legOf(1), legOf(2), legOf(3)];
  const isAsleep = pose === 'lie' && acting.eyes === 'closed';
  const headAt = go(b.neck.from, acting.neck ?? (isAsleep ? 104 : b.neck.way), b.neck.length);
  const trunk = join(b.body, bone(b.neck.from, headAt, b.neck.r * 1.25, b.neck.r));
  const face = [
    put(acting.inMouth, { at: b.mouthAt }),
    b.face,
    put(acting.onHead, { at: [0, -32] }),
  ];
  const animal = [
    [farHind, farFore].map(({ limb, hoof }) => [shape(darker(b.coat, 0.1), limb), hoof]),
    b.tail,
    shape(b.coat, pose === 'lie' ? trunk : join(trunk, hind.limb, fore.limb), {
      shade: 8,
      inside: [b.markings, acting.onCoat],
    }),
    b.fleece,
    pose === 'lie' && shape(b.coat, join(hind.limb, fore.limb)),
    hind.hoof,
    fore.hoof,
    put(face, {
      at: headAt,
      flip: acting.looksBack,
      rot: acting.tilt ?? (pose === 'startled' ? -14 : isAsleep ? 12 : 0),
    }),
  ];
  return [
    acting.shadow !== false && groundShadow(0, b.span * 1.7),
    put(animal, { at: [0, pose === 'lie' ? b.belly : 0] }),
  ];
}
