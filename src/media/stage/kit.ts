import type { Colour } from '../../rules/media/characters.ts';
import { seg } from '../../rules/media/timing.ts';
import { rect } from './shapes.ts';
import { colourOf, el, H, opacity, show, W } from './stage.ts';

/** Sets the whole picture for a time, from that time alone. */
export type Draw = (t: number) => void;

/** Makes its elements once, and gives what moves them. */
// biome-ignore lint/suspicious/noConfusingVoidType: a build with nothing to move needs no return.
export type Build<Frame = Draw> = (group: SVGGElement) => Frame | void;

export type Span = readonly [from: number, to: number];

/** One animated picture: sections that follow each other and fade to white at the end. */
export interface Kit {
  readonly length: number;
  section(name: string, span: Span, options: { bg?: Colour }, build: Build): SVGGElement;
  render(t: number): void;
}

const HALF_FADE_SEC = 0.25;
const END_FADE_SEC = 0.8;

export function makeKit(root: Element, length: number): Kit {
  const layers = el(root, 'g');
  const cover = rect(root, [0, 0, W, H], '#FFFFFF', { opacity: 0 });
  const sections: { span: Span; group: SVGGElement; draw: ReturnType<Build> }[] = [];
  let start = Number.POSITIVE_INFINITY;

  return {
    length,
    section(name, span, { bg }, build) {
      const group = el(layers, 'g', { 'data-section': name });
      if (bg) rect(group, [0, 0, W, H], colourOf(bg));
      sections.push({ span, group, draw: build(group) });
      start = Math.min(start, span[0]);
      return group;
    },
    render(t) {
      for (const { span, group, draw } of sections) {
        const [from, to] = span;
        const visible = Math.min(from <= start ? 1 : fadeAt(t, from), 1 - fadeAt(t, to));
        show(group, visible > 0);
        if (visible === 0) continue;
        opacity(group, visible);
        draw?.(t);
      }
      const white = seg(t, length - END_FADE_SEC, length);
      show(cover, white > 0);
      opacity(cover, white);
    },
  };
}

function fadeAt(t: number, meeting: number): number {
  return seg(t, meeting - HALF_FADE_SEC, meeting + HALF_FADE_SEC);
}
