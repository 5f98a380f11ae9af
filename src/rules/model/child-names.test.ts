/*
 * Checks how children's names are sorted, marked and matched. Sorting and marking work on whole
 * children, because a code or an age settles what the name leaves open; matching takes two bare
 * names and must give the same answer in either order.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../testing/club/club.ts';
import {
  byChildName,
  hasNamesake,
  mayBeOneName,
  mayBeShortName,
  namesAmong,
  namesById,
} from './child-names.ts';

/**
 * Every child without a given code gets a new one, and thereby an id of its own, even when names
 * repeat.
 */
let count = 0;
const named = (display_name: string, learner_code = `ZLM-00${++count}`) =>
  aChild({ student_id: `${display_name}-${learner_code}`, display_name, learner_code });

test('names stand where a reader looks for them, whatever their dots and tone marks', () => {
  const names = ['Zara', 'Ọlụchi', 'obi', 'Olanna', 'Ólúchi', 'Ada'];
  // The arrow keeps map's index from arriving as the learner code. Ọlụchi and Ólúchi count as
  // equal names, so the codes 002 and 005 order them.
  expect(names.map(name => named(name)).sort(byChildName)).toMatchObject(
    ['Ada', 'obi', 'Olanna', 'Ọlụchi', 'Ólúchi', 'Zara'].map(display_name => ({ display_name })),
  );
});

test('two of one name follow each other by their codes, as numbers', () => {
  // Compared as plain text, ZLM-100 would come before ZLM-98.
  const children = [named('Chịka', 'ZLM-100'), named('Chika', 'ZLM-99'), named('Chịka', 'ZLM-98')];
  expect(children.sort(byChildName).map(child => child.learner_code)).toEqual([
    'ZLM-98',
    'ZLM-99',
    'ZLM-100',
  ]);
});

test('a name that two children have is written with their codes, also when only dots differ', () => {
  const [dotted, plain, ada] = [named('Chịka', 'A-1'), named('chika', 'A-2'), named('Ada')];
  const children = [dotted, plain, ada];
  // Both children have the same age here, so the mark falls back to the code.
  expect(children.map(namesAmong(children))).toEqual(['Chịka (A-1)', 'chika (A-2)', 'Ada']);
  expect([...namesById(children).values()]).toEqual(['Chịka (A-1)', 'chika (A-2)', 'Ada']);
});

test('the age alone stands beside a name where no other child of that name has it', () => {
  const small = { ...named('Blessing', 'A-1'), age_years: 5 };
  const big = { ...named('Blessing', 'A-2'), age_years: 10 };
  const alsoBig = { ...named('Blessing', 'A-3'), age_years: 10 };
  expect([small, big].map(namesAmong([small, big]))).toEqual([
    'Blessing (5 years)',
    'Blessing (10 years)',
  ]);
  // The third child shares the age of 10, so both of that age now need codes, while 5 still tells
  // the small one apart.
  expect([small, big, alsoBig].map(namesAmong([small, big, alsoBig]))).toEqual([
    'Blessing (5 years)',
    'Blessing (A-2)',
    'Blessing (A-3)',
  ]);
});

test('a child is no namesake of itself as it was read before', () => {
  const ada = named('Ada', 'A-1');
  // The copy is another object with the same id, and the id decides.
  expect(hasNamesake({ ...ada }, [ada])).toBe(false);
  // A list of the others tells it as well.
  expect(hasNamesake(ada, [named('Ada', 'A-2')])).toBe(true);
  expect(hasNamesake(named('Ada O.'), [ada, named('Ada O')])).toBe(true);
});

// Without family names left out, both need equally many parts, so "Obi" and "Obi A." do not match.
test.each([
  ['Sọmtọ M.', 'somto  Mbah', true],
  ['Ifeanyi C.', 'Ifeanyi C', true],
  ['Obi', 'Ọbị', true],
  ['Obi', 'Obiora', false],
  ['Obi', 'Obi A.', false],
  ['Chidi N.', 'Chidi O.', false],
  ['', '', false],
])('“%s” and “%s” may be one child’s name: %s', (a, b, isOne) => {
  expect([mayBeOneName(a, b), mayBeOneName(b, a)]).toEqual([isOne, isOne]);
});

// Parts are compared place by place: "O." meets "Ibe" and fails, although "Okafor" would fit it.
test.each([
  ['Lọtanna', 'Lotanna I.', true],
  ['Lotanna', 'Lotanna Ibe Okafor', true],
  ['Lotanna O.', 'Lotanna Ibe Okafor', false],
  ['Obi', 'Obiora A.', false],
  ['', 'Obi', false],
])('“%s” and “%s” may be one child’s name, with or without the family name: %s', (a, b, isOne) => {
  expect([mayBeShortName(a, b), mayBeShortName(b, a)]).toEqual([isOne, isOne]);
});
