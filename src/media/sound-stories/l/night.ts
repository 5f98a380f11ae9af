import type { Point } from '../../../rules/media/point.ts';
import { lerp } from '../../../rules/media/timing.ts';
import { define } from '../../stage/definitions.ts';
import { circle, path, rect } from '../../stage/shapes.ts';
import { C, el, opacity, place, set } from '../../stage/stage.ts';

const DARK = '#1F2550';
const WARM = '#FFE08A';

/** Darkens whatever was drawn before it, except round a flame. */
export function night(world: Element) {
  // The hole is a gradient in the layer's own fill: a mask would be painted apart in every frame.
  const hole = define(world, 'radialGradient', { gradientUnits: 'userSpaceOnUse' });
  addStops(hole.node, DARK, [0, 0.25, 1]);
  const layer = rect(world, [-2000, -1000, 5280, 2800], hole.url, { 'data-layer': 'night' });
  path(world, 'M150 62 A46 46 0 1 0 192 128 A40 40 0 0 1 150 62 Z', C.moon);
  const shine = define(world, 'radialGradient');
  addStops(shine.node, WARM, [0.75, 0.22, 0]);
  const glow = circle(world, [0, 0, 100], shine.url);

  /** `lit` is how far the flame has caught and `lifted` how high it is held, both from 0 to 1. */
  return ([x, y]: Point, lit: number, lifted: number) => {
    set(hole.node, 'cx', x);
    set(hole.node, 'cy', y);
    // With a radius of 0 the last stop fills everything.
    set(hole.node, 'r', lit * lerp(170, 560, lifted));
    set(layer, 'fill-opacity', lerp(0.9, 0.62, lit * lifted));
    place(glow, x, y, lerp(1.1, 2.1, lifted));
    opacity(glow, lit);
  };
}

function addStops(gradient: Element, colour: string, opacities: readonly [number, number, number]) {
  for (const [index, offset] of [0, 0.55, 1].entries()) {
    el(gradient, 'stop', { offset, 'stop-color': colour, 'stop-opacity': opacities[index] });
  }
}
