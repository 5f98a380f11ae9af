/*
 * Lists what the child is asked in each part of a skill check, and how many wrong answers at the
 * start allow an early stop. An item's place in the list is its index in the part's responses, so
 * a changed order would attach marks to other items. The purpose alters only the blend part.
 */
import { passageWords } from './passage-text.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import type { SkillCheckPart, SkillCheckPurpose } from './skill-enums.ts';

export interface PartItem {
  text: string;
  kind: PartItemKind;
}

export type PartItemKind =
  | 'LETTER'
  | 'SOUND'
  | 'REAL'
  | 'NONWORD'
  | 'DECODABLE'
  | 'TRICKY'
  | 'WORD'
  | 'LITERAL'
  | 'INFERENTIAL'
  | 'RETELL'
  | 'GRAMMAR';

/**
 * Keeps the tested letters, which partItems drops when it reduces the word to text and kind.
 */
export interface BlendItem {
  word: string;
  /** The letters that the word tests. */
  focus: string;
  kind: 'REAL' | 'NONWORD';
}

/** Real words first; before a move-up the child reads only the made-up ones. */
export function blendItems(
  { blend }: Pick<SkillCheckForm, 'blend'>,
  purpose: SkillCheckPurpose,
): BlendItem[] {
  // This shifts the indexes: after five real words the first made-up word has index 5, but before
  // a move-up it has index 0.
  const real = purpose === 'MOVE_UP_CHECK' ? [] : blend.real_words;
  return [
    ...real.map((item): BlendItem => ({ ...item, kind: 'REAL' })),
    ...blend.nonwords.map((item): BlendItem => ({ ...item, kind: 'NONWORD' })),
  ];
}

/** The items of a part in the order of its responses. */
export function partItems(
  form: SkillCheckForm,
  part: SkillCheckPart,
  purpose: SkillCheckPurpose,
): PartItem[] {
  switch (part) {
    case 'subtest1_letters':
      return form.letters.items.map(text => ({ text, kind: 'LETTER' }));
    case 'subtest2_sounds':
      return form.sounds.items.map(({ grapheme }) => ({ text: grapheme, kind: 'SOUND' }));
    case 'subtest3_blend':
      return blendItems(form, purpose).map(({ word, kind }) => ({ text: word, kind }));
    case '4A':
      return form.read_words.items.map(({ word, kind }) => ({ text: word, kind }));
    case '4B':
      // Punctuation stays on the words, because partRows finds the sentence ends in these texts.
      return passageWords(form.passage.text).map(text => ({ text, kind: 'WORD' }));
    case 'subtest5_understand':
      // The retelling comes after all questions, so with four questions its index is 4.
      return [
        ...form.understand.questions.map(({ prompt, kind }) => ({ text: prompt, kind })),
        { text: form.understand.retell_prompt, kind: 'RETELL' },
      ];
    case 'subtest6_grammar':
      return form.grammar.items.map(({ prompt }) => ({ text: prompt, kind: 'GRAMMAR' }));
  }
}

/** How many first items, all wrong, let the adult stop the part; null where it can't be stopped. */
export function earlyStopAfter(form: SkillCheckForm, part: SkillCheckPart): number | null {
  switch (part) {
    case 'subtest1_letters':
      return form.letters.early_stop_after;
    case 'subtest2_sounds':
      return form.sounds.early_stop_after;
    case 'subtest3_blend':
      // The count is the same for both purposes, but it falls on the made-up words when the real
      // ones are left out.
      return form.blend.early_stop_after;
    case '4A':
      return form.read_words.early_stop_after;
    case '4B':
      return form.passage.early_stop_after;
    case 'subtest5_understand':
    case 'subtest6_grammar':
      return null;
  }
}
