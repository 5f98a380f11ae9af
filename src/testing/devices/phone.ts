import { onTestFinished, vi } from 'vitest';
import { storedHelperAddress } from '../../shell/phones/helper-address.ts';
import { session } from '../../shell/session/session.ts';

/** Until the test ends, this browser is a phone beside a laptop at the address; an empty one is not known yet. */
export function onPhoneOf(laptopAddress = '192.168.1.20:8765'): void {
  const { matchMedia } = window;
  const screen = vi
    .spyOn(window, 'matchMedia')
    .mockImplementation(query => matchMedia(query === '(pointer: coarse)' ? 'all' : query));
  const follows = vi.spyOn(session, 'followsLaptop', 'get').mockReturnValue(true);
  storedHelperAddress.write(laptopAddress);
  onTestFinished(() => {
    screen.mockRestore();
    follows.mockRestore();
    storedHelperAddress.write(null);
  });
}
