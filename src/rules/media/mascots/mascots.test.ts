/*
 * Checks the mirroring of paths by exact text, and the finished pictures by what they have in
 * common, so that a drawing can change without a change here.
 */
import { expect, it } from 'vitest';
import { DEZ_POSES, MASCOT_STATES, mascotPicture } from './mascot-def.ts';
import { MASCOT_DEFS } from './mascot-table.ts';
import { mirrorPath } from './outlines.ts';

// Numbers after the first pair of M still alternate x and y. In the second row -1.25 gives -1.2,
// because Math.round takes -12.5 up to -12.
it.each([
  ['M10 20 30 40 H50 V60 Z', 'M 190 20 170 40 H 150 V 60 Z'],
  ['m10 20 q1.25-2 3 4 h-5 v6', 'm -10 20 q -1.2 -2 -3 4 h 5 v 6'],
  ['M0 0 C1 2 3 4 5 6 S7 8 9 10 T11 12', 'M 200 0 C 199 2 197 4 195 6 S 193 8 191 10 T 189 12'],
  ['M10 0 A5 6 0 1 1 20 30 a5 6 0 0 0 7 8', 'M 190 0 A 5 6 0 1 0 180 30 a 5 6 0 0 1 -7 8'],
])('the mirror image of %s', (d, mirrored) => {
  expect(mirrorPath(d)).toBe(mirrored);
});

// Four mascots in five states make 20, and the five poses of the tortoise make 25.
it('the 25 pictures are all different and have no hole in their numbers', () => {
  const pictures = [
    ...Object.values(MASCOT_DEFS).flatMap(def => MASCOT_STATES.map(s => mascotPicture(def, s))),
    ...DEZ_POSES.map(pose => mascotPicture(MASCOT_DEFS.MASCOT_DEZ, 'IDLE', pose)),
  ];
  expect(new Set(pictures).size).toBe(25);
  expect(pictures.join('')).not.toMatch(/NaN|undefined/);
});

it('a state adds only its accent to a pose', () => {
  const dez = MASCOT_DEFS.MASCOT_DEZ;
  const alone = mascotPicture(dez, 'IDLE', 'tongue_th');
  // The tortoise has no accent for ACTION_CUE, so nothing is added.
  expect(mascotPicture(dez, 'ACTION_CUE', 'tongue_th')).toBe(alone);
  const celebrating = mascotPicture(dez, 'CELEBRATE', 'tongue_th');
  // Accents come last; without the pose, three stars remain.
  expect(celebrating.replace(alone, '').match(/<\w+/g)).toHaveLength(3);
});
