/*
 * Tests the drawings with a real document: one test measures each figure on its half of a card,
 * the other parses it as an SVG file. Failing names are collected, so one run shows them all.
 */
import { expect, test } from 'vitest';
import { ART_FIGURES, artFigure, artScene, PAIR_SCALES } from './clip-art.ts';
import type { ArtFigureName } from './figures.ts';
import { OUTLINE } from './pen.ts';

// A grown-up and a stretch of water are drawn for scenes, not for two-picture cards.
const names = (Object.keys(ART_FIGURES) as ArtFigureName[]).filter(
  name => name !== 'adult' && name !== 'water',
);

test('every figure fits its half of a two-picture card', () => {
  const host = document.createElement('div');
  // getBBox needs a rendered element, so the host has to be in the page while measuring.
  document.body.append(host);
  const tooLarge = names.filter(name => {
    const parts = [artFigure(name, 80, 100, PAIR_SCALES[name] ?? 2.8)];
    host.innerHTML = artScene(parts, { ground: false });
    const { x, y, width, height } = host.querySelector('g')!.getBBox();
    // The box leaves out the stroke, so OUTLINE is added on each side before comparing with the
    // 160 by 200 half.
    const [left, top] = [x - OUTLINE, y - OUTLINE];
    return left < 0 || top < 0 || x + width + OUTLINE > 160 || y + height + OUTLINE > 200;
  });
  host.remove();
  expect(tooLarge).toEqual([]);
});

test('every figure can stand alone as a picture file', () => {
  const broken = names.filter(name => {
    const picture = artScene([artFigure(name, 160, 100)]);
    // The strict XML parser reports bad markup as a parsererror element instead of throwing;
    // innerHTML would accept much of it silently.
    const document = new DOMParser().parseFromString(picture, 'image/svg+xml');
    return document.querySelector('parsererror') !== null;
  });
  expect(broken).toEqual([]);
});
