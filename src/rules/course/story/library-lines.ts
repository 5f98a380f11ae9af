import { countText } from '../../../base/figure-text.ts';

// What the adults read of a book from the shelf.

export function libraryStoryLine(title: string, pageCount: number): string {
  return `“${title}”, ${countText(pageCount, 'page')} · Stories library`;
}

export function libraryBookLine(title: string): string {
  return `Book: “${title}” (from the Stories library).`;
}

export function libraryQuestionsLine(title: string): string {
  return `Questions from “${title}”.`;
}
