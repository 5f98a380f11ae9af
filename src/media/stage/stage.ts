import { clamp } from '../../base/clamp.ts';
import type { Colour } from '../../rules/media/characters.ts';
import type { ColourName } from '../../rules/media/palette.ts';

export const W = 1280;
export const H = 720;
export const NS = 'http://www.w3.org/2000/svg';

/** The outline of the line style. */
export const INK = '#1a1a1a';

/** Soft shapes have no outline. Shared by the whole window: read it while building, not in a frame. */
export const STYLE = { soft: false };

/** Empty until a picture is being built: never read it when a module loads. */
export const C = {} as Record<ColourName, string>;

/** The colours of cards, marks and the backgrounds of sections. */
export const UI = {
  consonant: '#3B82F6',
  vowel: '#F97316',
  digraph: '#1E293B',
  text: '#141A26',
  faint: '#C9CED8',
  card: '#FFFFFF',
  cardEdge: '#CBD3E1',
  line: '#AEB8C8',
  guide: '#E8ECF3',
  pen: '#FFD23F',
  mark: '#FFD23F',
  bgAction: '#E3DAFF',
  bgLetter: '#FFF3D6',
  bgWords: '#FFFFFF',
  bgChant: '#FFE8A3',
} as const;

/** A key that begins with an underscore is a note, not a colour. */
export function setPalette(table: Readonly<Record<string, string>>): void {
  Object.assign(C, Object.fromEntries(Object.entries(table).filter(([key]) => key[0] !== '_')));
}

export function setStyle(name?: string): void {
  STYLE.soft = name === 'soft';
}

export function colourOf(colour: Colour): string {
  return C[colour as ColourName] ?? colour;
}

export type Attributes = Readonly<Record<string, string | number | null | undefined>>;

export function el<Tag extends keyof SVGElementTagNameMap>(
  parent: Element | null,
  tag: Tag,
  attrs: Attributes = {},
): SVGElementTagNameMap[Tag] {
  const node = document.createElementNS(NS, tag);
  for (const name in attrs) {
    const value = attrs[name];
    if (value !== null && value !== undefined) node.setAttribute(name, String(value));
  }
  parent?.append(node);
  return node;
}

export function text(parent: Element, content: string, attrs: Attributes = {}): SVGTextElement {
  const node = el(parent, 'text', { 'text-anchor': 'middle', fill: UI.text, ...attrs });
  node.textContent = content;
  return node;
}

/** A length or an angle, to a hundredth. Further digits can't be seen, and are slow to write and parse. */
export function rounded(value: number): number {
  return Math.round(value * 100) / 100;
}

/** A scale needs more digits: it multiplies lengths of a thousand units. */
function roundedScale(value: number): number {
  return Math.round(value * 1e5) / 1e5;
}

// What was last written to each element. An unchanged value must not be written again, or the browser
// lays the element out all the same, and asking the element for it costs half as much as writing.
const written = new WeakMap<Element, Record<string, string | number>>();
const placed = new WeakMap<Element, Record<'x' | 'y' | 'kx' | 'ky' | 'rot', number>>();

/** An attribute that is set here must never be changed in another way. */
export function set(node: Element, name: string, value: string | number): void {
  let values = written.get(node);
  if (!values) {
    values = {};
    written.set(node, values);
  }
  if (values[name] === value) return;
  values[name] = value;
  if (name === 'transform') placed.delete(node);
  node.setAttribute(name, String(value));
}

export function place(node: Element, x: number, y: number, k = 1, rot = 0): void {
  placeStretched(node, x, y, k, k, rot);
}

/** Like `place`, with a scale for each of the element's own axes. */
export function placeStretched(
  node: Element,
  x: number,
  y: number,
  kx: number,
  ky: number,
  rot = 0,
): void {
  const last = placed.get(node);
  if (last?.x === x && last.y === y && last.kx === kx && last.ky === ky && last.rot === rot) return;
  const turn = rot === 0 ? '' : ` rotate(${rounded(rot)})`;
  const rest =
    kx !== ky
      ? `${turn} scale(${roundedScale(kx)} ${roundedScale(ky)})`
      : kx === 1
        ? turn
        : ` scale(${roundedScale(kx)})${turn}`;
  set(node, 'transform', `translate(${rounded(x)} ${rounded(y)})${rest}`);
  placed.set(node, { x, y, kx, ky, rot });
}

/** Scales an element that is drawn in place, so that the point (x, y) stays where it is. */
export function scaleAbout(node: Element, x: number, y: number, kx: number, ky = kx): void {
  placeStretched(node, x - kx * x, y - ky * y, kx, ky);
}

export function show(node: Element, on: boolean): void {
  set(node, 'display', on ? 'inline' : 'none');
}

export function opacity(node: Element, value: number): void {
  set(node, 'opacity', Math.round(clamp(value) * 1000) / 1000);
}
