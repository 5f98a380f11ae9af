// People who are partly hidden: what is left out saves bytes and cannot stick out below its cover.

import { type Drawing, put, shape } from '../pen.ts';
import { CAST, type Who } from './cast.ts';
import { upperGarment } from './clothes.ts';
import { type HeadActing, head } from './head.ts';
import { dressedArm } from './limbs.ts';
import type { Acting } from './person.ts';
import { POSES, type Pose, type PoseName } from './poses.ts';
import { BUILDS, skeleton } from './skeleton.ts';

const whoIs = (name: keyof typeof CAST | Who): Who =>
  typeof name === 'string' ? CAST[name] : name;

/** Head and shoulders, for a window or a crowd; the middle of the head is 110 above (0, 0). */
export function bust(name: keyof typeof CAST | Who, acting: HeadActing = {}): Drawing {
  const who = whoIs(name);
  return [
    shape(who.top, 'M-54 0Q-58-60-16-66L16-66Q58-60 54 0Z'),
    put(head(who, acting), { at: [0, -110] }),
  ];
}

/** Without legs, behind a table or in mud; the hips are at (0, 0). */
export function waistUp(
  name: keyof typeof CAST | Who,
  poseName: PoseName = 'stand',
  acting: Acting = {},
): Drawing {
  const who = whoIs(name);
  const b = BUILDS[who.build];
  const pose: Pose = { ...POSES[poseName], ...acting };
  const bones = skeleton(b, pose);
  const farArm = dressedArm(who, b, bones.arms[1], acting.holdsFar);
  return [
    !pose.farInFront && farArm,
    upperGarment(who, b, bones),
    put(head(who, acting), bones.skull),
    put(acting.hugs, { at: bones.neck }),
    pose.farInFront && farArm,
    dressedArm(who, b, bones.arms[0], acting.holdsNear),
  ];
}
