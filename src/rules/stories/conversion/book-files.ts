/*
 * Sorts picked files into story packs, EPUBs and PDFs by the ending of their names, without
 * opening them, and picks the usable ones out of a folder.
 */
import { isStoryPackFileName } from '../pack/story-pack-file.ts';

export const BOOK_FILE_ACCEPT =
  '.json,application/json,.epub,application/epub+zip,.pdf,application/pdf';

export type BookFileKind = 'STORYPACK' | 'EPUB' | 'PDF';

export function bookFileKind(name: string): BookFileKind | null {
  if (/\.json$/i.test(name)) return 'STORYPACK';
  if (/\.epub$/i.test(name)) return 'EPUB';
  return /\.pdf$/i.test(name) ? 'PDF' : null;
}

/**
 * Digits are compared one by one, so "book10" comes before "book2".
 */
const byName = new Intl.Collator('en');

/** A folder holds all sorts of JSON files; only those named as story packs are meant. */
export function booksInFolder<Picked extends { name: string }>(files: readonly Picked[]): Picked[] {
  const isBook = ({ name }: Picked) =>
    bookFileKind(name) === 'STORYPACK' ? isStoryPackFileName(name) : bookFileKind(name) !== null;
  // `filter` makes a new array, so the sort leaves the caller's list in its order.
  return files.filter(isBook).sort((a, b) => byName.compare(a.name, b.name));
}
