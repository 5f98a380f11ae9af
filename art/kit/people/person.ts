import { oval } from '../form.ts';
import { type Drawing, groundShadow, put, shape } from '../pen.ts';
import { CAST, type Who } from './cast.ts';
import { skirt, upperGarment } from './clothes.ts';
import { type HeadActing, head } from './head.ts';
import { dressedArm, dressedLeg, type Shoe } from './limbs.ts';
import { POSES, type Pose, type PoseName } from './poses.ts';
import { BUILDS, skeleton } from './skeleton.ts';

/** What is given here takes the place of the pose's own. */
export interface Acting extends Partial<Pose>, HeadActing {
  /** Takes both arms from another pose: `person('ada', 'floor', { arms: 'clap' })`. */
  arms?: PoseName;
  /** Lies under the hand, with its (0, 0) in the grip. */
  holdsNear?: Drawing;
  holdsFar?: Drawing;
  /** Before the chest and under the near arm, measured from the neck. */
  hugs?: Drawing;
  /** Behind the body, measured from the neck. */
  onBack?: Drawing;
  shoes?: readonly [near: Shoe, far: Shoe];
  /** False for somebody who is not on the ground. */
  shadow?: boolean;
}

/** A person faces right and stands on (0, 0). The skeleton is solved first, then dressed. */
export function person(
  name: keyof typeof CAST | Who,
  poseName: PoseName = 'stand',
  acting: Acting = {},
): Drawing {
  const who: Who = typeof name === 'string' ? CAST[name] : name;
  const b = BUILDS[who.build];
  const { near, far, farInFront }: Pose = POSES[acting.arms ?? poseName];
  const pose: Pose = { ...POSES[poseName], near, far, farInFront, ...acting };
  const bones = skeleton(b, { ...pose, lean: (pose.lean ?? 0) + (who.stoop ?? 0) });
  const [nearShoe, farShoe] =
    acting.shoes ?? (pose.lying ? ['bare', 'bare'] : ['slipper', 'slipper']);
  const farArm = dressedArm(who, b, bones.arms[1], acting.holdsFar);
  const hasSkirt = who.wears !== 'shorts' && who.wears !== 'trousers';
  const cloth = hasSkirt ? skirt(who, b, bones, pose.crossed) : undefined;
  const body = [
    put(acting.onBack, { at: bones.neck, rot: bones.lean }),
    !pose.farInFront && farArm,
    !hasSkirt && shape(who.bottom ?? who.top, oval(0, pose.crossed ? 10 : -2, b.hips, b.leg + 3)),
    dressedLeg(who, b, bones.legs[1], farShoe, pose.crossed ? -1 : undefined),
    dressedLeg(who, b, bones.legs[0], nearShoe, pose.crossed ? 1 : undefined),
    who.wears === 'gown'
      ? upperGarment(who, b, bones, cloth)
      : [cloth, upperGarment(who, b, bones)],
    put(head(who, acting), bones.skull),
    put(acting.hugs, { at: bones.neck }),
    pose.farInFront && farArm,
    dressedArm(who, b, bones.arms[0], acting.holdsNear),
  ];
  const k = who.size ?? 1;
  const shadow = pose.lying
    ? groundShadow(-20, b.torso * 1.9)
    : pose.crossed
      ? groundShadow(0, b.hips * 2.7)
      : groundShadow(8, b.hips * 2.2);
  return [
    acting.shadow !== false && put(shadow, { k }),
    put(
      body,
      pose.lying ? { at: [0, -k * (b.hips + 8)], rot: -90, k } : { at: [0, -k * bones.height], k },
    ),
  ];
}
