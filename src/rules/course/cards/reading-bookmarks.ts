/** As printed on the strips. Lessons name a bookmark by its id. */
export const BOOKMARK_TITLES = {
  FOUR_SQUARE: 'My reading bookmark',
  PAUSE_PROMPT_PRAISE: 'Reading buddy',
  GRAMMAR_COLOURS: 'Word colours',
} as const;
export type BookmarkId = keyof typeof BOOKMARK_TITLES;

/** A strip printed four to a page; all packs share the bookmarks. */
export interface ReadingBookmark {
  readonly id: BookmarkId;
  readonly title: string;
  readonly items: readonly BookmarkItem[];
  readonly foot: string;
  /** Tells the adults where the bookmark is used. */
  readonly used_in: string;
  readonly needs_review: true;
}

export interface BookmarkItem {
  readonly head: string;
  readonly text: string;
  readonly action?: string;
}

/**
 * What an adult looks for when a lesson's station names it: a numbered card, a bookmark by its printed
 * title, or what the children have made themselves.
 */
export function stationCardName(reference: string, card = 'Card'): string {
  if (reference.startsWith('#')) return `${card} ${reference}`;
  const title =
    Object.hasOwn(BOOKMARK_TITLES, reference) && BOOKMARK_TITLES[reference as BookmarkId];
  return title ? `Bookmark “${title}”` : reference;
}
