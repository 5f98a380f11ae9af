import type { MarkedWord } from '../course/words/sound-buttons.ts';
import { findWord, type PhonicsLexicon } from '../course/words/week-words.ts';
import { isPiece, parseWordSpec } from '../course/words/word-specs.ts';

type Lexicon = Omit<PhonicsLexicon, 'contrast_packs'>;

/** The letters of one sound; a star is on both ends of a magic e. */
interface Box {
  readonly text: string;
  readonly star?: boolean;
}

/**
 * A dot for a letter, a dash for letters that say one sound, an arc for the two ends of a magic e,
 * a heart for what must be learnt by heart.
 */
export function markWordSegments(
  text: string,
  lexicon: Lexicon,
  trickyIndices?: readonly number[],
): MarkedWord {
  const word = text.trim();
  const lower = word.toLowerCase();
  const tricky =
    trickyIndices ??
    lexicon.tricky_words.find(entry => entry.word.toLowerCase() === lower)?.tricky_indices ??
    [];

  const segments: MarkedWord['segments'][number][] = [];
  let position = 0;
  for (const box of boxesOf(lower, lexicon)) {
    const from = position;
    position += box.text.length;
    const part = word.slice(from, position);
    if (tricky.some(index => index >= from && index < position)) {
      const before = segments.at(-1)?.mark === 'heart' ? segments.pop()!.text : '';
      segments.push({ text: before + part, mark: 'heart' });
    } else if (box.star && tricky.length === 0) {
      segments.push({ text: part, mark: 'arc' });
    } else {
      segments.push({ text: part, mark: [...box.text].length > 1 ? 'dash' : 'dot' });
    }
  }
  return { word, segments };
}

function boxesOf(word: string, lexicon: Lexicon): readonly Box[] {
  const known = findWord(lexicon.words, word)?.phoneme_boxes;
  if (known?.join('') === word) return known.map(text => ({ text }));
  const spec =
    lexicon.drill_specs?.find(each => each.replace(/[ *]/g, '') === word) ??
    findWord(lexicon.pattern_words ?? [], word)?.spec;
  if (spec) return parseWordSpec(spec).pieces.filter(isPiece);
  return spellingsOf(word, lexicon).map(text => ({ text }));
}

/** One sound, whether or not a sound card shows it: "drummer", "supper". */
const DOUBLED_CONSONANT = '([bdfglmnprstz])\\1';

function spellingsOf(word: string, { phonemes }: Lexicon): readonly string[] {
  const longestFirst = phonemes
    .flatMap(phoneme => phoneme.spellings)
    .filter(spelling => /^[a-z]{2,}$/.test(spelling))
    .sort((a, b) => b.length - a.length);
  return word.match(new RegExp([...longestFirst, DOUBLED_CONSONANT, '.'].join('|'), 'gsu')) ?? [];
}
