/*
 * Holds the bank of skill check forms to rules that reach across forms or need the word lists:
 * fresh words on a second check, equal difficulty, sentences that fit their cards, and tricky
 * words marked as tricky. The tests share the forms through FORMS. Expected counts and hard words
 * are written out by hand, so an edit to a passage often needs an edit here too.
 */
import { expect, test } from 'vitest';
import { passageWords, sentenceEnds, wordKey } from '../../rules/assessment/skill/passage-text.ts';
import { skillCards } from '../../rules/assessment/skill/skill-cards.ts';
import {
  checkSkillCheckForm,
  type SkillCheckForm,
} from '../../rules/assessment/skill/skill-check-bank.ts';
import { SKILL_CHECK_FORMS } from '../../rules/assessment/skill/skill-enums.ts';
import { untaughtWords } from '../../rules/assessment/skill/untaught-words.ts';
import { decodabilityFor } from '../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { TRICKY_WORDS } from '../../rules/course/words/lists/tricky-words.ts';
import { skillCheckBank } from './skill-check-bank.ts';

const FORMS = skillCheckBank.forms;

function allDifferent(texts: readonly string[]): boolean {
  return new Set(texts).size === texts.length;
}

test('the bank holds the four forms, and each passes its checks', () => {
  expect(FORMS.map(({ form_id }) => form_id)).toEqual(SKILL_CHECK_FORMS);
  expect(FORMS.flatMap(checkSkillCheckForm)).toEqual([]);
});

test('a child who is checked again meets new words', () => {
  const words = (form: SkillCheckForm) => [
    ...form.blend.real_words.map(({ word }) => word),
    ...form.blend.nonwords.map(({ word }) => word),
    ...form.read_words.items.map(({ word }) => word),
  ];
  // Each form brings 5 real, 10 made-up and 12 read words, so 108 words must differ, between the
  // lists of one form as well as between forms. Passage words are left out, since words such as
  // “the” come back in them.
  expect(allDifferent(FORMS.flatMap(words))).toBe(true);
  expect(allDifferent(FORMS.flatMap(f => f.grammar.items.map(({ show }) => show)))).toBe(true);
});

test('no made-up word is a word that children learn', () => {
  const known = new Set(CHECKER_LEXICON.layer1.map(({ word }) => word));
  const nonwords = FORMS.flatMap(({ blend }) => blend.nonwords.map(({ word }) => word));
  expect(nonwords.filter(word => known.has(word))).toEqual([]);
});

test('in each form a child of Fundamental 1 was taught four of the made-up words', () => {
  // Fewer, and one slip would hold the child back.
  const taught = FORMS.map(form => {
    // Ten made-up words less six still untaught leaves 4. The test asks for exactly four, so a
    // form that is too easy fails as well.
    const untaught = untaughtWords(form, 'B1');
    return form.blend.nonwords.length - untaught.length;
  });
  expect(taught).toEqual([4, 4, 4, 4]);
});

test('every sentence fits into one row of its card', () => {
  const sentences = FORMS.flatMap(skillCards).filter(
    ({ part }) => part === '4B' || part === 'subtest6_grammar',
  );
  // A line is a list of words. They are joined with spaces before measuring, so spaces and
  // punctuation count towards the 55 or 46.
  const tooLong = sentences.flatMap(({ part, lines }) =>
    lines.map(line => line.join(' ')).filter(line => line.length > (part === '4B' ? 55 : 46)),
  );
  expect(tooLong).toEqual([]);
});

test.each([
  ['A', 'Ada and the Goat', 45, 6],
  ['B', 'Obi Helps Grandma', 44, 5],
  ['C', 'The Red Umbrella', 42, 5],
  ['D', 'Emeka Tells the Truth', 44, 5],
])('the passage of form %s, "%s", has %i words in %i sentences', (id, title, count, sentences) => {
  const { passage } = FORMS.find(({ form_id }) => form_id === id)!;
  const words = passageWords(passage.text);
  expect([passage.title, words.length, sentenceEnds(words).length]).toEqual([
    title,
    count,
    sentences,
  ]);
});

test.each(FORMS)('the tricky words of form $form_id are marked as tricky', form => {
  const tricky = new Set(TRICKY_WORDS.map(({ word }) => word.toLowerCase()));
  const inPassage = passageWords(form.passage.text).map(wordKey);
  // This works both ways: a tricky word of the passage that is not listed fails, and so does a
  // listed word that the passage lacks. Repeats do not matter.
  expect(new Set(inPassage.filter(word => tricky.has(word)))).toEqual(new Set(form.passage.tricky));
  for (const { word, kind } of form.read_words.items) {
    // The word stands beside the flag so that a failure names it.
    expect([word, tricky.has(word)]).toEqual([word, kind === 'TRICKY']);
  }
});

test('the passages ask equally much of a reader in the middle of the course', () => {
  const reports = FORMS.map(({ passage }) =>
    decodabilityFor(passage.text, 'INT', 'L06', CHECKER_LEXICON),
  );
  const ratios = reports.map(({ ratio }) => ratio);
  // Ratios from 0.88 to 0.95 would pass; from 0.88 to 0.99 they would not.
  expect(Math.max(...ratios) - Math.min(...ratios)).toBeLessThan(0.1);
  expect(reports.map(({ out_words }) => out_words)).toEqual([[], [], ['umbrella'], ['angry']]);
});

test('every form tests the sounds that children here mix up', () => {
  for (const { sounds } of FORMS) {
    const graphemes = sounds.items.map(({ grapheme }) => grapheme);
    expect(graphemes).toEqual(expect.arrayContaining(['s', 't', 'ai', 'oa', 'v', 'sh', 'th']));
    // Sounds in each group from 1 to 7; together they make 25 in a form.
    const sizes = [1, 2, 3, 4, 5, 6, 7].map(n => sounds.items.filter(i => i.group === n).length);
    expect(sizes).toEqual([4, 4, 4, 4, 3, 3, 3]);
  }
});
