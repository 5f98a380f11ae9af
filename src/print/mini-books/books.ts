/*
 * Turns the query of a link into a shelf: first the pack, then the level, then the entries for
 * that pair, and last the one entry that the link names. An unknown pack or level falls back to a
 * default instead of failing.
 */
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { THEME_PACKS } from '../../rules/course/calendar/club-cycles.ts';
import type { LittleBook } from '../../rules/course/lesson/lesson-script.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { lessonCode } from '../../rules/model/lesson-codes.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';

export const BOOK_TRACKS = ['B1', 'B2'] as const;
export type BookTrack = (typeof BOOK_TRACKS)[number];

export interface LittleBookEntry {
  readonly lesson: LessonId;
  readonly code: string;
  readonly book: LittleBook;
}

/** The books that a link asks for. */
export interface Shelf {
  readonly pack: ThemePackId;
  readonly level: BookTrack;
  readonly entries: readonly LittleBookEntry[];
  /** The one book that the link names, if any. */
  readonly named: LittleBookEntry | undefined;
}

export const { written } = seasonRegistry;

/**
 * Keeps what stands before the first ' · ', so 'One · Two' gives 'One'. An id that THEME_PACKS
 * lacks comes back as it is.
 */
export function packShortName(pack: string): string {
  return THEME_PACKS.find(({ id }) => id === pack)?.name.split(' · ')[0] ?? pack;
}

/**
 * Needs at least one written pack, because the fallback is the first of them.
 */
export function writtenPackOr(value: unknown): ThemePackId {
  return written.find(pack => pack === value) ?? written[0]!;
}

/**
 * The match is exact: null, 'b2' and other values give B1.
 */
export function bookTrack(value: unknown): BookTrack {
  return value === 'B2' ? 'B2' : 'B1';
}

export function littleBooksOf(pack: ThemePackId, track: BookTrack): LittleBookEntry[] {
  return seasonRegistry.lessonsOf(pack).map(({ lesson_id, minibooks }) => ({
    lesson: lesson_id,
    code: lessonCode(pack, track, lesson_id),
    book: minibooks[track],
  }));
}

export function shelfOf(query: URLSearchParams): Shelf {
  const pack = writtenPackOr(query.get('pack'));
  const level = bookTrack(query.get('level'));
  const entries = littleBooksOf(pack, level);
  // Without a lesson in the query `get` gives null, which equals no id, so `named` stays
  // undefined.
  const named = entries.find(({ lesson }) => lesson === query.get('lesson'));
  return { pack, level, entries, named };
}
