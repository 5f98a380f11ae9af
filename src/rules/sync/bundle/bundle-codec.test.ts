/*
 * Sends bundles through `encodeBundle` and `decodeBundle` and checks that they come back equal,
 * with short keys on the way. Fields and map keys go through the same walk but follow different
 * rules, so both are tried with names that could be confused. The list of short keys is pinned,
 * because both directions work from it. Bytes that hold no bundle must give null instead of an
 * error, and the last table puts plain objects straight to `validateBundle`, without any bytes.
 */
import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { utf8Bytes, utf8Text } from '../../../base/bytes.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aChild, aClub, aSession } from '../../../testing/club/club.ts';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { aBundle, aSampleState } from '../../../testing/sync/states.ts';
import { decodeBundle, encodeBundle } from './bundle-codec.ts';
import { LONG_KEYS, shortKey } from './long-keys.ts';
import { type SyncBundle, validateBundle } from './sync-bundle.ts';

const travelled = (bundle: SyncBundle) => decodeBundle(encodeBundle(bundle));
const childWith = (fields: object) => aBundle({ students: [{ ...aChild(), ...fields }] });

test('records of every kind come back equal, under short keys', () => {
  const config = { ...aClub().config, ...withTypes({ break: { minutes: 7 } }, [aBlockType()]) };
  const bundle = aBundle(
    aSampleState({
      cohort: aClub({ config }),
      assessments: [aBigAssessment('L4'), aBigAssessment('L0', 'MIDLINE', { assessment_id: 'b' })],
      class_sessions: [aSession({ club_plan: aPlan([aBlock('station_split')]) })],
    }),
  );
  const text = utf8Text(encodeBundle(bundle));
  expect(text).toMatch(/^\{"a":1,"b":"FULL","c":"club-1","d":"phone","e":"2026/);
  // Short keys have no underscore, so this finds just the names that went out in full. Those that
  // `LONG_KEYS` doesn't list may do so.
  const longKeys = [...text.matchAll(/"([a-z]+_[a-z_]+)":/g)].map(([, key]) => key!);
  expect(longKeys.filter(key => LONG_KEYS.includes(key))).toEqual([]);
  expect(travelled(bundle)).toEqual(bundle);
});

test('the list of short keys is closed: any change makes every backup unreadable', () => {
  // The hash covers names and order, since a short key comes from a name's position: one name put
  // in front would move all the others on by one.
  expect(createHash('sha256').update(LONG_KEYS.join(' ')).digest('hex')).toBe(
    '75265b825c1a9a0df2568b9cc53a2d53ecab5d0ed0a46292d8dd5754b12a779b',
  );
  expect(new Set(LONG_KEYS).size).toBe(LONG_KEYS.length);
  // One letter covers positions 0 to 25, and two letters the next 676, from 26 to 701.
  expect([0, 25, 26, 51, 52, 701].map(shortKey)).toEqual(['a', 'z', 'aa', 'az', 'ba', 'zz']);
});

test.each(['blocks_done', 'lessons', 'values', 'builtin', 'story_reviews', 'who'])(
  'the keys of %s are data, also those that look like short keys or field names',
  field => {
    // The keys of the map stay, but the objects in it hold fields again, so `at` becomes `z`.
    // `values` is a mere key here and opens no second map, although it is also the name of a field
    // that holds one.
    const bundle = childWith({ [field]: { a: { at: 1 }, go: 2, kind: 3, values: { by: 4 } } });
    expect(utf8Text(encodeBundle(bundle))).toContain('{"a":{"z":1},"go":2,"kind":3,"values":{"');
    expect(travelled(bundle)).toEqual(bundle);
  },
);

test('fields that the list does not know travel as they are, and never touch a prototype', () => {
  // `JSON.parse` makes `__proto__` an own key, where an object literal would set the prototype.
  // `zz` is the short key of position 701 and passes as long as the list is shorter than that.
  const fields = JSON.parse('{"newer":1,"zz":2,"constructor":3,"__proto__":{"is_admin":true}}');
  const [child] = travelled(childWith(fields))!.students!;
  expect(JSON.stringify(child)).toBe(JSON.stringify({ ...aChild(), ...fields }));
  expect(Object.getPrototypeOf(child)).toBe(Object.prototype);
});

test('a field that is named like a short key is refused, not sent under a wrong name', () => {
  expect(() => encodeBundle(childWith({ ab: 1 }))).toThrow(
    'bundle: field "ab" collides with a short key; add it to LONG_KEYS',
  );
});

test('card pictures neither leave nor arrive', () => {
  const bundle = childWith({ cards: [{ title: 'Drum', card_image: 'data:…' }] });
  const without = childWith({ cards: [{ title: 'Drum' }] });
  expect(encodeBundle(bundle)).toEqual(encodeBundle(without));
  // The encoder would strip a picture, so one is put into the finished text to reach the decoder.
  const sent = utf8Text(encodeBundle(without)).replace('"Drum"', '"Drum","card_image":"x"');
  expect(decodeBundle(utf8Bytes(sent))).toEqual(without);
});

test.each([
  ['no UTF-8', Uint8Array.of(0x22, 0xff, 0x22)],
  ['cut off', encodeBundle(aBundle()).slice(0, -1)],
  ['another JSON value', utf8Bytes('[1]')],
  ['nested without end', utf8Bytes('['.repeat(200_000) + ']'.repeat(200_000))],
])('bytes that are %s give nothing', (_name, bytes) => {
  expect(decodeBundle(bytes)).toBeNull();
});

test.each<[string, object, boolean]>([
  ['of a newer version', { v: 2 }, false],
  ['of an unknown kind', { kind: 'PHOTOS' }, false],
  ['without a sender', { from_device: null }, false],
  ['without a list it needs', { vrnh_forms: undefined }, false],
  ['with a list that is none', { home_links: {} }, false],
  ['with a tombstone without a time', { tombstones: [{ student_id: 'a' }] }, false],
  ['with a broken session tombstone', { session_tombstones: [null] }, false],
  ['with the record of another club', { cohort: aClub({ cohort_id: 'club-2' }) }, false],
  ['without the lists it may lack', { session_tombstones: undefined, teams: undefined }, true],
  ['of results, without a club', { kind: 'RESULTS_SUMMARY', cohort: undefined }, true],
  ['of children, without sessions', { kind: 'ROSTER', class_sessions: undefined }, true],
])('a bundle %s', (_name, changes, isValid) => {
  const value = { ...aBundle(), ...changes };
  // `toBe` asks for the very object that went in, not for an equal copy.
  expect(validateBundle(value)).toBe(isValid ? value : null);
});
