import { expect, test } from 'vitest';
import { childNameFinder } from './named-children.ts';

test.each([
  ['Ụgọchi A.', 'well done ugochi', ['ugochi']],
  ['Chidi okafor', 'Well done okafor!', ['okafor']],
  ['Chukwuemeka (Emeka)', 'Emeka sings', ['Emeka']],
  ['chukwuemeka (emeka)', 'Emeka sings', ['Emeka']],
  ["A'isha", "A'isha sings", ['isha']],
  ['Blessing', 'Well done blessing!', ['blessing']],
  ['Chidi Joy', 'Chidis turn, then joys of reading', ['Chidi']],
  ['Ugo', 'Ugo the eagle', []],
  ['Chidi (cannot read)', 'Who can read it to Chidi?', ['Chidi']],
  ['Chidi (the small one)', 'Only one small song, and Chidi', ['Chidi']],
  ['Chidi (Needs Help)', 'Who needs help from Chidi?', ['Chidi']],
  ['Good Luck Eze', 'Good luck to the Eze family', ['Eze']],
  ['Welcome Obi', 'Hello! Welcome to the Lumbrel', []],
  ['Welcome Obi', 'Well done, Welcome!', ['Welcome']],
  ['Ngozi Agu', 'Ndị na-agụ Akwụkwọ', []],
  ['Ngozi Agu', 'Agụ!', ['Agụ']],
])('with a child called "%s", "%s" names %j', (child, text, names) => {
  expect(childNameFinder([child])(text)).toEqual(names);
});
