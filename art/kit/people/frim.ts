import type { Point } from '../../../src/rules/media/point.ts';
import { bone, fluff, join, oval } from '../form.ts';
import { add, go, heading } from '../geometry.ts';
import { darker } from '../paint.ts';
import { type Drawing, groundShadow, mark, mirrored, motif, put, shape } from '../pen.ts';
import { type Expression, features } from './faces.ts';

const FUR = 'lilac';

export interface FrimActing extends Expression {
  /** Where the hands and the far foot are, from where he stands. */
  near?: Point;
  far?: Point;
  foot?: Point;
  holdsNear?: Drawing;
  holdsFar?: Drawing;
  /** Before the body and under the hands. */
  hugs?: Drawing;
  /** False when he is not on the ground. */
  shadow?: boolean;
}

/** A made-up creature for made-up words: a furry ball with feelers, 250 high. His mouth is at (14, -112). */
export function frim(acting: FrimActing = {}): Drawing {
  const { near = [-104, -70], far = [108, -76], foot = [30, -10] } = acting;
  const limb = darker(FUR, 0.12);
  const armTo = (shoulder: Point, hand: Point) => {
    const way = heading(shoulder, hand);
    return shape(
      limb,
      join(
        bone(shoulder, hand, 9, 8),
        ...[-48, 0, 48].map(spread => bone(hand, go(hand, way + spread, 17), 6, 5)),
      ),
    );
  };
  const legTo = (hip: Point, ankle: Point) =>
    shape(limb, join(bone(hip, ankle, 10, 9), bone(ankle, add(ankle, [24, 0]), 10)));
  return [
    acting.shadow !== false && groundShadow(4, 84),
    mirrored([mark('M20-194Q24-228 44-238', 4), shape('yellow', oval(48, -240, 11))]),
    legTo([-26, -56], [-32, -10]),
    legTo([26, -56], foot),
    shape(FUR, fluff(0, -122, 72, 78, 17, 0.09), {
      shade: 9,
      inside: motif('cream', oval(8, -52, 38, 30)),
    }),
    put(features({ build: 'child' }, acting), { at: [12, -148], k: 1.2 }),
    acting.hugs,
    put(acting.holdsFar, { at: far }),
    armTo([64, -110], far),
    put(acting.holdsNear, { at: near }),
    armTo([-58, -108], near),
  ];
}
