import { LEVEL_NAME_PATTERNS } from '../../model/projector-words.ts';
import { unsafeWordsText } from '../plan/block-types/custom-cards.ts';

export const PICTURE_BOOK_LABEL = 'Picture book';

/**
 * What the class reads in place of a title that names a level: a book that the club adds itself may be called after the
 * class it is for. "The Winner" and a publisher's "Level 1" tell nothing of a child.
 */
export function titleForClass(title: string): string {
  return levelWords(title).length > 0 ? PICTURE_BOOK_LABEL : title;
}

/** Tells so whoever adds or reviews the book. */
export function bookTitleProblem(title: string): string | null {
  const problem = unsafeWordsText(levelWords(title), 'no levels');
  return problem && `${problem} The class reads “${PICTURE_BOOK_LABEL}”.`;
}

function levelWords(title: string): string[] {
  return [...new Set(LEVEL_NAME_PATTERNS.flatMap(pattern => pattern.exec(title)?.[0] ?? []))];
}
