// A head is 100 wide, about its middle, turned a little to the right.

import { join, oval } from '../form.ts';
import { pointsOf } from '../geometry.ts';
import { HAIR } from '../paint.ts';
import { type Drawing, mark, put, shape, solid } from '../pen.ts';
import type { Who } from './cast.ts';
import { type Expression, features } from './faces.ts';
import { curls, HAIR_HEIGHT, HAIR_STYLES } from './hair.ts';

const SKULL = 'M-48-8C-48-38-28-52 0-52C28-52 48-38 48-8C54 26 34 48 5 48C-28 48-51 26-48-8Z';

const BEARD = 'M-44 8C-46 42-24 58 5 58C34 58 52 40 49 10C42 30 30 44 7 44C-16 44-34 30-44 8Z';

export interface HeadActing extends Expression {
  /** How far the features lie to the right: 0 looks at us, 7 is usual, 14 the most. */
  turn?: number;
  /** Sits on the brow; null takes off the hat that somebody usually wears. */
  hat?: Drawing | null;
  /** Stands on top of the hair. */
  onHead?: Drawing;
  /** Lies over the face, measured from its middle; the mouth is at (8, 32). */
  onFace?: Drawing;
}

export function head(who: Who, acting: HeadActing = {}): Drawing {
  const hat = acting.hat === undefined ? who.hat : acting.hat;
  // Tall hair would stick out of a hat.
  const style = hat && (who.hair === 'twists' || who.hair === 'puff') ? 'short' : who.hair;
  const [behind, over] = HAIR_STYLES[style](who.trim ?? 'yellow', who.old === true);
  const beard = who.hair === 'grey' ? 'zinc' : HAIR;
  return [
    behind,
    shape(who.skin, oval(46, 8, 8, 10)),
    who.earrings && shape('yellow', oval(47, 22, 4)),
    shape(who.skin, join(SKULL, oval(-49, 8, 9, 11)), { shade: 4 }),
    mark('M-47 4Q-54 3-51 13', 1.8),
    who.earrings && shape('yellow', oval(-51, 24, 4)),
    who.beard && [shape(beard, BEARD), curls(pointsOf('-30 38 -16 48 4 52 24 48 38 37'))],
    over,
    put(
      [
        features(who, acting),
        who.moustache && solid('M1 21Q-12 18-20 29Q-8 28 1 25Q10 28 22 29Q14 18 1 21Z', beard),
      ],
      { at: [acting.turn ?? 7, 0] },
    ),
    put(hat ?? undefined, { at: [0, -32] }),
    put(acting.onHead, { at: [0, -HAIR_HEIGHT[style]] }),
    acting.onFace,
  ];
}
