/*
 * Prints a little book on one side of an A4 sheet as eight panels, in two rows of four, with
 * guides for folding and cutting drawn on top. The row constants decide where each page lands, so
 * that the pages follow one another once the sheet is folded. Page 1 is the cover, page 2 holds
 * words, and the others a picture above their text. Type size and picture width are worked out
 * from the text of each page.
 */
import type { LittleBook } from '../../rules/course/lesson/lesson-script.ts';
import {
  LITTLE_BOOK_BOTTOM_ROW,
  LITTLE_BOOK_TOP_ROW,
  littleBookFontSize,
  littleBookLines,
  littleBookPictureWidth,
  littleBookWords,
  wordPageFontSize,
} from '../../rules/print/little-book-layout.ts';
import { classNames } from '../../ui/class-names.ts';
import { BookPicture } from '../../ui/stories/BookPicture.tsx';
import type { LittleBookEntry } from './books.ts';
import styles from './LittleBookSheet.module.css';

/**
 * In millimetres of a landscape A4 sheet: four columns of 297 / 4 = 74.25 and two rows of 105. The
 * fold across the middle is drawn in the outer columns only, since the cut takes up the two
 * between them.
 */
const FOLD_LINES = 'M74.25 0V210M148.5 0V210M222.75 0V210M0 105H74.25M222.75 105H297';
/**
 * Runs from 74.25 to 222.75, which is 148.5 mm or two panels. It has to stop there: cut through to
 * the edges, the sheet would fall into two strips.
 */
const CUT_LINE = 'M74.25 105H222.75';

/** The sheet that one cut and a few folds make into a book. */
export function LittleBookSheet({ entry: { lesson, code, book } }: { entry: LittleBookEntry }) {
  // The top row is turned because folding brings its panels round the other way up. The cover
  // carries no page number.
  const panel = (page: number, isTurned: boolean) => (
    <div
      key={page}
      class={classNames(styles.panel, isTurned && styles.turned)}
      data-testid="lb-page"
      data-page={page}
    >
      <PageContent book={book} page={page} />
      {page > 1 && <span class={styles.number}>{page}</span>}
    </div>
  );
  return (
    <article
      class={`print-page little-book ${styles.sheet}`}
      aria-label={`${code} · ${book.title}`}
      data-testid="lb-sheet"
      data-lesson={lesson}
    >
      {LITTLE_BOOK_TOP_ROW.map(page => panel(page, true))}
      {LITTLE_BOOK_BOTTOM_ROW.map(page => panel(page, false))}
      <svg
        class={styles.guides}
        viewBox="0 0 297 210"
        preserveAspectRatio="none"
        aria-hidden="true"
      >
        <path d={FOLD_LINES} stroke="#888888" stroke-width="0.2" stroke-dasharray="1.5 2" />
        <path d={CUT_LINE} stroke="#000000" stroke-width="0.4" stroke-dasharray="4 2" />
      </svg>
    </article>
  );
}

function PageContent({ book, page }: { book: LittleBook; page: number }) {
  // Pages count from 1 and the arrays from 0. A page that the book lacks gives an empty panel
  // instead of an error, so the sheet keeps its eight places.
  const text = book.pages[page - 1] ?? '';
  const picture = book.pictures?.[page - 1];
  // The cover takes the title and the warm-up words from the book itself; the text of its first
  // page is not printed here.
  if (page === 1) {
    return (
      <>
        <h2 class={styles.title}>{book.title}</h2>
        {picture && <Picture id={picture} percent={100} />}
        <div>
          <p class={styles.label}>Warm-up words</p>
          <p class={styles.warmUp}>{book.warmup.join('   ')}</p>
        </div>
      </>
    );
  }
  // Sets its words by rules of its own and shows no picture, even if the book names one for this
  // page.
  if (page === 2) {
    const words = littleBookWords(text);
    return <Lines lines={words} points={wordPageFontSize(words)} />;
  }
  return (
    <>
      {picture && <Picture id={picture} percent={littleBookPictureWidth(text)} />}
      <Lines lines={littleBookLines(text)} points={littleBookFontSize(text)} />
    </>
  );
}

function Picture({ id, percent }: { id: string; percent: number }) {
  return (
    <div class={styles.picture} style={{ width: `${percent}%` }}>
      <BookPicture id={id} tone="line" />
    </div>
  );
}

/**
 * Keyed by position, because a book may well repeat a line.
 */
function Lines({ lines, points }: { lines: readonly string[]; points: number }) {
  return (
    <div style={{ fontSize: `${points}pt` }}>
      {lines.map((line, index) => (
        <p key={index}>{line}</p>
      ))}
    </div>
  );
}
