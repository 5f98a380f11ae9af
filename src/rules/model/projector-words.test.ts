/*
 * Pins two word checks with tables of examples: one returns the words matched in a text, the other
 * says yes or no to a class name. The second runs the first and then its own level patterns, so a
 * name can tell a level where the first finds nothing.
 */
import { expect, it } from 'vitest';
import { findProjectorUnsafeWords, tellsLevelOrScore } from './projector-words.ts';

it.each([
  ['Well done, Ada!', []],
  ['Level 2 readers scored 80%', ['Level', 'score']],
  ['3/5 got it', ['3/5']],
  ['80 % of you', ['0 %']],
  ['L3 first, then L33', ['L3']],
  ['L33', []],
  ['40 cwpm', ['cwpm']],
  ['40 CPM', ['CPM']],
  ['Promoted to mentor in P2', ['P2', 'Promot', 'mentor']],
  ['We wrote advice', []],
  ['adv group', ['adv']],
])('"%s" betrays %j', (text, words) => {
  // Words come in the order of the patterns, not of the text, so P2 stands before "Promot". "80 %
  // of you" gives "0 %" because that pattern takes one digit before the sign.
  expect(findProjectorUnsafeWords(text)).toEqual(words);
});

it.each([
  ['Level 1 beginners', true],
  ['L3', true],
  ['The F2 Comets', true],
  ['Fundamental Stars', true],
  ['F2s', true],
  ['Our Fundamentals', true],
  ['F1B', true],
  ['F-1', true],
  ['L 1', true],
  ['Lvl 2', true],
  ['Fundamental2', true],
  ['Fundermental', true],
  ['Inter', true],
  ['Advance class', true],
  ['INT', true],
  ['INT1', true],
  ['Adv2b', true],
  ['L1A', true],
  ['Fund One', true],
  ['Advanced Readers', true],
  ['Beginners1', true],
  ['Advance 2', true],
  ['Beginer2b', true],
  ['Poor readers', true],
  ['Slow learners', true],
  ['Weaker readers', true],
  ['Remedial', true],
  ['Non-readers', true],
  ['Champions', false],
  ['80% Readers', true],
  ['Mint Leaves', false],
  ['Internet Stars', false],
  ['Interstellar', false],
  ['Adventurers', false],
  ['Leaf 2', false],
  ['Table B 2', false],
  ['Ọnyedịkachukwu Club!', false],
])('a class called "%s" tells its level or a score: %s', (name, tells) => {
  expect(tellsLevelOrScore(name)).toBe(tells);
});
