import { expect } from 'vitest';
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
  const { timeStamp } = new Event('now');
  for (const control of controls) tapAt(timeStamp, control);
}

/** A finger that taps again half a second later, on what the first tap has brought to the spot. */
export async function tapAgain(control: Locator, next: Locator): Promise<void> {
  forgetLastPress();
  const { timeStamp } = new Event('now');
  tapAt(timeStamp, control);
  await expect.element(next).toBeVisible();
  tapAt(timeStamp + 600, next);
}

function tapAt(timeStamp: number, control: Locator): void {
  const tap = { bubbles: true, cancelable: true, detail: 1, pointerType: 'touch' };
  const click = new PointerEvent('click', tap);
  Object.defineProperty(click, 'timeStamp', { value: timeStamp });
  control.element().dispatchEvent(click);
}
