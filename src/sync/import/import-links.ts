import { isOneOf } from '../../base/fields.ts';
import { href, router } from '../../shell/routing/router.ts';

const SOURCES = ['scan', 'file', 'phones', 'laptop', 'cloud'] as const;
export type Source = (typeof SOURCES)[number];

export function chosenSource(): Source | null {
  const via = router.query.get('via');
  return isOneOf(SOURCES, via) ? via : null;
}

/** The import is a step of setting up classes, and leads on to them. */
export function leadsToClasses(): boolean {
  return router.query.get('next') === 'groups';
}

export function sourceHref(via: Source): string {
  return href('/import', { via, next: leadsToClasses() ? 'groups' : undefined });
}
