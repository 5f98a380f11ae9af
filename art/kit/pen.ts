// A part has a form and a role; the role alone decides how it looks in colour and in line.

import type { Colour } from '../../src/rules/media/characters.ts';
import { type Form, form, mapForm, oval, type Path } from './form.ts';
import { type Placing, placing, pointsOf } from './geometry.ts';
import { INK } from './paint.ts';

export interface Part {
  role: 'shape' | 'cover' | 'tint' | 'motif' | 'solid' | 'mark';
  paint: Colour;
  form: Form;
  /** Of the line or the outline. */
  width?: number;
  opacity?: number;
  /** The width of the shadow at the lower left. */
  shade?: number;
  /** Clipped to the form. */
  inside?: Drawing;
}

/** Parts from back to front, nested at will; what is false or undefined is left out. */
export type Drawing = Part | false | undefined | readonly Drawing[];

/** A thing that others can be in: they are drawn between its halves. */
export interface Halves {
  back: Drawing;
  front: Drawing;
}

type Extras = Pick<Part, 'width' | 'opacity' | 'shade' | 'inside'>;

function part(
  role: Part['role'],
  paint: Colour,
  path: Path,
  { width, opacity, shade, inside }: Extras = {},
): Part {
  return { role, paint, form: form(path), width, opacity, shade, inside };
}

/** Filled and outlined; white in line. */
export const shape = (paint: Colour, path: Path, more?: Extras) => part('shape', paint, path, more);
/** Filled without an outline, to hide a seam; white in line. */
export const cover = (paint: Colour, path: Path) => part('cover', paint, path);
/** Colour only: blush, shadow, glow. Left out in line. */
export const tint = (paint: Colour, path: Path, opacity?: number) =>
  part('tint', paint, path, { opacity });
/** A pattern: no outline in colour, a thin one in line. */
export const motif = (paint: Colour, path: Path) => part('motif', paint, path);
/** Black in line too: pupils, noses, crumbs. */
export const solid = (path: Path, paint: Colour = INK) => part('solid', paint, path);
/** An open line; black in line. */
export const mark = (path: Path, width = 2.6, paint: Colour = INK) =>
  part('mark', paint, path, { width });

export function partsOf(drawing: Drawing, found: Part[] = []): Part[] {
  if (!drawing) return found;
  if ('role' in drawing) found.push(drawing);
  else for (const inner of drawing) partsOf(inner, found);
  return found;
}

/** Moves the points themselves, so that outlines keep one width at every size. */
export function put(drawing: Drawing, where: Placing): Part[] {
  const move = placing(where);
  const bolder = (where.k ?? 1) ** 0.7;
  const moved = (p: Part): Part => ({
    ...p,
    form: mapForm(p.form, move),
    width: p.width && p.width * bolder,
    shade: p.shade && Math.round(p.shade * bolder),
    inside: p.inside && partsOf(p.inside).map(moved),
  });
  return partsOf(drawing).map(moved);
}

/** One line of a scene: where a drawing stands, how large, and how it is turned. */
export type Actor = readonly [
  x: number,
  y: number,
  size: number,
  drawing: Drawing,
  how?: Pick<Placing, 'flip' | 'rot'>,
];

export const arrange = (actors: readonly Actor[]): Drawing =>
  actors.map(([x, y, k, drawing, how]) => put(drawing, { at: [x, y], k, ...how }));

/** A copy at each of "x y x y …". */
export const scatter = (drawing: Drawing, places: string): Drawing =>
  pointsOf(places).map(at => put(drawing, { at }));

export const mirrored = (drawing: Drawing): Drawing => [drawing, put(drawing, { flip: true })];

/** Both halves of a thing, with what is in it. */
export const within = ({ back, front }: Halves, ...contents: Drawing[]): Drawing => [
  back,
  contents,
  front,
];

export const groundShadow = (x: number, rx: number) =>
  tint('#5A3410', oval(x, 1, rx, rx * 0.13), 0.17);
