import { ART_FIGURES, type ArtFigureName } from './figures.ts';
import { ART_INK, OUTLINE, placed } from './pen.ts';

export { ART_FIGURES, ART_INK };

const DEFAULT_SKY = '#fdf6e3';
const GROUND = '#cfe8a9';

/** How large a figure stands on a two-picture card; every other one is drawn at 2.8. */
export const PAIR_SCALES: Readonly<Partial<Record<ArtFigureName, number>>> = {
  bus: 1.3,
  tree: 1.6,
  house: 1.3,
  school: 1.1,
  desk: 1.8,
  map: 2.2,
  rain: 2.4,
  cat: 2,
  dog: 2,
  pot: 2.2,
  sun: 2.3,
  van: 2,
  ship: 2,
  web: 2.4,
};

export interface SceneOptions {
  readonly sky?: string;
  readonly ground?: boolean;
}

/** One figure as SVG text, its middle at (x, y); `flip` turns it to face the other way. */
export function artFigure(
  name: ArtFigureName,
  x: number,
  y: number,
  scale = 1,
  flip = false,
): string {
  return placed(ART_FIGURES[name], x, y, scale, flip);
}

/** A short fixed label; it must hold no markup characters. */
export function artText(text: string, x: number, y: number, size = 48): string {
  return (
    `<text x="${x}" y="${y}" font-family="sans-serif" font-weight="bold" font-size="${size}" ` +
    `text-anchor="middle" fill="${ART_INK}" stroke="none">${text}</text>`
  );
}

/** A whole picture of 320 by 200 units; later parts lie on top. */
export function artScene(parts: readonly string[], options: SceneOptions = {}): string {
  const { sky = DEFAULT_SKY, ground = true } = options;
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 200">' +
    `<rect width="320" height="200" fill="${sky}"/>` +
    (ground ? `<rect y="162" width="320" height="38" fill="${GROUND}"/>` : '') +
    `<g fill="none" stroke="${ART_INK}" stroke-width="${OUTLINE}" stroke-linecap="round" ` +
    `stroke-linejoin="round">${parts.join('')}</g></svg>`
  );
}

/** Two pictures side by side, to choose between. */
export function artPairScene(a: ArtFigureName, b: ArtFigureName): string {
  const divider = '<path d="M160 30V170" stroke="#bbb" stroke-width="2"/>';
  return artScene([pairFigure(a, 80), divider, pairFigure(b, 240)], { ground: false });
}

function pairFigure(name: ArtFigureName, x: number): string {
  return artFigure(name, x, 100, PAIR_SCALES[name] ?? 2.8);
}
