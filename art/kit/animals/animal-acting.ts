import type { Point } from '../../../src/rules/media/point.ts';
import { type Drawing, mark, shape, solid } from '../pen.ts';
import type { EyeKind } from '../people/eyes.ts';

/** Animals face right and stand on (0, 0), at the scale of the people. */
export interface AnimalActing {
  eyes?: EyeKind;
  gaze?: Point;
  mouth?: 'shut' | 'open' | 'lick';
  /** Lies under the head, with its (0, 0) in the mouth. */
  inMouth?: Drawing;
  /** False for an animal that is not on the ground. */
  shadow?: boolean;
}

/** A muzzle's mouth, seen from the side; its corner is at (0, 0). */
export function muzzleMouth({ mouth, eyes }: AnimalActing): Drawing {
  if ((mouth ?? (eyes === 'wide' ? 'open' : 'shut')) === 'open')
    return solid('M2 6Q14-4 29 5Q16 17 2 6Z', '#5A1E14');
  return [
    mouth === 'lick' && shape('#E8747C', 'M12 7C12 36 40 34 27 6Z', { width: 4 }),
    mark('M0 0Q12 10 29 5', 2.4),
  ];
}
