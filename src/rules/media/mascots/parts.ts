import { mirrorPath, starPath } from './outlines.ts';

// What all four mascots are made of, as SVG text. The group around them sets the outline.

export const OUTLINE = '#1d1a2e';
export const CREAM = '#fff3d6';
export const WHITE = '#ffffff';
export const DARK = '#1d140e';
export const BLUSH = '#f4978e';
export const TONGUE = '#e0605a';

export const BARE = ' stroke="none"';
export const THIN = ' stroke-width="3"';

export function shape(fill: string, d: string, look = ''): string {
  return `<path fill="${fill}" d="${d}"${look}/>`;
}

export function line(d: string, colour = OUTLINE): string {
  return shape('none', d, `${THIN} stroke="${colour}"`);
}

/** A path of the left half together with its mirror image. */
export function both(d: string): string {
  return `${d} ${mirrorPath(d)}`;
}

export function oval(fill: string, x: number, y: number, rx: number, ry = rx, look = ''): string {
  return `<ellipse fill="${fill}" cx="${x}" cy="${y}" rx="${rx}" ry="${ry}"${look}/>`;
}

/** Draws at x and at its mirror image. */
export function pair(x: number, draw: (x: number) => string): string {
  return draw(x) + draw(200 - x);
}

export type Limb = readonly [x: number, y: number, rx: number, ry: number, angle: number];

export function limb(fill: string, [x, y, rx, ry, angle]: Limb): string {
  return oval(fill, x, y, rx, ry, ` transform="rotate(${angle} ${x} ${y})"`);
}

export function mirrored([x, y, rx, ry, angle]: Limb): Limb {
  return [200 - x, y, rx, ry, -angle];
}

export function limbs(fill: string, left: Limb): string {
  return limb(fill, left) + limb(fill, mirrored(left));
}

export function openEye(x: number, y: number, dx: number, dy: number): string {
  return (
    oval(WHITE, x, y, 7, 8.5, ' stroke-width="2.5"') +
    oval(DARK, x + dx, y + dy, 4.2, 4.2, BARE) +
    oval(WHITE, x + dx + 1.5, y + dy - 1.5, 1.5, 1.5, BARE)
  );
}

/** Both pupils move the same way. With `dx` 0 they look at the watcher. */
export function openEyes(x: number, y: number, dx = 1, dy = 1): string {
  return pair(x, at => openEye(at, y, dx, dy));
}

export function dotEyes(x: number, y: number): string {
  return pair(
    x,
    at => oval(DARK, at, y, 5.5, 7, BARE) + oval(WHITE, at + 1.8, y - 2.5, 2, 2, BARE),
  );
}

export function happyEye(x: number, y: number): string {
  return shape('none', `M${x - 7} ${y + 2} q7 -11 14 0`);
}

export function happyEyes(x: number, y: number): string {
  return pair(x, at => happyEye(at, y));
}

export function cheeks(x: number, y: number): string {
  return pair(x, at => oval(BLUSH, at, y, 6, 6, BARE));
}

/** A laughing mouth that hangs from the height y. */
export function openMouth(y: number, half: number, depth: number): string {
  const bottom = y + depth;
  const mouth = `M${100 - half} ${y} H${100 + half} Q${100 + half} ${bottom} 100 ${bottom} Q${100 - half} ${bottom} ${100 - half} ${y} Z`;
  return shape(DARK, mouth, THIN) + oval(TONGUE, 100, bottom - 4, half / 2, 3.2, BARE);
}

export function zigzag(y: number, colour: string): string {
  return line(`M85 ${y} l5 6 l5 -6 l5 6 l5 -6 l5 6 l5 -6`, colour);
}

export function soundLines(x: number, y: number): string {
  return line(`M${x} ${y - 8} q7 8 0 16 M${x + 8} ${y - 15} q13 15 0 30`);
}

/** Numbered, so that they can pop up one after the other. */
export const STARS = [starPath(26, 26, 12), starPath(156, 14, 9), starPath(184, 40, 10)]
  .map((d, index) => shape('#eab308', d, `${THIN} data-star="${index + 1}"`))
  .join('');
