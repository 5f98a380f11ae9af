import type { BrowserContext } from 'playwright-core';

/**
 * A journey presses as soon as it can, and means each press: here it comes as late as from somebody who
 * has read the screen first. Sooner, it would be the second half of a double press, as `dblclick()` is.
 */
export const readBeforePressing = (device: BrowserContext) =>
  device.addInitScript(() => {
    const READING_MS = 1000;
    let presses = 0;
    const countPress = () => {
      presses += 1;
    };
    const delayPress = (click: MouseEvent) => {
      const value = click.timeStamp + presses * READING_MS;
      Object.defineProperty(click, 'timeStamp', { value });
    };
    addEventListener('pointerdown', countPress, { capture: true });
    addEventListener('click', delayPress, { capture: true });
  });
