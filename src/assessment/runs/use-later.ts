import { type ReadonlySignal, useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { afterTap } from './after-tap.ts';

/** Follows a value one frame behind: figures beside a grid must not hold up the tap that changes them. */
export function useLater<T>(source: ReadonlySignal<T>): ReadonlySignal<T> {
  const later = useSignal(source.peek());
  useEffect(
    () =>
      source.subscribe(() => {
        void afterTap().then(() => {
          later.value = source.peek();
        });
      }),
    [source, later],
  );
  return later;
}
