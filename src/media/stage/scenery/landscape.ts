/*
 * Draws the landscape in three parts that go on separate layers: far hills, near hills with trees,
 * and the ground with its bushes and small growth. Heights follow the horizon, except for the
 * large tufts and flowers at the front, which have fixed places. The scatter comes from seeded
 * generators, so the number and order of `next` calls are part of the layout: one call more shifts
 * whatever is drawn from that generator afterwards.
 */
import { DEGREE } from '../../../rules/media/point.ts';
import { rng } from '../../../rules/media/timing.ts';
import { verticalGradient } from '../definitions.ts';
import { line, path, rect } from '../shapes.ts';
import type { BackdropTheme } from './backdrop-themes.ts';
import { copies, discAt, type Oval, ovals, type Spot } from './merged-shapes.ts';

// Everything reaches far beyond the stage, so that no camera finds an edge. The seeds are fixed: the
// stories place their things between these trees and bushes.

const TREE_XS = [-420, -170, 40, 92, 395, 445, 760, 1215, 1262, 1520, 1790];
/**
 * The root lies at y 0 and the tip at -29, so a larger scale grows the tuft upwards from its spot.
 */
const TUFT =
  'M-14 0 Q-12 -12 -17 -20 Q-5 -13 -5 -4 Q-3 -20 2 -29 Q8 -17 5 -5 Q9 -15 18 -19 Q13 -9 14 0 Z';
const PETAL_COLOURS = ['#FF8FB1', '#FFFFFF', '#FF8A3D'];
/**
 * Neighbouring petals have their middles about 8.2 apart and a radius of 5, so they overlap into
 * one flower.
 */
const PETALS = [0, 72, 144, 216, 288].map(
  (angle): Oval => [7 * Math.cos(angle * DEGREE), 7 * Math.sin(angle * DEGREE), 5],
);

export function drawFarHills(layer: Element, horizon: number, { far }: BackdropTheme): void {
  hills(layer, far, { base: horizon - 70, height: 46, step: 380, seed: 11 });
}

export function drawNearHills(layer: Element, horizon: number, theme: BackdropTheme): void {
  hills(layer, theme.mid, { base: horizon - 22, height: 30, step: 290, seed: 23 });
  const next = rng(5);
  // The first draw sets the height and the second the scale. If both give 0.5, the tree stands at
  // horizon - 29 with scale 0.82.
  const trees = TREE_XS.map((x): Spot => [x, horizon - 22 - 14 * next(), 0.62 + 0.4 * next()]);
  copies(layer, 'M-6 6 L-3 -44 L4 -44 L7 6 Z', trees, '#9A6A45');
  // Each tone is laid over all trees before the next one, as one path for each colour.
  discs(layer, trees, [0, -66, 34], theme.tree[0]);
  discs(layer, trees, [-7, -73, 27], theme.tree[1]);
  discs(layer, trees, [-14, -82, 13], theme.tree[2]);
}

export function drawGround(layer: Element, horizon: number, theme: BackdropTheme): void {
  // The bushes have their middles below the horizon and must come first: the ground then covers
  // their lower parts and leaves only the tops in view.
  bushes(layer, horizon, theme);
  rect(
    layer,
    [-2000, horizon + 2, 5280, 1600],
    verticalGradient(layer, horizon, 730, theme.ground),
  );
  line(layer, `M-2000 ${horizon + 4} H3300`, '#FFFFFF', 4, { 'stroke-opacity': 0.35 });
  const track = `M-40 ${horizon + 66} q200 -16 400 0 t400 0 t580 0`;
  line(layer, track, '#FFFFFF', 9, { 'stroke-opacity': 0.22 });

  const next = rng(17);
  const grass: Spot[] = [];
  const pebbles: Oval[] = [];
  for (let column = -600; column < 1900; column += 118) {
    const x = column + 70 * next();
    grass.push([x, horizon + 8 + 6 * next(), 0.55 + 0.35 * next()]);
    pebbles.push([x + 55, horizon + 42 + 70 * next(), 7 + 7 * next(), 3 + 2 * next()]);
  }
  copies(layer, TUFT, grass, theme.tuft);
  ovals(layer, pebbles, '#000', 0.09);

  // biome-ignore format: a table.
  const tufts: Spot[] = [[24, 718, 2.1], [112, 730, 1.5], [1180, 728, 1.6], [1262, 716, 2.2]];
  copies(layer, TUFT, tufts, theme.bush[0]);
  // biome-ignore format: a table.
  const flowers: Spot[] = [
    [66, 694, 1.1], [142, 710, 0.9], [1150, 705, 0.9], [1226, 686, 1.15],
    [250, horizon + 20, 0.6], [905, horizon + 26, 0.6], [1075, horizon + 16, 0.55],
  ];
  for (const [turn, colour] of PETAL_COLOURS.entries()) {
    // Deals the flowers out in turn: the first colour gets those at index 0, 3 and 6, the second 1
    // and 4, the third 2 and 5.
    const spots = flowers.filter((_, index) => index % PETAL_COLOURS.length === turn);
    ovals(
      layer,
      spots.flatMap(spot => PETALS.map(petal => discAt(spot, petal))),
      colour,
    );
  }
  // Comes after the petals, as it has to cover their inner ends.
  discs(layer, flowers, [0, 0, 4], '#FFC93C');
}

function hills(
  layer: Element,
  colours: readonly string[],
  { base, height, step, seed }: Record<'base' | 'height' | 'step' | 'seed', number>,
): void {
  const next = rng(seed);
  let d = `M-2000 ${base}`;
  for (let x = -2000; x < 3300; x += step) {
    // This is the control point of a quadratic curve, which rises only about half as far. With
    // height 46 and a draw of 0.5 it lies 55.2 above the base, and the hill peaks at roughly 28.
    const crest = base - height * (0.5 + 1.4 * next());
    d += ` Q${x + step / 2} ${crest} ${x + step} ${base + 0.35 * height * (next() - 0.5)}`;
  }
  path(layer, `${d} V1900 H-2000 Z`, verticalGradient(layer, base - height, base + 110, colours));
}

function bushes(layer: Element, horizon: number, { bush }: BackdropTheme): void {
  const next = rng(9);
  const spots: Spot[] = [];
  for (let column = -640; column < 1960; column += 74) {
    // The third number is the bush's radius. It serves as the scale of the discs below, which are
    // therefore given in parts of that radius.
    spots.push([column + 30 * next(), horizon + 6 + 10 * next(), 22 + 24 * next()]);
  }
  // For a bush of radius 30 the dark disc lies 22.5 to the right and 6 down, with radius 21.6.
  discs(layer, spots, [0.75, 0.2, 0.72], bush[0]);
  discs(layer, spots, [0, 0, 1], bush[1]);
  discs(layer, spots, [-0.25, -0.28, 0.58], bush[2], 0.85);
}

function discs(layer: Element, spots: readonly Spot[], disc: Oval, fill: string, alpha?: number) {
  ovals(
    layer,
    spots.map(spot => discAt(spot, disc)),
    fill,
    alpha,
  );
}
