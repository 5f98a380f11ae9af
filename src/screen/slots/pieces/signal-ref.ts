import type { Signal } from '@preact/signals';

const refs = new WeakMap<Signal, unknown>();

/** A `ref` that puts its handle into a signal: what reads the handle then hears when it comes and goes. */
export function signalRef<Handle>(target: Signal<Handle | null>): (handle: Handle | null) => void {
  if (!refs.has(target)) {
    refs.set(target, (handle: Handle | null) => {
      target.value = handle;
    });
  }
  return refs.get(target) as (handle: Handle | null) => void;
}
