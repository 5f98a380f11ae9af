/*
 * Checks the roster search with text typed as a name, a code, blanks or something unknown.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { searchRoster } from './roster-search.ts';

/**
 * ZLM-10 stands first here, so the blank query also shows that the result is sorted with ZLM-2
 * before it.
 */
const roster = [
  aChild({ learner_code: 'ZLM-10', display_name: 'Ọkụ' }),
  aChild({ learner_code: 'ZLM-2', display_name: 'Bola' }),
];

test.each([
  ['oku', ['Ọkụ']],
  ['zlm-2', ['Bola']],
  ['   ', ['Bola', 'Ọkụ']],
  ['Chi', []],
])('typing %j finds %j', (query, names) => {
  expect(searchRoster(roster, query).map(child => child.display_name)).toEqual(names);
});
