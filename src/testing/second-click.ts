import type { Locator } from 'vitest/browser';
import { forgetLastPress } from '../ui/buttons/double-press.ts';

/** The second half of a double click, on what the first half has brought under the pointer. */
export function secondClickOn(control: Locator): void {
  const click = new MouseEvent('click', { bubbles: true, cancelable: true, detail: 2 });
  control.element().dispatchEvent(click);
}

/** A finger's taps at once after each other, on about one spot. */
export function tapQuickly(...controls: Locator[]): void {
  forgetLastPress();
  for (const control of controls) {
    const tap = { bubbles: true, cancelable: true, detail: 1, pointerType: 'touch' };
    control.element().dispatchEvent(new PointerEvent('click', tap));
  }
}
