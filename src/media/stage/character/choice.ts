import { el } from '../stage.ts';

/** Draws every shape of a part once, and gives what shows one of them. An unknown name shows none. */
export function oneOf(
  parent: Element,
  part: string,
  drawings: Readonly<Record<string, (group: SVGGElement) => void>>,
): (name: string) => void {
  const groups = new Map<string, SVGGElement>();
  for (const [name, draw] of Object.entries(drawings)) {
    // Kept outside the drawing: the browser goes through hidden groups too, whenever the figure moves.
    const group = el(null, 'g', { [`data-${part}`]: name });
    draw(group);
    groups.set(name, group);
  }
  const none = parent.appendChild(new Comment(part));
  let shown: ChildNode = none;
  return name => {
    const next = groups.get(name) ?? none;
    if (next === shown) return;
    shown.replaceWith(next);
    shown = next;
  };
}
