/*
 * Takes links through a full round: built for a phone, parsed, split into room and key, stored as
 * text and read again. The other cases are near misses that must end in null. Together they fix
 * which addresses and codes a phone accepts.
 */
import { expect, test } from 'vitest';
import {
  addressFromSyncLink,
  lastRoomText,
  parseRoomLink,
  readLastRoom,
  roomLink,
  roomOfLink,
  syncLinkFor,
} from './phone-links.ts';

/**
 * Exactly 8 and 16 letters or digits, as `roomTarget` demands. Cases below miss these lengths by
 * one.
 */
const [ROOM, KEY] = ['Room2345', 'Key4567890abcdef'];

test.each([
  ['https://club.example.org/app/', '?app=https%3A%2F%2Fclub.example.org%2Fapp%2F'],
  ['http://club.example.org/', ''],
  ['https://LOCALHOST:4173/', ''],
  ['https://[::1]/', ''],
  [null, ''],
])('a phone reads back the room link made at %s', (app, query) => {
  // Only an https app on a host other than loopback is put into the query.
  const url = roomLink('192.168.1.20', 8766, ROOM, KEY, app);
  expect(url).toBe(`http://192.168.1.20:8766/r/${ROOM}${query}#${KEY}`);
  // Pasted text may bring spaces and line breaks; the found url must come back without them.
  const found = parseRoomLink(` ${url}\n`);
  expect(found).toEqual({ url, address: '192.168.1.20:8766' });
  expect(readLastRoom(lastRoomText(roomOfLink(found!)))).toEqual({ room: ROOM, key: KEY });
});

// In order: a room too long, a key too short, no key, https, a public address, a host hidden
// behind an @, and a backslash in the host.
test.each([
  `http://10.0.0.5/r/${ROOM}x#${KEY}`,
  `http://10.0.0.5/r/${ROOM}#${KEY.slice(1)}`,
  `http://10.0.0.5/r/${ROOM}`,
  `https://10.0.0.5/r/${ROOM}#${KEY}`,
  `http://8.8.8.8/r/${ROOM}#${KEY}`,
  `http://10.0.0.5:80@example.org/r/${ROOM}#${KEY}`,
  `http://example.org\\.local/r/${ROOM}#${KEY}`,
])('%s is no room link', text => {
  expect(parseRoomLink(text)).toBeNull();
});

test('a damaged stored room is none', () => {
  const stored = [null, '{', 'null', JSON.stringify({ room: ROOM, key: 16 })];
  expect(stored.map(readLastRoom)).toEqual([null, null, null, null]);
});

test.each([
  ['https://club.example.org:8443/app/?v=2#/export', 'https://club.example.org:8443/app/'],
  ['https://club.example.org', 'https://club.example.org/'],
])('the sync link of %s carries the helper and nothing else', (app, page) => {
  const link = syncLinkFor(app, '10.0.0.5:8770')!;
  expect(link).toBe(`${page}#/teacher/sync?helper=10.0.0.5%3A8770`);
  expect(addressFromSyncLink(link)).toBe('10.0.0.5:8770');
});

test('a page that is not on the web has no sync link', () => {
  expect(syncLinkFor('file:///index.html', '10.0.0.5:8770')).toBeNull();
});

// A missing port becomes 8765. A name that only ends in helper does not count, and the broken
// escape in the last case must not throw.
test.each([
  ['?session=s1&helper=10.0.0.5&x=1', '10.0.0.5:8765'],
  ['?otherhelper=10.0.0.5', null],
  ['?helper=8.8.8.8', null],
  ['?helper=%E0%A4%A', null],
])('the sync link ending in %s gives %s', (query, address) => {
  expect(addressFromSyncLink(`https://club.example.org/#/teacher/sync${query}`)).toBe(address);
});
