import { onTestFinished, vi } from 'vitest';
import { laptopListTime, storedHelperAddress } from '../../shell/phones/helper-address.ts';

/** Until the test ends, this browser is a phone that has found the laptop at the address; an empty one is none. */
export function onPhoneOf(laptopAddress = '192.168.1.20:8765'): void {
  const { matchMedia } = window;
  const screen = vi
    .spyOn(window, 'matchMedia')
    .mockImplementation(query => matchMedia(query === '(pointer: coarse)' ? 'all' : query));
  storedHelperAddress.write(laptopAddress);
  onTestFinished(() => {
    screen.mockRestore();
    storedHelperAddress.write(null);
    laptopListTime.write(null);
  });
}
