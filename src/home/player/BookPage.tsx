import { useSignal } from '@preact/signals';
import { Fragment } from 'preact';
import { useEffect } from 'preact/hooks';
import { bookArtPicture } from '../../data/course/book-art.ts';
import { PhonicsWord } from '../../media/audio/PhonicsWord.tsx';
import type { HomeStep } from '../../rules/home/home-step.ts';
import { BookPicture } from '../../ui/stories/BookPicture.tsx';
import styles from './BookPage.module.css';

/** With more words than this a page takes five lines and more on a small phone. */
const MANY_WORDS = 18;

export function BookPage({ step }: { step: Extract<HomeStep, { kind: 'PAGE' }> }) {
  const { page, of, tokens, picture } = step;
  const hasArt = useHasArt(picture);
  return (
    <>
      <p class={styles.number} data-testid="home-page-no">
        {page === 1 ? 'Cover' : `Page ${page} of ${of}`}
      </p>
      {picture && hasArt && (
        <div class={styles.art} data-testid="home-page-art">
          <BookPicture id={picture} />
        </div>
      )}
      <p
        key={page}
        class={styles.text}
        data-long={tokens.length > MANY_WORDS}
        data-testid="home-page"
      >
        {tokens.map(({ before, text, word, after }, index) => (
          <Fragment key={index}>
            {index > 0 && ' '}
            <span class={styles.token}>
              {before}
              {word ? <PhonicsWord word={word} variant="sentence" /> : text}
              {after}
            </span>
          </Fragment>
        ))}
      </p>
    </>
  );
}

/**
 * A picture that can't be had leaves no empty frame. Until that is known the last page's answer holds:
 * a book has all its pictures or none.
 */
function useHasArt(picture: string | undefined): boolean {
  const hasArt = useSignal(true);
  useEffect(() => {
    if (!picture) return;
    let isShown = true;
    void bookArtPicture(picture).then(art => {
      if (isShown) hasArt.value = art !== null;
    });
    return () => {
      isShown = false;
    };
  }, [picture]);
  return hasArt.value;
}
