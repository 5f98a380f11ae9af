/*
 * Checks the three built-in wave forms for what must stay equal between them, so that no round is
 * harder than another: line breaks, unlock points, sounds, early letters and word length. The
 * expected numbers are written out by hand, so a changed text has to be matched here on purpose.
 * The forms come from builtInBigForms, while the first test reads the errors of waveBundle itself.
 */
import { expect, test } from 'vitest';
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import { KNOWN_ALIEN_WORDS } from '../../rules/home/alien-words.ts';
import { builtInBigForms } from '../../testing/assessment/big-assessments.ts';
import { waveBundle } from './big-forms.ts';

const { forms } = builtInBigForms();
const _passages = forms.flatMap(({ gate, orf }) => [gate.paragraph, orf]);

test('the built-in big-assessment content passes its checks', () => {
  expect(waveBundle.errors).toEqual([]);
});

// A line break is the position of a line's last word, counted from 0: lines of 9 and 7 words give
// 8 and 15. A question is written as unlock point and answer sentence, so 8/0 opens after word 8
// and is answered in the first sentence.
test('each form has its fixed lines, and each question waits for its answer', () => {
  const shape = forms.map(({ gate, orf }) => ({
    paragraph: gate.paragraph.line_breaks.join(' '),
    passage: orf.line_breaks.join(' '),
    questions: orf.comprehension_questions
      .map(question => `${question.unlock_after_word_index}/${question.answer_sentence_index}`)
      .join(' '),
    watch: [gate.paragraph, orf].map(passage => passage.igbo_watch_indices.length).join(' '),
  }));
  expect(shape).toEqual([
    {
      paragraph: '5 15 22 31',
      passage: '8 15 22 30 37 44 54',
      questions: '8/0 15/1 22/2 30/3 54/6',
      watch: '4 6',
    },
    {
      paragraph: '5 16 23 31',
      passage: '6 16 27 36 44 53',
      questions: '6/0 16/1 27/2 44/4 53/5',
      watch: '4 6',
    },
    {
      paragraph: '5 15 23 31',
      passage: '7 17 29 39 45 53',
      questions: '7/0 17/1 29/2 39/3 53/5',
      watch: '4 6',
    },
  ]);
});

test('the three forms ask for the same sounds', () => {
  const groups = [
    { from: 0, to: 25, sounds: 'a b c d e f g h i j k l m n o p r s t u v w x y z' },
    { from: 25, to: 30, sounds: 'ch ng qu sh th' },
    { from: 30, to: 40, sounds: 'ai ar ee er ie oa oi oo or ou' },
    { from: 40, to: 50, sounds: 'b d e f l p r u ue v' },
  ];
  for (const { letter_grid } of forms) {
    for (const { from, to, sounds } of groups) {
      // slice makes a copy, so sorting leaves the grid in its own order. Within a group the order
      // may differ from form to form.
      expect(letter_grid.items.slice(from, to).sort().join(' ')).toBe(sounds);
    }
    expect(letter_grid.items[45]).toBe('ue');
  }
});

test('the letters that decide on the first level are taught equally early in each form', () => {
  const early = JOLLY_GROUPS.slice(0, 3);
  for (const { label, gate } of forms) {
    const letters = gate.letter_sounds.map(({ grapheme }) => grapheme);
    const known = early.map(group => letters.filter(letter => group.includes(letter)).length);
    // Three letters from each of the first three groups make nine of the ten; the tenth comes from
    // a later group.
    expect(known, label).toEqual([3, 3, 3]);
  }
});

test('no made-up word is one that children practise at home', () => {
  const words = forms.flatMap(({ gate: { nonwords }, nonword_grid }) => [
    nonwords.practice_item,
    ...nonwords.items.map(({ word }) => word),
    ...nonword_grid.items,
  ]);
  // The practice word counts as well. Listing the words found, instead of a yes or no, lets a
  // failure name them.
  expect(words.filter(word => KNOWN_ALIEN_WORDS.has(word))).toEqual([]);
});

test('the words of the three forms are equally long', () => {
  for (const texts of [forms.map(form => form.gate.paragraph), forms.map(form => form.orf)]) {
    const lengths = texts.map(
      ({ tokens }) => tokens.join('').replace(/[^A-Za-z]/g, '').length / tokens.length,
    );
    // Only the letters A to Z count towards the mean length of a word, so "grandpa's" has eight.
    // The longest and the shortest mean must lie less than 0.2 letters apart.
    expect(Math.max(...lengths) - Math.min(...lengths)).toBeLessThan(0.2);
  }
});
