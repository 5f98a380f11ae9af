import type { SoundBoxState } from '../../lessons/sound-box-state.ts';

interface SpelledWord {
  word: string;
  phoneme_boxes: readonly string[];
  phoneme_ids: readonly string[];
}

interface SpelledSound {
  id: string;
  spellings: readonly string[];
}

/** The sound of each box: as the word bank has the word, else by spelling; empty text when unknown. */
export function boxPhonemeIds(
  { word, boxes }: Pick<SoundBoxState, 'word' | 'boxes'>,
  words: readonly SpelledWord[],
  phonemes: readonly SpelledSound[],
): string[] {
  const split = boxes.join('|');
  const known = words.find(entry => entry.word === word && entry.phoneme_boxes.join('|') === split);
  if (known) return [...known.phoneme_ids];
  return boxes.map(box => phonemes.find(({ spellings }) => spellings.includes(box))?.id ?? '');
}
