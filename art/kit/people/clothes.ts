/*
 * Draws clothes from a posed skeleton, so hems, sleeves and patterns follow the pose. The skirt
 * collects points around the waist and legs, takes their hull and hands the pattern a test that
 * drops marks far outside it. The upper garment merges body, sleeves and any tails into one
 * outline, then lays sash, neckline and chest drawing over it. Its body is drawn upright from the
 * hips at (0, 0) and then turned by the lean, while the arms arrive already posed.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { between, type Point } from '../../../src/rules/media/point.ts';
import { bone, box, type Form, join, oval, putForm, rounded } from '../form.ts';
import { add, go, hull, times } from '../geometry.ts';
import { darker } from '../paint.ts';
import { type Drawing, mark, mirrored, motif, type Part, put, shape, tint } from '../pen.ts';
import type { Who } from './cast.ts';
import { sleeve } from './limbs.ts';
import type { Build, Skeleton } from './skeleton.ts';

/** Whether a point, measured from the waist, lies near the garment. */
type IsOn = (point: Point) => boolean;

function grid(step: number, r: number, isOn: IsOn): Form {
  const middles = times(99, (i): Point => {
    // Eleven columns from -4 to 6 and nine rows from -1 to 7, with odd rows shifted half a step.
    // Row -1 shifts to the left, because -1 % 2 is -1 in JavaScript: at step 24 the first x is (-4
    // - 0.5) * 24 = -108.
    const [column, row] = [(i % 11) - 4, Math.floor(i / 11) - 1];
    return [(column + (row % 2) / 2) * step, row * step * 0.9];
  });
  return middles.filter(isOn).flatMap(([x, y]) => oval(x, y, r));
}

const PRINTS = {
  dots: (isOn: IsOn) => motif('white', grid(24, 4.2, isOn)),
  rings: (isOn: IsOn) => [motif('yellow', grid(40, 9.9, isOn)), motif('red', grid(40, 4.2, isOn))],
  zigzag: (isOn: IsOn) =>
    [44, 88, 132, 176].map(y => {
      const tips = times(22, (i): Point => [i * 14 - 108, y + (i % 2) * 11]);
      const seen = tips.filter(([x]) => isOn([x - 10, y]) || isOn([x + 10, y]));
      // One tip makes no line, so two are needed. The array turns into `x,y,x,y`, and SVG reads
      // the pairs after the first as lines.
      return seen.length > 1 && mark(`M${seen}`, 4, 'white');
    }),
  check: () =>
    tint(
      'white',
      join(
        ...times(9, i => box(i * 18 - 76, -10, 8, 110, 0)),
        ...times(6, i => box(-90, i * 18, 200, 8, 0)),
      ),
      0.35,
    ),
};

export type PrintName = keyof typeof PRINTS;

/** A skirt is the hull of the waist and the legs, so it follows every pose. */
export function skirt(who: Who, b: Build, { trunk, legs }: Skeleton, isCrossed = false): Part {
  const isLong = who.wears === 'wrapper';
  // The waist lies above the hem that upperGarment() uses, so the two overlap: with a torso of
  // 100, a dress has its waist at -46 and its hem at -42, a wrapper -30 and -20.
  const waistY = -b.torso * (who.wears === 'gown' ? 0.66 : who.wears === 'dress' ? 0.46 : 0.3);
  const isSeated = legs[0].thigh > 60;
  const flare = b.leg + (who.wears === 'dress' && !isSeated ? 20 : 9);
  const across = (p: Point, way: number, r: number) => [go(p, way + 90, r), go(p, way - 90, r)];
  const points = [-1, 1].flatMap((s): Point[] => [
    trunk([s * b.chest * 0.86, waistY]),
    [s * (b.hips + 5), 6],
  ]);
  // Seated, the legs run forwards, so this point behind the hips keeps the seat inside the hull.
  if (isSeated) points.push([-b.hips, b.leg + 6]);
  for (const { hip, knee, ankle, thigh, shin } of legs) {
    if (isCrossed)
      points.push(...across(between(hip, knee, 0.95), thigh, b.leg + 3), [0, knee[1] + 4]);
    else if (who.wears === 'dress' || who.wears === 'gown')
      points.push(...across(between(hip, knee, 0.88), thigh, flare));
    else
      points.push(
        ...across(knee, thigh, flare),
        ...across(between(knee, ankle, isLong ? 0.7 : 0.2), shin, flare),
      );
  }
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  const [left, right, bottom] = [Math.min(...xs) - 8, Math.max(...xs) + 8, Math.max(...ys) + 8];
  // Points come in measured from the waist, so waistY is added before the test against the bottom:
  // with a waist at -30 and a bottom at 120, marks go down to y 150.
  const isOn: IsOn = ([x, y]) => x > left && x < right && y > -8 && y + waistY < bottom;
  const hem = between(legs[1].knee, legs[1].ankle, 0.66);
  return shape(who.bottom ?? who.top, rounded(hull(points), 13), {
    shade: 9,
    inside: [
      who.print && put(PRINTS[who.print](isOn), { at: [0, waistY] }),
      isLong && mark(`M${trunk([b.hips * 0.6, waistY])}Q${legs[1].knee} ${add(hem, [-14, 14])}`),
    ],
  });
}

