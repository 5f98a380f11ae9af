import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { bookArtPicture } from '../../data/course/book-art.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import type { LittleBookEntry } from './books.ts';

/** False while pictures of these books are on their way: a sheet printed now would lack them for good. */
export function usePicturesInPlace(books: readonly LittleBookEntry[]): boolean {
  const inPlace = useSignal('');
  const shown = books.map(({ code }) => code).join();
  useEffect(() => {
    let isWanted = true;
    void putInPlace(books).then(() => {
      if (isWanted) inPlace.value = shown;
    });
    return () => {
      isWanted = false;
    };
  }, [shown]);
  return inPlace.value === shown;
}

/** A picture that cannot be loaded leaves its place empty, and nothing waits for it. */
async function putInPlace(books: readonly LittleBookEntry[]): Promise<void> {
  const ids = books.flatMap(({ book }) => book.pictures ?? []).filter(id => id !== null);
  await Promise.all(ids.map(id => bookArtPicture(id, 'line')));
  await afterPaint();
  const images = document.querySelectorAll<HTMLImageElement>('[data-picture] img');
  await Promise.allSettled([...images].map(image => image.decode()));
}
