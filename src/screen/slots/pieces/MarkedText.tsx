/*
 * Cuts a text into words and the pieces between them, and renders each word with its sound marks
 * while the other pieces pass through as plain strings.
 */
import { useMemo } from 'preact/hooks';
import { PhonicsWord } from '../../../media/audio/PhonicsWord.tsx';
import { sentenceTokens } from '../../../rules/course/board/sentence-tokens.ts';
import { PHONICS_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import { toSoundButtonWord } from '../../../rules/course/words/sound-buttons.ts';
import { markWordSegments } from '../../../rules/media/dot-dash-heart.ts';

interface MarkedTextProps {
  text: string;
  marks?: boolean;
  variant?: 'word' | 'sentence';
}

/** Any text with the dots and dashes of its sounds; what lies between the words stays as it is. */
export function MarkedText({ text, marks = true, variant = 'sentence' }: MarkedTextProps) {
  // Depends on the text alone: `marks` and `variant` are applied below, so switching them does not
  // look the words up again. A word becomes an object and anything else stays a string, which is
  // how the rendering tells them apart.
  const parts = useMemo(
    () =>
      sentenceTokens(text).map(token =>
        token.kind === 'word'
          ? toSoundButtonWord(markWordSegments(token.text, PHONICS_LEXICON))
          : token.text,
      ),
    [text],
  );
  return (
    <>
      {parts.map((part, index) =>
        typeof part === 'string' ? (
          part
        ) : (
          <PhonicsWord key={index} word={part} marks={marks} variant={variant} />
        ),
      )}
    </>
  );
}
