// The four animals of the lesson screen. They walk upright, face right, and are 220 to 270 high.

import type { Colour } from '../../../src/rules/media/characters.ts';
import { EAGLE } from '../../../src/rules/media/mascots/eagle.ts';
import { ELEPHANT } from '../../../src/rules/media/mascots/elephant.ts';
import { LION_CUB } from '../../../src/rules/media/mascots/lion-cub.ts';
import { TORTOISE } from '../../../src/rules/media/mascots/tortoise.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import { bone, chain, fluff, join, oval, ovals } from '../form.ts';
import { add, go, heading, times } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import {
  cover,
  type Drawing,
  groundShadow,
  mark,
  mirrored,
  motif,
  put,
  shape,
  solid,
  tint,
} from '../pen.ts';
import { type Expression, eyesAndBrows, isSpeaking, mouthOf } from '../people/faces.ts';

/**
 * Hands, held things and the head belong to one group that leans about (0, 0) and sinks by 32 when
 * the friend sits. Points are given as for an upright, standing friend: a near hand at [-50, -66]
 * ends up at [-50, -34] on a sitting one.
 */
export interface FriendActing extends Expression {
  /** The soles are seen when they sit. */
  pose?: 'stand' | 'walk' | 'sit';
  /** Where the hands are, from where they stand. */
  near?: Point;
  /**
   * The far hand, like all of that arm, lies behind the body, so a point in front of the belly is
   * hidden.
   */
  far?: Point;
  /** Of the head; below 0 looks up. */
  tilt?: number;
  /** Of all above the feet, forwards. */
  lean?: number;
  /**
   * Its (0, 0) goes to the near hand, which is painted over it and so seems to grip it.
   */
  holdsNear?: Drawing;
  /**
   * Lies behind both the far arm and the body.
   */
  holdsFar?: Drawing;
  /** Before the body and under the hands. */
  hugs?: Drawing;
  /**
   * Its (0, 0) goes to the top of the head, and it turns with the tilt.
   */
  onHead?: Drawing;
  shadow?: boolean;
}

/**
 * What sets one friend apart from another; friend adds the arms, the legs and the pose. The
 * tortoises, the lion cub and the elephant are made this way, while the eagle is drawn by itself.
 */
interface Build {
  /**
   * The arms and legs take this colour slightly darker, so they stand out against the body.
   */
  skin: Colour;
  /** Both about the middle of the body, which is 88 above the ground. */
  behind?: Drawing;
  belly: Drawing;
  /** About the middle of the head. */
  head: Drawing;
  /**
   * Measured from the ground, unlike the belly and what is behind, which are measured from the
   * middle of the body.
   */
  headAt: Point;
  /** How far the top of the head is above its middle. */
  crown: number;
  /** Over the hands. */
  over?: Drawing;
}

const CREAM = '#FFF3D6';
/**
 * Seven points, 7 apart from x -12 to 30, that alternate between y and y + 9.
 */
const zigzag = (y: number, paint: Colour): Drawing =>
  mark(`M-12 ${y}L-5 ${y + 9}L2 ${y}L9 ${y + 9}L16 ${y}L23 ${y + 9}L30 ${y}`, 4, paint);

