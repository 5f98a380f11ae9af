import type { VNode } from 'preact';

/** Names in a running line, which may be links or stand out. */
export function withCommas(items: readonly VNode[]): (VNode | string)[] {
  return items.flatMap((item, i) => (i > 0 ? [', ', item] : [item]));
}
