/*
 * Checks that names are found as whole words, whatever their accents or case, and returned as the
 * text spells them.
 */
import { expect, test } from 'vitest';
import { childNameFinder } from './named-children.ts';

// "A'isha" splits into "A" and "isha", and single letters are dropped.
test.each([
  ['Ụgọchi A.', 'A well done to ugochi', ['ugochi']],
  ['Chidi okafor', 'Well done okafor!', ['okafor']],
  ['Chukwuemeka (Emeka)', 'Emeka sings', ['Emeka']],
  ["A'isha", "A'isha's turn", ['isha']],
  ['Good Luck Eze', 'Good luck to the Eze family', ['Good', 'luck', 'Eze']],
  ['Joy', 'Enjoy the joys of reading', []],
  ['Ugo', 'Ugo the eagle', []],
])('with a child called "%s", "%s" names %j', (child, text, names) => {
  expect(childNameFinder([child])(text)).toEqual(names);
});
