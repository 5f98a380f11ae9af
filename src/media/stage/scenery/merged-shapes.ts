import { path } from '../shapes.ts';

// The browser walks every element of the stage in every frame, moving or not. A landscape of hundreds
// of small shapes took half a frame's time, so those of one colour are joined into one path.

export type Spot = readonly [x: number, y: number, k: number];

export type Oval = readonly [x: number, y: number, rx: number, ry?: number];

export function ovals(parent: Element, list: readonly Oval[], fill: string, alpha?: number): void {
  path(parent, ovalsPath(list), fill, { 'fill-opacity': alpha });
}

/** They run clockwise. So must whatever is joined to them, or the overlap becomes a hole. */
export function ovalsPath(list: readonly Oval[]): string {
  const outlines = list.map(([x, y, rx, ry = rx]) => {
    const half = (toX: number) => `A${rx} ${ry} 0 0 1 ${toX} ${y}`;
    return `M${x - rx} ${y} ${half(x + rx)} ${half(x - rx)} Z`;
  });
  return outlines.join(' ');
}

/** One shape at many spots. Its path may hold absolute points only, each written "x y". */
export function copies(parent: Element, d: string, spots: readonly Spot[], fill: string): void {
  const outlines = spots.map(([x, y, k]) =>
    d.replace(/(-?[\d.]+) (-?[\d.]+)/g, (_, dx, dy) => `${x + k * dx} ${y + k * dy}`),
  );
  path(parent, outlines.join(' '), fill);
}

/** A disc of a drawing that stands at the spot. */
export function discAt([x, y, k]: Spot, [dx, dy, r]: Oval): Oval {
  return [x + k * dx, y + k * dy, k * r];
}
