import { laptopBase } from '../../data/devices/direct-transfer.ts';
import { storedHelperAddress } from './helper-address.ts';

/** Where a direct transfer goes. A good address is kept for the next time; any other fails with advice. */
export function takeLaptopBase(typedAddress: string): string {
  const base = laptopBase(typedAddress);
  if (!base) {
    throw new Error('Type the laptop address that the helper shows, for example address:8765.');
  }
  storedHelperAddress.write(typedAddress.trim());
  return base;
}
