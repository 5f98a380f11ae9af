/*
 * Guards that every grapheme the skill check and placement forms ask for has an example word per
 * sound, and that the lexicon splits that word so the grapheme says that sound.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { CHECKER_LEXICON } from './lists/phonics-lexicon.ts';
import { wordsForSpelling } from './sound-words.ts';
import { spellingIndex, spellingPhonemeIds } from './spelling-index.ts';

const asked = new Set([
  ...skillCheckBank.forms.flatMap(form => form.sounds.items.map(item => item.grapheme)),
  ...builtInPlacement().forms.flatMap(form => form.letter_sounds.map(item => item.grapheme)),
]);

test.each([...asked])(
  'each sound of %s is heard in a word of the course spelt with it',
  spelling => {
    const heard = wordsForSpelling(spelling).map(word => {
      const known = CHECKER_LEXICON.layer1.find(entry => entry.word === word);
      return known?.phoneme_ids[known.phoneme_boxes.indexOf(spelling)];
    });
    // Order counts too: both sides follow their sound catalogue. A sound without a word shortens
    // the left list.
    expect(heard).toEqual(spellingPhonemeIds(spelling, spellingIndex(CHECKER_LEXICON)));
    // Two empty lists would pass the comparison above.
    expect(heard).not.toEqual([]);
  },
);
