import { el, show } from '../stage.ts';

/** Draws every shape of a part once, and gives what shows one of them. An unknown name shows none. */
export function oneOf(
  parent: Element,
  part: string,
  drawings: Readonly<Record<string, (group: SVGGElement) => void>>,
): (name: string) => void {
  const groups = new Map<string, SVGGElement>();
  for (const [name, draw] of Object.entries(drawings)) {
    const group = el(parent, 'g', { [`data-${part}`]: name, display: 'none' });
    draw(group);
    groups.set(name, group);
  }
  let shown: SVGGElement | undefined;
  return name => {
    const next = groups.get(name);
    if (next === shown) return;
    if (shown) show(shown, false);
    if (next) show(next, true);
    shown = next;
  };
}
