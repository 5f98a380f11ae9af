import { type Attributes, el, INK, STYLE } from './stage.ts';

/** The group of one thing: its shapes get an ink outline in the line style and none in the soft one. */
export function outlined(parent: Element, width = 4): SVGGElement {
  return el(parent, 'g', {
    stroke: STYLE.soft ? 'none' : INK,
    'stroke-width': width,
    'stroke-linecap': 'round',
    'stroke-linejoin': 'round',
  });
}

/** The colour of a detail that is only a line. Without one it would vanish in the soft style. */
export function lineColour(whenSoft: string): string {
  return STYLE.soft ? whenSoft : INK;
}

export function path(parent: Element, d: string, fill: string, more?: Attributes) {
  return el(parent, 'path', { d, fill, ...more });
}

/** A path without a fill, with round ends. */
export function line(parent: Element, d: string, stroke: string, width: number, more?: Attributes) {
  return el(parent, 'path', {
    d,
    fill: 'none',
    stroke,
    'stroke-width': width,
    'stroke-linecap': 'round',
    'stroke-linejoin': 'round',
    ...more,
  });
}

export function circle(
  parent: Element,
  [cx, cy, r]: readonly [cx: number, cy: number, r: number],
  fill: string,
  more?: Attributes,
) {
  return el(parent, 'circle', { cx, cy, r, fill, ...more });
}

export function ellipse(
  parent: Element,
  [cx, cy, rx, ry]: readonly [cx: number, cy: number, rx: number, ry: number],
  fill: string,
  more?: Attributes,
) {
  return el(parent, 'ellipse', { cx, cy, rx, ry, fill, ...more });
}

export type Box = readonly [x: number, y: number, width: number, height: number, corner?: number];

export function rect(parent: Element, box: Box, fill: string, more?: Attributes) {
  const [x, y, width, height, rx] = box;
  return el(parent, 'rect', { x, y, width, height, rx, fill, ...more });
}

/** The soft oval under whatever stands on the ground. The line style has none. */
export function groundShadow(parent: Element, oval: Parameters<typeof ellipse>[1], opacity = 0.13) {
  if (STYLE.soft) ellipse(parent, oval, '#000', { 'fill-opacity': opacity, stroke: 'none' });
}
