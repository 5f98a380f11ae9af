/*
 * Exercises the validator through the problems it collects, since its checks report instead of
 * throwing. Most cases run one check on a fresh validator and compare the full list, so an extra
 * report fails as surely as a missing one.
 */
import { expect, it } from 'vitest';
import { ContentValidator, checkNfc } from './content-validator.ts';

/**
 * A new validator for each call keeps problems of one case out of the next.
 */
const problemsOf = (check: (validator: ContentValidator) => void) => {
  const validator = new ContentValidator();
  check(validator);
  return validator.errors.map(({ path, message }) => `${path}: ${message}`);
};

it.each<[string, (v: ContentValidator) => unknown, string]>([
  ['a list where an object belongs', v => v.obj([], '$'), '$: expected an object'],
  ['nothing where an object belongs', v => v.obj(null, '$'), '$: expected an object'],
  ['a negative number', v => v.num(-1, '$.min'), '$.min: expected a non-negative number'],
  ['no number at all', v => v.num(Number.NaN, '$'), '$: expected a non-negative number'],
  ['half an item', v => v.int(1.5, '$'), '$: expected a non-negative integer'],
  ['a value outside the choices', v => v.oneOf(3, ['A', 'B'], '$'), '$: expected one of A, B'],
  ['a number among texts', v => v.strings(['a', 3], '$.words'), '$.words[1]: expected a string'],
  ['a missing item', v => v.count([1, 2, 3, 4, 5, 6], 7, '$'), '$: expected 7 items, got 6'],
])('%s is reported with its place', (_, check, problem) => {
  let result: unknown;
  expect(
    problemsOf(v => {
      result = check(v);
    }),
  ).toEqual([problem]);
  // Callers take undefined as the sign to skip what lies below. `count` returns nothing in any
  // case.
  expect(result).toBeUndefined();
});

// With the length unknown the range can't be judged, so the second call adds no problem.
it('a position outside its list is reported and still given back', () => {
  const validator = new ContentValidator();
  expect(validator.index(5, 5, '$.answer')).toBe(5);
  expect(validator.index(5, undefined, '$.answer')).toBe(5);
  expect(validator.errors).toEqual([
    { path: '$.answer', message: 'index 5 is out of range (0..4)' },
  ]);
});

// The text at 1 never reaches the callback, yet the form at 2 is still checked.
it('one broken form does not hide the next', () => {
  const forms = [{ title: 'A' }, 'form', { title: 7 }];
  expect(
    problemsOf(v => v.objects(forms, '$', (form, path) => v.str(form['title'], `${path}.title`))),
  ).toEqual(['$[1]: expected an object', '$[2].title: expected a string']);
});

// A bad key is reported at its parent's path, and its value is still visited.
it('letters with loose accents are found in texts and in keys', () => {
  const loose = 'ụ'.normalize('NFD');
  expect(
    problemsOf(v => checkNfc(v, { words: ['ụlọ', loose], [loose]: [loose], n: 3 }, '$')),
  ).toEqual([
    '$.words[1]: string is not Unicode NFC',
    `$: key "${loose}" is not Unicode NFC`,
    `$.${loose}[0]: string is not Unicode NFC`,
  ]);
});
