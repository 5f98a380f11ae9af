import type { Signal } from '@preact/signals';

/** The `value` and `onValue` of a field that holds a signal. */
export function boxOf<T>(typed: Signal<T>) {
  return { value: typed.value, onValue: setterOf(typed) };
}

/** The same for a tick box. */
export function tickOf(typed: Signal<boolean>) {
  return { checked: typed.value, onValue: setterOf(typed) };
}

function setterOf<T>(typed: Signal<T>) {
  return (next: T) => {
    typed.value = next;
  };
}