function friend(b: Build, acting: FriendActing): Drawing {
  const { pose = 'stand', near = [-50, -66], far = [62, -70], lean = 0 } = acting;
  const sits = pose === 'sit';
  const limb = darker(b.skin, 0.08);
  const reach = (shoulder: Point, hand: Point) => {
    // The elbow is halfway to the hand and then 9 lower, so even a straight reach sags a little.
    // From the shoulder [-36, -112] to the hand [-50, -66] the middle is [-43, -89] and the elbow
    // [-43, -80]. There is no greatest length: the arm stretches to wherever the hand is.
    const elbow = add(
      go(
        shoulder,
        heading(shoulder, hand),
        Math.hypot(hand[0] - shoulder[0], hand[1] - shoulder[1]) / 2,
      ),
      [0, 9],
    );
    return shape(
      limb,
      join(bone(shoulder, elbow, 11, 10), bone(elbow, hand, 10, 9), oval(...hand, 12)),
    );
  };
  // The leg ends a little behind and above the given point and the foot lies a little before it,
  // so the toes point right. The foot is 10 high on either side of its middle, so a point at y -10
  // sets the sole on the ground.
  const leg = (hip: Point, foot: Point, rot = 0) =>
    shape(
      limb,
      join(bone(hip, add(foot, [-4, -6]), 14, 13), oval(...add(foot, [6, 0]), 20, 10)),
      rot ? {} : {},
    );
  // The feet stay outside the leaning group, so they remain planted when the body tips forwards.
  // Sitting has no legs here, as the soles are drawn at the end.
  const feet: Drawing = sits
    ? []
    : pose === 'walk'
      ? [leg([18, -44], [50, -10]), leg([-16, -44], [-44, -10])]
      : [leg([20, -44], [26, -10]), leg([-18, -44], [-26, -10])];
  // Painted from back to front: the far hand and its load, the body, the head, what is hugged, and
  // last the near hand over it all. The hugged thing gets no place of its own, so it has to be
  // drawn where it belongs.
  const body = put(
    [
      b.behind && put(b.behind, { at: [0, -88] }),
      put(acting.holdsFar, { at: far }),
      reach([34, -112], far),
      shape(b.skin, oval(0, -86, 48, 54), { shade: 7 }),
      put(b.belly, { at: [0, -88] }),
      put([b.head, put(acting.onHead, { at: [0, -b.crown] })], { at: b.headAt, rot: acting.tilt }),
      acting.hugs,
      put(acting.holdsNear, { at: near }),
      reach([-36, -112], near),
    ],
    { rot: lean },
  );
  // The body's oval ends at y -32, since -86 + 54 = -32, so a sitting friend moves down by 32 to
  // touch the ground. The soles come last because they point towards us, in front of the belly.
  return [
    acting.shadow !== false && groundShadow(0, 76),
    feet,
    put(body, { at: [0, sits ? 32 : 0] }),
    sits &&
      [-36, 42].map(x => [
        shape(limb, oval(x, -18, 21, 22)),
        tint('white', oval(x, -16, 11, 12), 0.4),
      ]),
  ];
}

/**
 * One cheek is given and the other is its mirror image, so x is the distance from the middle of
 * the face.
 */
const blush = (x: number, y: number) => mirrored(tint('coral', oval(x, y, 9, 6), 0.3));

/** Dez the tortoise. */
export const dez = (acting: FriendActing = {}): Drawing =>
  tortoise(TORTOISE.colour as Colour, acting);

/** Dez's grandmother, with a headscarf and glasses. */
export const nneNne = (acting: FriendActing = {}): Drawing =>
  tortoise('#C6A877', acting, [
    shape(
      'purple',
      join(
        'M-40-24C-62-54-88-44-84-28C-72-16-54-18-40-24Z',
        'M-42-20C-74-18-86 4-74 12C-58 10-46-4-42-20Z',
      ),
    ),
    shape('purple', 'M-52-2C-64-46-30-66 0-66C34-66 58-46 48-14Q0-40-52-2Z', {
      shade: 5,
      inside: motif('cream', ovals('-36-26 -16-46 10-42 32-34 14-58', 4.5)),
    }),
    shape('gold', ovals('-46 18', 6)),
    mirrored(mark(oval(19, 0, 16, 15), 2.6)),
    mark('M-3-2Q0-5 3-2'),
  ]);

/**
 * What is worn joins the eyes and mouth in one group, after them, and so shares their shift and
 * scale; that keeps glasses on the eyes when either is changed.
 */
