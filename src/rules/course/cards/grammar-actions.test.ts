/*
 * Checks against the built-in record that only the verb block carries tenses, and with an emptied
 * record that a missing part throws.
 */
import { expect, test } from 'vitest';
import { GRAMMAR_ACTIONS, grammarActionBlock } from './grammar-actions.ts';

test('only the card for verbs has the tenses', () => {
  expect(grammarActionBlock(GRAMMAR_ACTIONS, 'VERB')).toEqual({
    action: 'Roll your hands over each other: busy doing.',
    tense: 'Past: point behind you. Now: point down. Future: point in front.',
  });
  // Comparing the keys shows that tense is left out altogether, not set to undefined.
  expect(Object.keys(grammarActionBlock(GRAMMAR_ACTIONS, 'NOUN'))).toEqual(['action']);
});

test('a part of speech without an action is broken content', () => {
  const record = { ...GRAMMAR_ACTIONS, actions: [] };
  expect(() => grammarActionBlock(record, 'NOUN')).toThrow('no grammar action for NOUN');
});
