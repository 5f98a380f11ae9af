// Attributes stand in single quotes: double ones would each cost a backslash in the books' JSON.

import type { Form } from './form.ts';
import { darker, HAIR, hexOf, INK, SHEEN } from './paint.ts';
import { FINE, pathData } from './path-data.ts';
import { type Drawing, type Part, partsOf } from './pen.ts';

export type Tone = 'color' | 'line';

export interface Layers {
  /** Scenery: its soft outlines let the actors stand out. */
  back?: Drawing;
  front?: Drawing;
  /** In front of the actors, with the scenery's outlines. */
  near?: Drawing;
  /** For a picture that is mostly shown small. */
  isBold?: boolean;
}

const OUTLINE = 3.6;
const BOLD_OUTLINE = 7;
const SCENERY_OUTLINE = 2.2;
const HALO = 13;
/** Path data shorter than this is cheaper to repeat than to refer to. */
const WORTH_SHARING = 56;

/** A whole document. Scenes are written from x 0 to 960; the books' frame begins at 160. */
export function svgPage(tone: Tone, { back, front, near, isBold }: Layers): string {
  // The fill is painted over the stroke and hides its inner half: joined forms get one outline.
  return (
    `<svg xmlns='http://www.w3.org/2000/svg' width='960' height='720' viewBox='160 0 960 720'>` +
    (back ? `<path fill='#fff' d='M160 0h960v720H160z'/>` : '') +
    `<g transform='translate(160)scale(${1 / FINE})' fill='none' stroke='${tone === 'line' ? '#000' : INK}' ` +
    `stroke-linecap='round' stroke-linejoin='round' paint-order='stroke'>` +
    (back ? layer(back, tone, SCENERY_OUTLINE) : '') +
    (front ? layer(front, tone, isBold ? BOLD_OUTLINE : OUTLINE) : '') +
    (near ? layer(near, tone, SCENERY_OUTLINE, 'n') : '') +
    '</g></svg>'
  );
}

const width = (value: number) => ` stroke-width='${Math.round(value * FINE * 2) / 2}'`;
const flat = (fill: string) => `fill='${fill}' stroke='none'`;

function lineLook(p: Part, outline: number): string {
  const fill = p.role === 'solid' || p.paint === HAIR ? '#000' : '#fff';
  if (p.role === 'mark')
    return width(Math.min(p.width!, outline)).trim() + (p.paint === SHEEN ? ` stroke='#fff'` : '');
  if (p.role === 'motif') return `fill='#fff'${width(Math.max(4, outline))}`;
  if (p.role === 'shape') return `fill='${fill}'${p.width ? width(p.width) : ''}`;
  return flat(fill);
}

function colourLook(p: Part, outline: number): string {
  const paint = hexOf(p.paint).replace('#FFFFFF', '#fff');
  if (p.role === 'mark')
    return width(p.width!).trim() + (paint === INK ? '' : ` stroke='${paint}'`);
  if (p.role !== 'shape') return flat(paint) + (p.opacity ? ` opacity='${p.opacity}'` : '');
  const edge = outline === SCENERY_OUTLINE ? ` stroke='${darker(p.paint, 0.2)}'` : '';
  return `fill='${paint}'${edge}${p.width ? width(p.width) : ''}`;
}

function layer(drawing: Drawing, tone: Tone, outline: number, prefix?: string): string {
  const isLine = tone === 'line';
  const isScenery = outline === SCENERY_OUTLINE;
  const name = prefix ?? (isScenery ? 'b' : 'a');
  const lookOf = (p: Part) => (isLine ? lineLook : colourLook)(p, outline);
  const copies = new Map<string, number>();
  const sharedIds = new Map<string, string>();
  let clips = 0;

  /** Elements are written last, when it is known which forms come more than once. */
  type Element = () => string;

  function plain(runs: Form, look: string): Element {
    const { x, y, steps } = pathData(runs);
    copies.set(steps, (copies.get(steps) ?? 0) + 1);
    return () => {
      if (steps.length < WORTH_SHARING || copies.get(steps) === 1)
        return `<path ${look} d='M${x} ${y}${steps}'/>`;
      if (!sharedIds.has(steps)) sharedIds.set(steps, `${name}s${sharedIds.size}`);
      return `<use href='#${sharedIds.get(steps)}' x='${x}' y='${y}' ${look}/>`;
    };
  }

  function element(p: Part, look: string): Element[] {
    const shade = isLine ? 0 : p.shade;
    const inside = elements(p.inside);
    if (!shade && inside.length === 0) return [plain(p.form, look)];
    const { x, y, steps } = pathData(p.form);
    const id = `${name}${clips++}`;
    const under = shade ? lookOf({ ...p, paint: darker(p.paint, 0.13) }) : look;
    const lit = shade
      ? `<use href='#${id}' x='${shade}' y='${-shade / 2}' ${flat(hexOf(p.paint))}/>`
      : '';
    const start =
      `<clipPath id='${id}c'><path id='${id}' d='M${x} ${y}${steps}'/></clipPath>` +
      `<use href='#${id}' ${under}/><g clip-path='url(#${id}c)'>${lit}`;
    return [() => start, ...inside, () => '</g>'];
  }

  /** Neighbours that look alike share one element, unless each needs an outline of its own. */
  function elements(list: Drawing): Element[] {
    const merged: { part: Part; look: string }[] = [];
    for (const part of partsOf(list)) {
      if (part.form.length === 0 || (isLine && part.role === 'tint')) continue;
      const [look, last] = [lookOf(part), merged.at(-1)];
      if (part.role === 'shape' || part.role === 'motif' || last?.look !== look)
        merged.push({ part, look });
      else last.part = { ...last.part, form: [...last.part.form, ...part.form] };
    }
    return merged.flatMap(({ part, look }) => element(part, look));
  }

  const body = elements(drawing)
    .map(write => write())
    .join('');
  const shared = [...sharedIds]
    .map(([steps, id]) => `<path id='${id}' d='M0 0${steps}'/>`)
    .join('');
  // The halo keeps the scenery's lines off the actors.
  const halo = isLine && !isScenery ? `<use href='#${name}' stroke='#fff'${width(2 * HALO)}/>` : '';
  return `${shared && `<defs>${shared}</defs>`}<g${width(2 * outline)}>${halo}<g id='${name}'>${body}</g></g>`;
}
