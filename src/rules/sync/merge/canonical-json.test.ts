/*
 * Fixes the canonical text by one example, then holds the quick comparison to that text for every
 * pair of sample values.
 */
import { expect, test } from 'vitest';
import { canonicalJson, isCanonicallyEqual } from './canonical-json.ts';

test('fields are sorted by code unit, whole numbers first; lists keep their order', () => {
  // `09` is no whole-number key because of its leading zero, so it sorts as text, before `B` and
  // `b`.
  const value = { b: [{ z: 1, a: undefined }, 0], 10: 1, B: null, 9: 2, '09': 3 };
  expect(canonicalJson(value)).toBe('{"9":2,"10":1,"09":3,"B":null,"b":[{"z":1},0]}');
});

test('two values are equal exactly when their canonical texts are', () => {
  // `JSON.parse` makes `__proto__` a field of its own, and `constructor` is inherited by `{}`:
  // only a check for own fields tells these from an empty object.
  const values = [
    ...[{}, [], null, 0, '0', [1, 2], [2, 1], [1], { 0: 1 }, { a: undefined }, { a: null }],
    ...[{ a: 1, b: 2 }, { b: 2, a: 1 }, { a: 1 }, { a: 1, c: undefined }, { a: { b: [{}] } }],
    ...[JSON.parse('{"__proto__":{}}'), { constructor: {} }],
  ];
  for (const a of values) {
    for (const b of values) {
      const texts = [canonicalJson(a), canonicalJson(b)];
      expect(isCanonicallyEqual(a, b), texts.join(' ')).toBe(texts[0] === texts[1]);
    }
  }
});