function tortoise(skin: Colour, acting: FriendActing, worn?: Drawing): Drawing {
  const shell = '#5E4127';
  // Seventeen points, 21 degrees apart from 8 to 344, at 0.86 and 1 of the radius by turns, which
  // makes a jagged ring. It is later stretched to 70 by 64 about the shell's centre, [-8, 2], and
  // so stays within the shell of 76 by 70. The points after the first in an M command are joined
  // by lines.
  const rim = times(17, i => go([0, 0], i * 21 + 8, i % 2 ? 1 : 0.86));
  return friend(
    {
      skin,
      behind: [
        shape(shell, oval(-8, 2, 76, 70), {
          shade: 7,
          inside: mark(`M${rim.map(([x, y]) => [x * 70 - 8, y * 64 + 2])}`, 4, '#E0B061'),
        }),
        shape(skin, bone([8, -40], [12, -72], 18, 17)),
      ],
      belly: [
        shape(CREAM, oval(8, 4, 32, 42)),
        mark('M-22-12Q8-4 38-12M-20 24Q8 32 36 24M8-38L8 46', 2.4, '#E0B061'),
      ],
      headAt: [12, -178],
      crown: 36,
      head: [
        shape(skin, oval(0, 0, 47, 40), { shade: 5 }),
        solid(ovals('-10-32 4-34 17-31', 4, 3), shell),
        put([blush(30, 20), eyesAndBrows(acting), put(mouthOf(acting), { at: [0, -9] }), worn], {
          at: [7, -4],
          k: 0.94,
        }),
      ],
    },
    acting,
  );
}

/** Ọdụm the lion cub. */
export function odum(acting: FriendActing = {}): Drawing {
  const skin = '#F2C230';
  const mane = '#B4581D';
  // The mane comes before the ears and the face, so it frames them, and a crown of 58 rests a hat
  // near its upper edge. When the cub is not speaking, the mouth is a line that hangs from the
  // nose, which is painted after it to cover the join.
  return friend(
    {
      skin,
      behind: [
        mark('M-34 34C-84 54-104 20-92-8', 8, darker(LION_CUB.colour as Colour, 0.1)),
        shape(mane, fluff(-92, -16, 14, 18, 6, 0.2)),
      ],
      belly: [shape(CREAM, oval(8, 8, 28, 34)), zigzag(4, mane)],
      headAt: [6, -178],
      crown: 58,
      head: [
        shape(mane, fluff(0, 0, 62, 60, 13, 0.12)),
        mirrored(shape(skin, oval(36, -36, 14))),
        shape(skin, oval(0, 2, 46, 43), { shade: 5 }),
        put(
          [
            eyesAndBrows(acting),
            shape(CREAM, oval(0, 27, 22, 16), { width: 2 }),
            isSpeaking(acting)
              ? put(mouthOf(acting), { at: [0, 2] })
              : mark('M0 22L0 29Q-5 36-11 31M0 29Q5 36 11 31'),
            solid('M-8 14L8 14L0 23Z', '#5A2A14'),
          ],
          { at: [7, -6], k: 0.96 },
        ),
      ],
    },
    acting,
  );
}

/** Enyi the elephant holds things with the tip of her trunk, too. */
export function enyi({
  trunk = [44, -112],
  inTrunk,
  ...acting
}: FriendActing & { trunk?: Point; inTrunk?: Drawing } = {}): Drawing {
  // The belly's zigzag takes the full colour, so it stays visible beside the lightened skin.
  const skin = lighter(ELEPHANT.colour as Colour, 0.22);
  const ear = [
    shape(skin, 'M30-20C44-72 108-62 104-4C102 44 60 62 32 26Z', { shade: 6 }),
    tint('#F6A79A', 'M42-14C54-50 92-46 90-4C88 30 62 42 42 18Z', 0.85),
  ];
  const at: Point = [4, -184];
  // The trunk's end is given from the ground, like a hand, but the trunk is drawn about the middle
  // of the head, so the head's place is taken off: [44, -112] becomes [40, 72]. The trunk
  // therefore misses the given point when the head is tilted.
  const tip: Point = [trunk[0] - at[0], trunk[1] - at[1]];
  // The least values make the trunk leave the face downwards and outwards before it turns to its
  // end. The resting tip [40, 72] gives a bend of [22, 30]; for a raised trunk at [120, -230] the
  // tip is [116, -46] and the bend about [52, 30], so it dips and then rises.
  const bend: Point = [Math.max(22, tip[0] * 0.45), Math.max(tip[1] * 0.35, 30)];
  // A speaking mouth is made smaller and moved to the left of the trunk, which would otherwise lie
  // over it. What the trunk holds is painted before it, so the tip covers it.
  return friend(
    {
      skin,
      behind: mark('M-44 20Q-70 30-72 54M-76 48L-72 58L-66 50', 4),
      belly: [shape(CREAM, oval(8, 10, 30, 34)), zigzag(6, ELEPHANT.colour as Colour)],
      headAt: at,
      crown: 42,
      head: [
        mirrored(ear),
        shape(skin, oval(0, 0, 52, 46), { shade: 5 }),
        put(
          [
            blush(34, 18),
            eyesAndBrows(acting),
            isSpeaking(acting)
              ? put(mouthOf(acting), { at: [-18, 2], k: 0.8 })
              : mark('M-24 30Q-16 38-6 36'),
          ],
          { at: [7, -14] },
        ),
        put(inTrunk, { at: tip }),
        shape(skin, chain(`9 20 ${bend} ${tip}`, 12, 8)),
        cover(skin, oval(9, 14, 12, 10)),
        mark(`M${bend[0] - 9} ${bend[1] - 8}L${bend[0] + 6} ${bend[1] - 14}`, 2),
      ],
    },
    acting,
  );
}