/** Shirt or blouse with both sleeves, and the neck in it. A gown's `tails` share its outline. */
export function upperGarment(who: Who, b: Build, bones: Skeleton, tails?: Part): Drawing {
  const { chest, torso: t } = b;
  const rot = bones.lean;
  const isTucked = who.wears !== 'shorts' && who.wears !== 'trousers';
  const hem = who.wears === 'dress' ? -t * 0.42 : isTucked ? -t * 0.2 : -5;
  const wide = who.wears === 'dress' || tails ? chest * 0.88 : b.hips + (isTucked ? -3 : 2);
  const body = `M-12 ${-t}Q${4 - chest} ${6 - t} ${-chest} ${28 - t}Q${3 - chest} ${hem - 22} ${-wide} ${hem}Q0 ${hem + 10} ${wide} ${hem}Q${chest} ${hem - 22} ${chest} ${28 - t}Q${chest - 4} ${6 - t} 12 ${-t}Z`;
  const flank = `M${-chest - 9} ${30 - t}L${9 - chest} ${30 - t}Q${8 - chest} ${hem - 10} ${18 - chest} ${hem + 9}L${-chest - 20} ${hem + 9}Z`;
  // The bone fills the gap between neck and shoulder. Sleeves are built from posed joints, so they
  // must not be turned by `rot` as the body is.
  const sleeves = bones.arms.map(joints =>
    join(
      bone(bones.trunk([0, 9 - t]), joints.shoulder, 13, b.arm + 2),
      sleeve(b, joints, who.puffed).cloth,
    ),
  );
  const stripe = (y: number) =>
    motif('white', `M-50 ${y}Q0 ${y + 10} 50 ${y}L50 ${y + 10}Q0 ${y + 20}-50 ${y + 10}Z`);
  const inside = put(
    [who.stripes && [stripe(-0.6 * t), stripe(-0.36 * t)], !tails && tint('#000', flank, 0.1)],
    { rot },
  );
  return [
    shape(who.top, join(putForm(body, { rot }), ...sleeves, tails?.form ?? []), {
      inside: [tails?.inside, inside],
    }),
    who.wears === 'wrapper' && put(sash(who.bottom ?? who.top, wide, hem), { rot }),
    put([neckline(who, t + hem), who.onChest], { at: bones.neck, rot }),
  ];
}

/**
 * The band keeps 7 above and 7 below the curve of the shirt's hem, so it hides where shirt and
 * skirt meet.
 */
function sash(paint: Colour, wide: number, hem: number): Drawing {
  const knot = join(oval(0, 0, 9), 'M-2 2Q-16 20-10 36Q4 24 4 4Z', 'M2 2Q18 12 20 28Q4 22 0 6Z');
  return [
    shape(
      paint,
      `M${-wide - 2} ${hem - 7}Q0 ${hem + 3} ${wide + 2} ${hem - 7}L${wide + 4} ${hem + 7}Q0 ${hem + 17} ${-wide - 4} ${hem + 7}Z`,
    ),
    put(shape(paint, knot), { at: [wide * 0.55, hem + 4] }),
  ];
}

/**
 * `length` runs from the neck to the hem and ends the front line: a torso of 100 with a hem at -20
 * gives 80, so the line stops at 82.
 */
function neckline(who: Who, length: number): Drawing {
  const wide = 'M-11-22L13-22Q12 0 23 5Q18 24 2 24Q-16 24-21 5Q-10 0-11-22Z';
  const close = 'M-11-22L13-22L14 1Q13 14 2 14Q-11 14-12 1Z';
  return [
    shape(darker(who.skin, 0.08), who.puffed ? wide : close),
    who.collar && put(mirrored(shape(who.collar, 'M1 13L12-2L21 3L14 21Z')), { at: [2, 0] }),
    who.collar && who.wears !== 'dress' && mark(`M3 16L4 ${length + 2}`, 1.8),
    who.beads && times(7, i => shape('red', oval(...go([1, 2], i * 24 - 72, 23), 3.4))),
  ];
}
