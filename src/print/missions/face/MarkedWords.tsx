import type { MagicEWord, SlideWord } from '../../../rules/course/cards/mission-cards.ts';
import { glueRuns, magicESplit } from '../../../rules/course/cards/word-marks.ts';
import styles from './MarkedWords.module.css';

/** Letters that are said in one go are joined by a curve to slide a finger along. */
export function SlideWords({ words }: { words: readonly SlideWord[] }) {
  return (
    <ul class={styles.words} data-testid="mission-slide">
      {words.map(word => (
        <li key={word.word}>
          {glueRuns(word)?.map(({ text, glue }, at) =>
            glue ? (
              <b key={at} class={styles.glued}>
                {text}
              </b>
            ) : (
              text
            ),
          ) ?? word.word}
        </li>
      ))}
    </ul>
  );
}

/** An arc leads from the e back to the vowel that it changes. */
export function MagicEWords({ words }: { words: readonly MagicEWord[] }) {
  return (
    <ul class={styles.words} data-testid="mission-magic-e">
      {words.map(({ word, from }) => (
        <li key={word} class={from ? styles.pair : undefined}>
          {from && (
            <>
              {from}{' '}
              <span role="img" aria-label="becomes">
                →
              </span>{' '}
            </>
          )}
          <ArcWord word={word} />
        </li>
      ))}
    </ul>
  );
}

function ArcWord({ word }: { word: string }) {
  const parts = magicESplit(word);
  if (!parts) return <>{word}</>;
  return (
    <>
      {parts.before}
      <span class={styles.arc}>
        {parts.vowel}
        {parts.middle}
        {parts.e}
      </span>
    </>
  );
}
