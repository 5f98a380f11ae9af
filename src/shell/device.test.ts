/*
 * Checks which address family links begin with, and when the page counts as running inside a
 * phone's native shell.
 */
import { expect, test } from 'vitest';
import { appLinkBase, isNativeShell } from './device.ts';

const HOSTED = 'https://reading.example/';

test('family links begin with the page they were made on, in its folder', () => {
  expect(appLinkBase(false, 'https://club.org', '/lumbrel/')).toBe('https://club.org/lumbrel/');
  // This host begins with 10 but is public: the private pattern wants a dot right after the
  // number.
  expect(appLinkBase(false, 'https://10-minutes.org', '/')).toBe('https://10-minutes.org/');
});

// 172.20 lies in the private range from 172.16 to 172.31. 'null' is no URL, so parsing it throws,
// which counts as private too.
test.each([
  'http://localhost:5173',
  'http://127.0.0.1:8765',
  'http://[::1]:8765',
  'http://192.168.1.20',
  'https://172.20.0.2',
  'https://10.0.0.5',
  'http://laptop.local',
  'null',
])('a family at home cannot open %s, so its link leads to the hosted copy', origin => {
  expect(appLinkBase(false, origin, '/', HOSTED)).toBe(HOSTED);
});

// A bare host gains a slash, while an address with a path stays as it is.
test.each([
  ['https://reading.example', 'https://reading.example/'],
  ['https://reading.example/club', 'https://reading.example/club'],
])('a hosted copy set as %s gives links that a message keeps whole', (hosted, base) => {
  expect(appLinkBase(false, 'http://localhost:5173', '/', hosted)).toBe(base);
});

test('inside the phone application links lead to the hosted copy', () => {
  expect(appLinkBase(true, 'https://club.org', '/', HOSTED)).toBe(HOSTED);
  expect(isNativeShell({ Capacitor: { isNativePlatform: () => true } })).toBe(true);
  expect(isNativeShell({ Capacitor: { isNativePlatform: () => false } })).toBe(false);
  expect(isNativeShell({})).toBe(false);
});
