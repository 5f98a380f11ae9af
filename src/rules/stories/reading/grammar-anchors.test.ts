/*
 * Checks how story text is cut into marked and plain runs, both by a pack's own word list and by
 * the rules that stand in when the list is empty. It also covers the counts per category and the
 * plurals that are left out.
 */
import { expect, test } from 'vitest';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import type { SyntaxAnchor } from '../pack/story-pack.ts';
import { anchorCounts, anchorTokens, anchorWords } from './grammar-anchors.ts';
import { ANCHOR_CATEGORIES, type AnchorCategory } from './story-stages.ts';

const ALL = new Set(ANCHOR_CATEGORIES);
const anchor = (token: string, category: AnchorCategory): SyntaxAnchor => ({
  token,
  category,
  gesture_hint: '',
});
/**
 * Writes a marked run as text:CATEGORY and a plain one as bare text. With no anchors given, the
 * word rules decide.
 */
const marked = (text: string, active = ALL, anchors: SyntaxAnchor[] = []) =>
  anchorTokens(text, active, anchors).map(run =>
    run.anchor ? `${run.text}:${run.anchor}` : run.text,
  );

test('the runs give the text back, with each grammar word on its own', () => {
  expect(marked('She ran to the dogs.')).toEqual([
    'She:GENDER_PRONOUN',
    ' ',
    'ran:PAST_TENSE',
    ' to ',
    'the:ARTICLE',
    ' ',
    'dogs:PLURAL_S',
    '.',
  ]);
  // A word whose category is switched off joins the plain text around it, so "She " is one run
  // here.
  expect(marked('She ran.', new Set(['PAST_TENSE']))).toEqual(['She ', 'ran:PAST_TENSE', '.']);
});

// Listed and story words meet in lower case with a straight apostrophe, yet the runs keep the
// story's own spelling. "the" and "dogs" stay plain because a list replaces the rules for all
// categories, even those it has no word for.
test('a pack that lists words switches the rules off', () => {
  const anchors = [anchor('SHE', 'GENDER_PRONOUN'), anchor("didn't", 'PAST_TENSE')];
  expect(marked('She didn’t see the dogs', ALL, anchors)).toEqual([
    'She:GENDER_PRONOUN',
    ' ',
    'didn’t:PAST_TENSE',
    ' see the dogs',
  ]);
});

test('a listed plural without an s is neither shown nor counted', () => {
  const syntax_anchors = ['Legs', 'feet', 'children'].map(word => anchor(word, 'PLURAL_S'));
  expect(marked('legs feet', ALL, syntax_anchors)).toEqual(['legs:PLURAL_S', ' feet']);
  expect(anchorWords('PLURAL_S', syntax_anchors)).toEqual(['Legs']);
});

// Each word is cut alone, so its first run tells its category. The set must shrink to the one
// expected value; null stands for words that the rules must leave plain.
test.each<[AnchorCategory | null, string]>([
  ['PAST_TENSE', 'needed was struck'],
  ['PLURAL_S', 'dogs boxes'],
  ['GENDER_PRONOUN', 'his Herself'],
  [null, 'need shed red bus class this girl’s reads jumps as feet children constructor'],
])('the rules find %s in: %s', (category, words) => {
  const found = words.split(' ').map(word => anchorTokens(word, ALL, [])[0]?.anchor);
  expect(new Set(found)).toEqual(new Set([category]));
});

// The order of the categories decides the mark, not the order of the list, which names ARTICLE
// first. Each count switches on one category alone, so the same words are counted twice over.
test('a word of two categories is marked as the first and counted under both', () => {
  const syntax_anchors = [anchor('dogs', 'ARTICLE'), anchor('dogs', 'PLURAL_S')];
  expect(marked('dogs', ALL, syntax_anchors)).toEqual(['dogs:PLURAL_S']);
  expect(anchorCounts(aStoryPack({ view_stage: { duration_sec: 60, syntax_anchors } }))).toEqual({
    GENDER_PRONOUN: 0,
    PLURAL_S: 2,
    PAST_TENSE: 0,
    ARTICLE: 2,
  });
});
