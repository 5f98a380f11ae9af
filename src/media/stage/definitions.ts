import { el } from './stage.ts';

// Counted for the whole window: two pictures that share an id would borrow each other's colours.
let count = 0;

/** Adds a gradient, mask or clip path to the drawing that `within` lies in; `url` refers to it. */
export function define<Tag extends 'linearGradient' | 'radialGradient' | 'mask' | 'clipPath'>(
  within: Element,
  tag: Tag,
  attrs: Parameters<typeof el>[2] = {},
): { node: SVGElementTagNameMap[Tag]; url: string } {
  const root = within.closest('svg') ?? within;
  const defs = root.querySelector(':scope > defs') ?? el(root, 'defs');
  const id = `sc${++count}`;
  return { node: el(defs, tag, { ...attrs, id }), url: `url(#${id})` };
}

/** A fill that runs through the colours from the height y1 down to y2. */
export function verticalGradient(
  within: Element,
  y1: number,
  y2: number,
  colours: readonly string[],
): string {
  const attrs = { gradientUnits: 'userSpaceOnUse', x1: 0, y1, x2: 0, y2 };
  const { node, url } = define(within, 'linearGradient', attrs);
  for (const [index, colour] of colours.entries()) {
    el(node, 'stop', { offset: index / (colours.length - 1), 'stop-color': colour });
  }
  return url;
}
