interface Kept {
  readonly make: unknown;
  readonly nodes: Element[];
}

const kept = new WeakMap<Element, Kept>();

/**
 * Leaves an effect's group with `count` elements made by `make`, and nothing else. Those of the frame
 * before serve again, since a new element costs twice a changed one: set all that varies on each.
 */
export function marksOf<Mark extends Element>(
  group: Element,
  count: number,
  make: (group: Element) => Mark,
): readonly Mark[] {
  let own = kept.get(group);
  // Some callers draw more into the group afterwards, and count on the next frame to remove it.
  if (own?.make !== make || own.nodes.length !== group.childElementCount) {
    group.replaceChildren();
    own = { make, nodes: [] };
    kept.set(group, own);
  }
  const { nodes } = own;
  while (nodes.length > count) nodes.pop()!.remove();
  while (nodes.length < count) nodes.push(make(group));
  return nodes as Mark[];
}
