import { isFields, isOneOf } from '../../base/fields.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import { lessonCode } from '../model/lesson-codes.ts';
import { isLessonId, type LessonId, lessonNumber } from '../model/lesson-ids.ts';
import type { Band } from '../model/levels.ts';
import type { ClubTier } from '../model/tiers.ts';

/** Advanced readers read any book. */
export const READABLE_TRACKS = ['B1', 'B2', 'INT'] as const;
export type ReadableTrack = (typeof READABLE_TRACKS)[number];

/** The lesson after which each track can decode a story. Empty is an answer too: none can. */
export type ReadableAfter = Readonly<Partial<Record<ReadableTrack, LessonId>>>;

/** Raise it when the rule, the course or the word lists change: every stored answer then lapses. */
export const READABLE_VERSION = 1;

const NOT_YET_DECODABLE = 'Not yet decodable';

const TRACK_NAMES: Readonly<Record<ReadableTrack, string>> = {
  B1: 'F1',
  B2: 'F2',
  INT: 'Intermediate',
};

export type ReaderFilter =
  | { readonly kind: 'ANY' | 'NO_TRACK' | 'NO_LESSON' }
  | { readonly kind: 'TRACK'; readonly track: Band; readonly lesson: LessonId };

export function isReadableTrack(value: unknown): value is ReadableTrack {
  return isOneOf(READABLE_TRACKS, value);
}

/** The answer that a stored row holds, unless it is damaged or was worked out by another rule. */
export function currentReadableAfter(row: unknown): ReadableAfter | null {
  if (!isFields(row) || row['readable_version'] !== READABLE_VERSION) return null;
  const map = row['readable_after'];
  const isSound =
    isFields(map) &&
    Object.entries(map).every(([track, lesson]) => isReadableTrack(track) && isLessonId(lesson));
  return isSound ? map : null;
}

/** For one track, or for the first that can read the story; null when none can. */
export function readableAfterLabel(
  map: ReadableAfter,
  pack: ThemePackId,
  track?: Band | null,
): string | null {
  if (track === 'ADV') return 'Advanced readers: any book';
  const named = track ?? READABLE_TRACKS.find(candidate => map[candidate]);
  if (!named) return null;
  const lesson = map[named];
  return lesson
    ? `Readable after ${lessonCode(pack, named, lesson)}`
    : `${NOT_YET_DECODABLE} for ${TRACK_NAMES[named]}`;
}

/** The line under a story's title; an ellipsis until the answer is worked out. */
export function readableLine(map: ReadableAfter | undefined, pack: ThemePackId): string {
  return map ? (readableAfterLabel(map, pack) ?? NOT_YET_DECODABLE) : '…';
}

/** From a child's track and that track's lesson this week. */
export function readerFilter(track: ClubTier | null, lesson: LessonId | null): ReaderFilter {
  if (track === 'ADV' || track === 'MENTOR') return { kind: 'ANY' };
  if (track === null) return { kind: 'NO_TRACK' };
  return lesson === null ? { kind: 'NO_LESSON' } : { kind: 'TRACK', track, lesson };
}

/** A book whose answer is not worked out yet fits no track. */
export function fitsReader(map: ReadableAfter | undefined, filter: ReaderFilter): boolean {
  if (filter.kind !== 'TRACK') return true;
  if (!map) return false;
  if (filter.track === 'ADV') return true;
  const after = map[filter.track];
  return after !== undefined && lessonNumber(after) <= lessonNumber(filter.lesson);
}

export function fitsFirst<Item>(items: readonly Item[], fits: (item: Item) => boolean): Item[] {
  return [...items.filter(item => fits(item)), ...items.filter(item => !fits(item))];
}

export function readableProgressText(done: number, total: number): string {
  const figures = [done, total].map(count => count.toLocaleString('en'));
  return `Working out which lessons each book fits: ${figures.join(' / ')}`;
}
