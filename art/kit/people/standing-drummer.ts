import type { Colour } from '../../../src/rules/media/characters.ts';
import { type Drawing, put } from '../pen.ts';
import { drum } from '../things/instruments.ts';
import { stick } from '../things/tools.ts';
import type { CAST } from './cast.ts';
import { person } from './person.ts';

/** An adult with two sticks; the big drum stands 150 before him. */
export const standingDrummer = (who: keyof typeof CAST, paint?: Colour): Drawing => [
  put(drum(paint), { at: [150, 6], k: 1.35 }),
  person(who, 'hips', {
    face: 'happy',
    lean: 6,
    near: { at: [56, -232], hand: 'fist' },
    far: { at: [128, -340], hand: 'fist' },
    holdsNear: put(stick(), { rot: 116 }),
    holdsFar: put(stick(), { rot: 34 }),
  }),
];
