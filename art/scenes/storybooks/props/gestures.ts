import type { Acting } from '../../../kit/people/person.ts';

export const CHIN_IN_HANDS: Acting = {
  farInFront: true,
  near: { toFace: [-32, 58], hand: 'rest', way: 196, upper: -14, thumbDown: true },
  far: { toFace: [42, 58], hand: 'rest', way: 164, upper: 24 },
};

/** The elbows go out, so that a child's short arms leave the face free. */
export const HANDS_ON_HEAD: Acting = {
  farInFront: true,
  near: { toFace: [-68, -10], hand: 'open', way: 156, upper: -112 },
  far: { toFace: [68, -10], hand: 'open', way: 204, upper: 112 },
};
