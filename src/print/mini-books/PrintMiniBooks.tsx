/*
 * Lets an adult choose books from one shelf and prints each on a sheet of its own. The link
 * decides the shelf and the first choice; after that the tick boxes and the button for all books
 * change the same signal. The sheets follow from that choice, and the print button waits until
 * their pictures are in place.
 */
import { Link } from '../../shell/routing/Link.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { PrintBar } from '../../ui/print/PrintBar.tsx';
import { PrintPreview } from '../../ui/print/PrintPreview.tsx';
import { TickBoxes } from '../frame/TickBoxes.tsx';
import { useQueryChoice } from '../frame/use-query-choice.ts';
import { type LittleBookEntry, shelfOf } from './books.ts';
import { LittleBookSheet } from './LittleBookSheet.tsx';
import { ShelfLinks } from './ShelfLinks.tsx';
import { usePicturesInPlace } from './use-pictures-in-place.ts';

const lessonsOf = (entries: readonly LittleBookEntry[]) => entries.map(({ lesson }) => lesson);

export function PrintMiniBooks() {
  const shelf = shelfOf(router.query);
  const { pack, level, entries, named } = shelf;
  // Begins with the book that the link names, or else with the first on the shelf; an empty shelf
  // gives no choice. The shelf needs no key of its own here, because it comes from the same query
  // that renews the choice.
  const chosen = useQueryChoice(() => lessonsOf(named ? [named] : entries.slice(0, 1)));
  // Filtering the shelf, not the choice, prints the books in shelf order however they were ticked,
  // and passes over a lesson that is not on this shelf.
  const books = entries.filter(({ lesson }) => chosen.value.includes(lesson));
  // Several can't be open at once: then the link leads to the shelf.
  const lesson = books.length === 1 ? books[0]!.lesson : undefined;
  // Goes by the chosen books, so ticking another one can make the button busy again until its
  // pictures have arrived.
  const hasPictures = usePicturesInPlace(books);
  return (
    <div>
      <PrintBar
        title="Print mini books"
        note={
          <>
            One A4 sheet a book, printed on one side at 100%. Cut along the long dashed line in the
            middle, then fold into 8 pages. A class copy: keep it at the club. No printer?{' '}
            <Link href={href('/mini-books', { pack, level, lesson })}>Copy its pages</Link>.
          </>
        }
        underTabs
        disabled={books.length === 0}
        busy={!hasPictures}
        actions={
          <Button data-testid="mini-choose-all" onClick={() => (chosen.value = lessonsOf(entries))}>
            Choose all 12
          </Button>
        }
      >
        <ShelfLinks path="/print/mini-books" shelf={shelf} />
        <TickBoxes
          legend="Books to print"
          options={entries.map(({ lesson, code, book }) => ({
            key: lesson,
            label: `${code} · ${book.title}`,
          }))}
          chosen={chosen.value}
          columnWidth="19rem"
          testid="mini-choice"
          onValue={lessons => (chosen.value = lessons)}
        />
      </PrintBar>
      <PrintPreview>
        {books.map(entry => (
          <LittleBookSheet key={entry.code} entry={entry} />
        ))}
      </PrintPreview>
    </div>
  );
}
