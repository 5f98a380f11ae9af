/*
 * Checks how a scene's actors are placed and how forms become path data. The scene tests read the
 * parts that `actorsOf` returns, without writing any SVG; the last test reads the steps from
 * `pathData`.
 */
import { expect, test } from 'vitest';
import { box, oval, putForm } from './form.ts';
import { pathData } from './path-data.ts';
import { type Actor, partsOf, shape } from './pen.ts';
import { actorsOf } from './scene.ts';

const block = (x: number, y: number, paint: 'red' | 'blue' = 'red'): Actor => [
  x,
  y,
  1,
  shape(paint, box(-40, -40, 80, 80, 0)),
];
const cornersOf = (drawing: Parameters<typeof partsOf>[0]) =>
  partsOf(drawing).map(({ paint, form }) => [paint, form[0]!.points[0]]);

test('a close-up brings its point to the middle, leaves out what it no longer shows and moves nothing fixed', () => {
  const { front } = actorsOf({
    says: '',
    place: 'day',
    closeUp: [300, 200, 2],
    fixed: [block(850, 250, 'blue')],
    cast: [block(300, 200), block(700, 200)],
  });
  // Twice as large about [300, 200] means a shift of [-120, -40]. The first red block lands on the
  // middle, [480, 360], and the second on x 1280, where its left edge at 1200 is off the page.
  expect(cornersOf(front)).toEqual([
    ['blue', [810, 210]],
    ['red', [480 - 80, 360 - 80]],
  ]);
});

test.each([
  ['nobody', [], true],
  ['somebody at the lower left', [block(80, 680)], true],
  ['somebody in both corners', [block(80, 680), block(880, 680)], false],
  ['somebody above them', [block(80, 300), block(880, 300)], true],
])('with %s a thing lies in front: %3$s', (_, cast, isThere) => {
  const near = partsOf(actorsOf({ says: '', place: 'yard', cast }).near);
  expect(near.length > 0).toBe(isThere);
  // Only a cast of one, at the lower left, has to push the near thing into the right half.
  const xs = near.flatMap(({ form }) => form.flatMap(({ points }) => points.map(([x]) => x)));
  if (cast.length === 1) expect(Math.min(...xs)).toBeGreaterThan(480);
});

test('an oval keeps its size and slant when it is written as an arc, and a box its corners', () => {
  const slanted = putForm(oval(0, 0, 40, 20), { rot: 30 });
  // Path data is written on a finer scale, so radii of 40 and 20 come out as 50 and 25.
  expect(pathData(slanted).steps).toMatch(/^a50 25 30 1 [01][ -]\d[ -]\d+z$/);
  expect(pathData(box(0, 0, 40, 20, 0)).steps).not.toContain('a');
});
