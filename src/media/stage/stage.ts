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

/** Leaves an unchanged value alone: the browser would lay the element out again all the same. */
export function set(node: Element, name: string, value: string | number): void {
  const next = String(value);
  if (node.getAttribute(name) !== next) node.setAttribute(name, next);
}

export function place(node: Element, x: number, y: number, k = 1, rot = 0): void {
  const scale = k === 1 ? '' : ` scale(${k})`;
  const turn = rot === 0 ? '' : ` rotate(${rot})`;
  set(node, 'transform', `translate(${x} ${y})${scale}${turn}`);
}

/** Scales an element that is drawn in place, so that the point (x, y) stays where it is. */
export function scaleAbout(node: Element, x: number, y: number, kx: number, ky = kx): void {
  set(node, 'transform', `translate(${x} ${y}) scale(${kx} ${ky}) translate(${-x} ${-y})`);
}

export function show(node: Element, on: boolean): void {
  set(node, 'display', on ? 'inline' : 'none');
}

export function opacity(node: Element, value: number): void {
  set(node, 'opacity', clamp(value));
}