/**
 * Hangs from a root near (0, 0), so a turn swings it from the shoulder.
 */
const WING =
  'M-4-8C-30 2-40 44-30 92C-20 90-14 84-11 76C-6 88 4 88 9 78C16 80 22 74 22 64C30 40 24 0 10-8Z';

/** Ugo the eagle. `near` and `far` are the directions of his wings: 0 hangs down. */
export function ugoTheEagle({
  pose = 'stand',
  near = -14,
  far = 14,
  inBeak,
  ...acting
}: Expression & {
  pose?: 'stand' | 'fly';
  near?: number;
  far?: number;
  inBeak?: Drawing;
  tilt?: number;
  shadow?: boolean;
} = {}): Drawing {
  const green = EAGLE.colour as Colour;
  const paint = lighter(green, 0.1);
  const flies = pose === 'fly';
  // The two wings turn in opposite senses, so 96 for both spreads them to either side. `flip`
  // picks the sense and the lighter near colour; the shape itself is not mirrored. In flight the
  // wings are 1.4 times as large.
  const wing = (at: Point, way: number, flip: boolean) =>
    put([shape(flip ? paint : darker(paint, 0.1), WING), mark('M-11 76L-8 50M9 78L6 50', 2)], {
      at,
      rot: flip ? way : -way,
      k: flies ? 1.4 : 1,
    });
  // A bird that holds something keeps its beak shut even while it speaks, and the beak is painted
  // over the thing.
  const open = isSpeaking(acting) && !inBeak;
  const beak = open
    ? [
        shape('#F2A33A', 'M2 8L36 12Q30 30 6 26Z'),
        shape('#F2A33A', 'M-4 6Q18-10 42 6Q48 20 38 24Q34 12 2 14Z'),
      ]
    : shape('#F2A33A', 'M-4 6Q18-10 42 6Q50 24 38 30Q34 20 4 24Q-6 16-4 6Z');
  // The far wing lies behind the body and the near one over everything. A flying eagle has no
  // shadow, whatever the acting says, and draws its feet slightly closer together.
  return [
    !flies && acting.shadow !== false && groundShadow(0, 62),
    put(
      [
        shape('#86EFAC', 'M-30-56L-92-22L-78-14L-84-2L-62-4L-58 8L-14-30Z'),
        wing([34, -118], far, false),
        shape(
          'amber',
          join(
            ...(flies ? [-18, 16] : [-16, 20]).map(x =>
              join(
                bone([x, -40], [x, -8], 5, 4),
                ...[60, 90, 120].map(way => bone([x, -8], go([x, -8], way + 10, 22), 4, 3)),
              ),
            ),
          ),
        ),
        shape(paint, oval(0, -86, 46, 52), { shade: 7 }),
        shape(CREAM, oval(12, -78, 26, 32)),
        put(zigzag(0, green), { at: [4, -84] }),
        put(
          [
            shape(
              paint,
              'M-22-24Q-44-52-34-66Q-16-60-8-44Q-10-70 4-80Q16-66 14-44Q24-58 38-56Q40-38 24-26Z',
            ),
            shape(CREAM, oval(0, 0, 44, 41), { shade: 4 }),
            put(eyesAndBrows(acting), { at: [8, -8] }),
            put(inBeak, { at: [40, 22] }),
            beak,
          ],
          { at: [6, -170], rot: acting.tilt },
        ),
        wing([-34, -118], near, true),
      ],
      {},
    ),
  ];
}
