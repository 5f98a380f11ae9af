import type { Locator } from 'vitest/browser';

/** The second half of a double click, on what the first half has brought under the pointer. */
export function secondClickOn(control: Locator): void {
  const click = new MouseEvent('click', { bubbles: true, cancelable: true, detail: 2 });
  control.element().dispatchEvent(click);
}
