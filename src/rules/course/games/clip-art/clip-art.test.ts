/*
 * Checks the SVG text of placed figures, two-picture cards and scenes, and that the catalogue
 * repeats no drawing. It compares strings only and measures nothing.
 */
import { expect, test } from 'vitest';
import { ART_FIGURES, artFigure, artPairScene, artScene } from './clip-art.ts';

/**
 * Must equal the ground colour of the scene code, or the checks that it is absent would pass
 * whatever is drawn.
 */
const GROUND = '#cfe8a9';

test.each([
  [[10, 20], 'translate(10 20)'],
  [[10, 20, 2], 'translate(10 20) scale(2)'],
  [[10, 20, 1, true], 'translate(10 20) scale(-1 1)'],
  [[10, 20, 1.5, true], 'translate(10 20) scale(-1.5 1.5)'],
] as const)('a figure placed with %j is moved, then sized and turned round', (place, transform) => {
  // Places with two or three entries leave the rest undefined, so artFigure's defaults of 1 and
  // false apply.
  const [x, y, scale, flip] = place;
  expect(artFigure('egg', x, y, scale, flip)).toContain(`transform="${transform}"`);
});

test('a two-picture card gives each figure the size at which it is told best', () => {
  // The egg has no scale of its own and gets 2.8; the bus is listed with 1.3.
  const card = artPairScene('egg', 'bus');
  expect(card).toContain('translate(80 100) scale(2.8)');
  expect(card).toContain('translate(240 100) scale(1.3)');
  expect(card).not.toContain(GROUND);
});

test('a scene stands on the ground unless it is told not to', () => {
  expect(artScene([])).toContain(GROUND);
  expect(artScene([], { sky: '#bfe4f6' })).toContain(GROUND);
  expect(artScene([], { ground: false })).not.toContain(GROUND);
});

test('no two names of the catalogue stand for one drawing', () => {
  const figures = Object.values(ART_FIGURES);
  expect(new Set(figures).size).toBe(figures.length);
});
