/*
 * Checks the end-of-class quiz against the lesson record of G2W1: how it is drawn, read back from
 * storage, swapped question by question and merged with questions already asked. The tests share
 * `first`, the quiz a phone has with nothing stored: five questions at seed 0. Each helper returns
 * a new quiz, so no test changes it for the next.
 */
import { expect, test } from 'vitest';
import { LESSON_RECORDS } from '../../../content/lessons/lesson-records.ts';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { bankItems, isSpacedItem } from '../../lessons/records/quiz-sets.ts';
import {
  parseClassQuiz,
  quizAnswers,
  quizInForce,
  withAsked,
  withNewQuestions,
  withSwappedQuestion,
} from './class-quiz.ts';

const record = LESSON_RECORDS.find(({ unit }) => unit === 'G2W1')!;
const first = quizInForce(record, null);
const kindsOf = (ids: readonly string[]) =>
  bankItems(record, ids).map(item => (isSpacedItem(record, item) ? 'earlier' : 'today'));

test('each new draw takes the next seed', () => {
  // The inner call keeps the size 5 and moves the seed from 0 to 1; the outer one asks for 6 at
  // seed 2.
  const six = withNewQuestions(record, withNewQuestions(record, first), 6);
  expect([first, six].map(({ n, seed }) => [n, seed])).toEqual([
    [5, 0],
    [6, 2],
  ]);
  expect(kindsOf(six.ids).join()).toBe('today,today,today,today,earlier,earlier');
  expect(quizInForce(record, parseClassQuiz(JSON.stringify(six)))).toEqual(six);
});

// `quizInForce` must also reject text that parses: an empty `ids` list, or an id that the bank no
// longer has.
test.each([
  null,
  '{',
  '[]',
  '{"n":5,"seed":"1","ids":[]}',
  '{"n":5,"seed":1,"ids":[]}',
  '{"n":5,"seed":1,"ids":["gone"]}',
])('with %s stored, the phone shows the quiz that every phone starts with', text =>
  expect(quizInForce(record, parseClassQuiz(text))).toEqual(first),
);

test('a swap changes one question for another of its kind, while the bank has one', () => {
  for (const index of [0, 4]) {
    const { ids, seed } = withSwappedQuestion(record, first, index)!;
    expect(ids.filter(id => !first.ids.includes(id))).toEqual([ids[index]]);
    expect(kindsOf(ids)).toEqual(kindsOf(first.ids));
    expect(seed).toBe(1);
  }
  // With the bank cut down to the questions shown, no candidate is left and the swap gives null.
  const usedUp = { ...record, quiz_bank: bankItems(record, first.ids) };
  expect(withSwappedQuestion(usedUp, first, 0)).toBeNull();
});

// In the first case x is not among a to d, so it goes in front and pushes out d, the last open
// question. In the second nothing is open, so nothing gives way and the quiz grows to six.
test.each([
  [['x', 'b'], ['x'], 'x a b c'],
  [['b', 'x', 'y', 'd', 'a', 'c'], ['x', 'y'], 'x y a b c d'],
  [['x', 'b'], [], 'a b c d'],
])('with %s answered, %s of them by its own children, a quiz shows %s', (answered, own, shown) => {
  const attempts = answered.map(id => anAttempt({ source: 'QUIZ', quiz_item_id: id }));
  expect(withAsked(['a', 'b', 'c', 'd'], own, quizAnswers(attempts)).join(' ')).toBe(shown);
});
