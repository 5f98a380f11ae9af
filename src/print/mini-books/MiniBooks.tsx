/*
 * Shows either the covers of one shelf or a single open book, as the address says. Pack, level and
 * lesson in the query are the whole state: a cover links to the same page with a lesson, and the
 * way back is a link without one. Focus moves along with these links, to the head of a book that
 * opens and back to its cover when it closes.
 */
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { BookPicture } from '../../ui/stories/BookPicture.tsx';
import { useArrival, useReturnToLink } from '../frame/use-arrival.ts';
import { type LittleBookEntry, type Shelf, shelfOf } from './books.ts';
import styles from './MiniBooks.module.css';
import { ShelfLinks } from './ShelfLinks.tsx';

export function MiniBooks() {
  const shelf = shelfOf(router.query);
  const { pack, level, named } = shelf;
  // Has to be built just like the links in Covers, since the hook looks for the cover by its exact
  // href when the book closes. Another set of parameters here would leave the focus nowhere to
  // return to.
  const page = useReturnToLink(
    named ? href('/mini-books', { pack, level, lesson: named.lesson }) : null,
  );
  return (
    <div ref={page} class="page">
      <PageHeader
        title="Mini books"
        lede="An eight-page book for every Fundamental lesson. Open one to read it or print it."
        underTabs
      />
      <ShelfLinks path="/mini-books" shelf={shelf} />
      {named ? <Reader shelf={shelf} entry={named} /> : <Covers shelf={shelf} />}
    </div>
  );
}

/**
 * Each link keeps pack and level beside the lesson, so the opened book is looked up on this same
 * shelf and closing it leads back here.
 */
function Covers({ shelf: { pack, level, entries } }: { shelf: Shelf }) {
  return (
    <ul class={styles.shelf}>
      {entries.map(({ lesson, code, book }) => (
        <li key={code}>
          <Link
            class={styles.card}
            href={href('/mini-books', { pack, level, lesson })}
            data-testid="mini-book"
          >
            <Picture id={book.pictures?.[0]} />
            <b class={styles.title}>{book.title}</b>
            <span class={styles.quiet}>{code}</span>
          </Link>
        </li>
      ))}
    </ul>
  );
}

function Reader({ shelf: { pack, level }, entry }: { shelf: Shelf; entry: LittleBookEntry }) {
  const { lesson, code, book } = entry;
  // Follows the book's code, so going straight from one book to another moves the focus again. The
  // head has tabIndex -1 because a div can't take focus without it; the Tab key still passes it
  // by.
  const head = useArrival<HTMLDivElement>(code);
  return (
    <>
      <div ref={head} tabIndex={-1} class={styles.head}>
        <div class="row">
          <LinkButton icon="back" href={href('/mini-books', { pack, level })}>
            All books
          </LinkButton>
          <LinkButton
            variant="primary"
            icon="print"
            href={href('/print/mini-books', { pack, level, lesson })}
            data-testid="mini-print"
          >
            Print this book
          </LinkButton>
        </div>
        <h2 data-testid="mini-open">
          {code} · {book.title}
        </h2>
      </div>
      <ol class={styles.pages}>
        {book.pages.map((text, index) => (
          <li key={index} class={styles.card} data-testid="mini-page">
            <Picture id={book.pictures?.[index]} />
            <p class={styles.text}>{text}</p>
            <span class={styles.quiet}>{index + 1}</span>
          </li>
        ))}
      </ol>
    </>
  );
}

/**
 * Pictures are optional, for the whole book as for a single page. Without an id the frame is left
 * out too, so no empty box stands on the card.
 */
function Picture({ id }: { id: string | null | undefined }) {
  if (!id) return null;
  return (
    <div class={styles.picture}>
      <BookPicture id={id} />
    </div>
  );
}
