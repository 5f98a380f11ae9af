/*
 * Checks which words keep a card's text off the big screen, and what then becomes of the card. The
 * table tries single texts. The tests after it pass whole cards both to the functions that word a
 * warning for the planner and to those that build what the screen shows. The last two cover
 * tidying typed lines and removing stored pictures.
 */
import { expect, test } from 'vitest';
import { aBlock } from '../../../../testing/course/plans.ts';
import { cleanCardLines } from './card-lines.ts';
import {
  blockCardProblems,
  customCardProblems,
  customCardText,
  quietCardText,
  stripCardImages,
  unsafeCardWords,
} from './custom-cards.ts';

// Each card pattern gives at most its first match, so "Last place and the weakest" lists just
// "Last place": both phrases belong to one pattern. Case counts for the bare short name: "INT" and
// "Int" are found, "int" is not.
test.each([
  ['Well done, winners!', ['winners']],
  ['Our Top 3 readers', ['Top 3']],
  ['b1 stars', ['b1']],
  ['F1 stays, F2 goes to the corner', ['F1']],
  ['Fundamental 2 sits down', ['Fundamental 2']],
  ['Advanced readers', ['Advanced']],
  ['INT first', ['INT']],
  ['point to the int', []],
  ['Fund 1 reading', ['Fund 1']],
  ['Lvl 2 spelling', ['Lvl 2']],
  ['F 2 sounds', ['F 2']],
  ['Int group cards', ['Int']],
  ['INT1 reads', ['INT1']],
  ['Fund One cards', ['Fund One']],
  ['The sound f, 2 rounds', []],
  ['We need funds: 20 naira', []],
  ['Last place and the weakest', ['Last place']],
  ['Frank is the best cook', []],
  ['You all read so well!', []],
])('on a card, "%s" may not say %j', (text, words) => {
  expect(unsafeCardWords(text)).toEqual(words);
});

test('the planner hears of every text that the screen will hide', () => {
  const content = { card_title: 'B1 stars', card_lines: ['Hello', 'Advanced readers'] };
  expect(customCardProblems(content, 'Part 2 (custom card)')).toEqual([
    'Part 2 (custom card), title: "B1" cannot go on the big screen (no scores, levels or rankings).',
    'Part 2 (custom card), line 2: "Advanced" cannot go on the big screen (no scores, levels or rankings).',
  ]);
  // Hidden texts are counted with the title included: one title and one line make 2.
  expect(customCardText(content)).toEqual({ title: '', lines: ['Hello'], hidden: 2 });
});

test('the planner hears of a card that names a child, whatever the dots', () => {
  const content = { card_title: 'Ụgọchi reads', card_lines: ['Ugo the eagle sings'] };
  // The stored name has no dots and ends in an initial, yet the dotted spelling is found. The
  // line's first word is on the list too and still raises nothing.
  expect(customCardProblems(content, undefined, ['Ugochi A.', 'Ugo'])).toEqual([
    'Custom card, title: "Ụgọchi" cannot go on the big screen (no children’s names).',
  ]);
});

test('during one-to-one tests it is the quiet card that cannot be shown', () => {
  const block = aBlock('one_to_one_tests', { content: { card_lines: ['Draw', 'Ask Ada'] } });
  expect(blockCardProblems(block, ['Ada'])).toEqual([
    'Quiet card, line 2: "Ada" cannot go on the big screen (no children’s names).',
  ]);
});

test('a quiet card has a title of its own, but not in place of a hidden one', () => {
  expect(quietCardText({}).title).toBe('Quiet drawing or bingo');
  // A hidden title counts as 1, so the card is not empty and the default title stays away.
  expect(quietCardText({ card_title: 'Winners draw' })).toEqual({
    title: '',
    lines: [],
    hidden: 1,
  });
});

test('of the lines, three are kept, without empty ones at the end', () => {
  expect(cleanCardLines(['a', 'b', 'c', 'd'])).toEqual(['a', 'b', 'c']);
  expect(cleanCardLines([' Hello ', '', ' '])).toEqual(['Hello']);
  // An empty line before a text is kept, so the text stays on its row.
  expect(cleanCardLines(['', 'Hello'])).toEqual(['', 'Hello']);
});

test('old card pictures stay behind; data without any is not copied', () => {
  const other = { lines: ['a'] };
  const plan = { blocks: [{ card_image: 'data:…', card_title: 'Hi' }, other] };
  const stripped = stripCardImages(plan);
  expect(stripped).toEqual({ blocks: [{ card_title: 'Hi' }, other] });
  // These compare by identity: an unchanged part, or a whole plan without pictures, comes back as
  // the same object.
  expect(stripped.blocks[1]).toBe(other);
  expect(stripCardImages(stripped)).toBe(stripped);
});
