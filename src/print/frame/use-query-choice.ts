import { type Signal, signal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { router } from '../../shell/routing/router.ts';

/** A choice that the link makes first and the adult may change; every new link makes it anew. */
export function useQueryChoice<T>(
  choose: (query: URLSearchParams) => T,
  ...keys: unknown[]
): Signal<T> {
  const { query } = router;
  return useMemo(() => signal(choose(query)), [query, ...keys]);
}
