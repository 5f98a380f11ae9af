/** A strip printed four to a page; all packs share the bookmarks. */
export interface ReadingBookmark {
  readonly id: 'FOUR_SQUARE' | 'PAUSE_PROMPT_PRAISE' | 'GRAMMAR_COLOURS';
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
