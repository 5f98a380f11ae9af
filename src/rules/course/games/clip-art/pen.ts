/** The dark grey of outlines, eyes and labels. */
export const ART_INK = '#2b2b2b';

/** The few strong colours that all drawings share. */
export const PAINT = {
  skin: '#8f5a3a',
  red: '#e04a3f',
  orange: '#f28c28',
  yellow: '#fcc93f',
  lime: '#9ccf5a',
  green: '#4fa852',
  forest: '#2f7d46',
  sky: '#bfe4f6',
  blue: '#3e8fd8',
  navy: '#2f4b8c',
  purple: '#8a5cc7',
  pink: '#f59db3',
  brown: '#8a5230',
  wood: '#c98b4d',
  sand: '#ecc58d',
  cream: '#fff3d6',
  white: '#ffffff',
  silver: '#c3cad1',
  grey: '#7c8691',
  coal: '#474c55',
} as const;

type Point = readonly [x: number, y: number];

/** Every outline at full size. */
export const OUTLINE = 3;

/** A filled shape with an outline. */
export function shape(fill: string, d: string): string {
  return `<path fill="${fill}" d="${d}"/>`;
}

/** A filled shape without an outline: shade, pattern, shine. */
export function patch(fill: string, d: string): string {
  return `<path fill="${fill}" stroke="none" d="${d}"/>`;
}

export function line(d: string, color?: string): string {
  return color ? `<path stroke="${color}" d="${d}"/>` : `<path d="${d}"/>`;
}

export function disc(fill: string, x: number, y: number, r: number): string {
  return `<circle fill="${fill}" cx="${x}" cy="${y}" r="${r}"/>`;
}

export function oval(fill: string, x: number, y: number, rx: number, ry: number): string {
  return `<ellipse fill="${fill}" cx="${x}" cy="${y}" rx="${rx}" ry="${ry}"/>`;
}

export function box(fill: string, x: number, y: number, w: number, h: number, r = 0): string {
  const corner = r ? ` rx="${r}"` : '';
  return `<rect fill="${fill}" x="${x}" y="${y}" width="${w}" height="${h}"${corner}/>`;
}

/** A round mark without an outline: an eye, a button, a seed. */
export function dot(x: number, y: number, r = 1.6, fill: string = ART_INK): string {
  return `<circle fill="${fill}" stroke="none" cx="${x}" cy="${y}" r="${r}"/>`;
}

export function turned(degrees: number, x: number, y: number, drawing: string): string {
  return `<g transform="rotate(${degrees} ${x} ${y})">${drawing}</g>`;
}

export function moved(x: number, y: number, drawing: string): string {
  return `<g transform="translate(${x} ${y})">${drawing}</g>`;
}

/** A drawing with its middle at (x, y); `flip` turns it to face the other way. */
export function placed(drawing: string, x: number, y: number, scale = 1, flip = false): string {
  const size = flip ? ` scale(${-scale} ${scale})` : scale === 1 ? '' : ` scale(${scale})`;
  return `<g transform="translate(${x} ${y})${size}"${outlineAt(scale)}>${drawing}</g>`;
}

/** Scaled up in full, outlines would swallow small things; they grow only half as fast. */
function outlineAt(scale: number): string {
  return scale === 1 ? '' : ` stroke-width="${Number((OUTLINE / Math.sqrt(scale)).toFixed(2))}"`;
}

/** The drawing with its mirror image, for whatever is the same on both sides. */
export function bothSides(drawing: string): string {
  return `${drawing}<g transform="scale(-1 1)">${drawing}</g>`;
}

/** Arms, legs, posts: an even band with round ends along the points. */
export function tube(fill: string, width: number, ...points: Point[]): string {
  const r = width / 2;
  const sides = points.map((_, i) => cornerOffset(points, i, r));
  const there = points.map(([x, y], i) => pair(x + sides[i]![0], y + sides[i]![1]));
  const back = points.map(([x, y], i) => pair(x - sides[i]![0], y - sides[i]![1])).reverse();
  const end = `A${r} ${r} 0 0 1 `;
  return shape(fill, `M${there.join('L')}${end}${back.join('L')}${end}${there[0]}Z`);
}

/** From a point of the band's middle line to its left edge, mitred where the line bends. */
function cornerOffset(points: readonly Point[], i: number, r: number): Point {
  const before = normal(points[i - 1] ?? points[i]!, points[i - 1] ? points[i]! : points[i + 1]!);
  const after = points[i + 1] ? normal(points[i]!, points[i + 1]!) : before;
  const x = before[0] + after[0];
  const y = before[1] + after[1];
  const reach = (2 * r) / (x * x + y * y);
  return [x * reach, y * reach];
}

function normal([x1, y1]: Point, [x2, y2]: Point): Point {
  const length = Math.hypot(x2 - x1, y2 - y1);
  return [(y2 - y1) / length, (x1 - x2) / length];
}

function pair(x: number, y: number): string {
  return `${Number(x.toFixed(1))} ${Number(y.toFixed(1))}`;
}
