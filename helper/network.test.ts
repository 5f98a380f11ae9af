/*
 * Checks how addresses are ranked, which peers count as local, and how the file of app addresses
 * is read.
 */
import { expect, test } from 'vitest';
import { originsIn } from './app-addresses.ts';
import { isLocalPeer, lanAddresses, peerOf } from './network.ts';

const at = (...addresses: string[]) => addresses.map(address => ({ address, internal: false }));

test('the address of the Wi-Fi comes first, and one that phones refuse not at all', () => {
  const adapters = {
    lo: [{ address: '127.0.0.1', internal: true }],
    'vEthernet (WSL)': at('172.20.0.1'),
    'Ethernet 3': at('192.168.56.1'),
    'Ethernet 2': at('169.254.7.7'),
    Ethernet: at('10.0.0.7'),
    Mobile: at('102.89.1.1'),
    'Wi-Fi': at('fe80::1', '192.168.43.20'),
  };
  // The ranks are 0 for Wi-Fi, 1 for cable, 2 for a self-given address and 3 for virtual adapters.
  // The last two tie and keep the order of the adapters.
  expect(lanAddresses(adapters)).toEqual([
    '192.168.43.20',
    '10.0.0.7',
    '169.254.7.7',
    '172.20.0.1',
    '192.168.56.1',
  ]);
});

test.each([
  ['::ffff:192.168.43.7', true],
  ['fe80::7%wlan0', true],
  ['fd12::7', true],
  ['::1', true],
  ['102.89.1.1', true],
  ['::ffff:102.89.1.2', false],
  ['2c0f:f5c0::7', false],
  [undefined, false],
])('a peer at %s is answered: %s', (remoteAddress, isLocal) => {
  const adapters = () => ({ Mobile: at('102.89.1.1') });
  expect(isLocalPeer(peerOf({ remoteAddress }), adapters)).toBe(isLocal);
});

test('the file of app addresses may come from Notepad, with paths and notes', () => {
  const text =
    '\ufeffhttps://Club.Example.org/app/#/\r\n# https://note.example\r\n\r\n*\r\nhttp://';
  expect(originsIn(text)).toEqual(['https://club.example.org']);
});
