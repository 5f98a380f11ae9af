/*
 * Checks how typed and linked addresses are read: typed ones may name any host, linked ones only a
 * private or loopback host, and a missing port becomes 8765.
 */
import { expect, test } from 'vitest';
import { parseHelperAddress, portOfAddress, privateHelperAddress } from './helper-address.ts';

test.each([
  [' 192.168.1.5 ', 'http://192.168.1.5:8765'],
  ['HTTP://Laptop.Example:8770/bridge?x#y', 'http://laptop.example:8770'],
  ['[FE80::1]:65535', 'http://[fe80::1]:65535'],
  ['https://192.168.1.5', null],
  ['javascript://192.168.1.5', null],
  ['192.168.1.5:99999', null],
  ['192.168.1.5:0', null],
  ['192.168.1.5@example.org', null],
  ['', null],
])('the typed address "%s" is %s', (typed, base) => {
  expect(parseHelperAddress(typed)).toBe(base);
});

// The 172 cases sit just outside and at the top of the private range, whose second number runs
// from 16 to 31. A group of 300 has the right shape but fails the limit of 255.
test.each([
  ['192.168.1.20', '192.168.1.20:8765'],
  ['HTTP://10.0.0.5:8770/', '10.0.0.5:8770'],
  ['172.31.255.255', '172.31.255.255:8765'],
  ['169.254.3.4', '169.254.3.4:8765'],
  ['printer.local:8765', 'printer.local:8765'],
  ['localhost', 'localhost:8765'],
  ['[::1]', '[::1]:8765'],
  ['172.32.0.1', null],
  ['172.15.0.1', null],
  ['192.168.1.300', null],
  ['8.8.8.8:8765', null],
  // A browser would open 8.0.0.1.
  ['010.0.0.1', null],
  ['10.0.0.5.example.org', null],
  ['example.org/.local', null],
  ['[2001:db8::1]', null],
  [null, null],
])('from a link, %s gives %s', (text, address) => {
  expect(privateHelperAddress(text)).toBe(address);
});

test('an address without a port means the first one', () => {
  // The last colon in the bracketed host is followed by a digit and a bracket, so it is not taken
  // for a port.
  const addresses = ['http://127.0.0.1:8770', 'http://127.0.0.1', '[::1]'];
  expect(addresses.map(portOfAddress)).toEqual([8770, 8765, 8765]);
});
