import { isFields, isOneOf } from '../../base/fields.ts';
import type { LessonIdsByTrack } from '../course/plan/lessons/lessons-by-slot.ts';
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

export const CAN_READ_NOW = 'Can read now';
const NOT_YET_DECODABLE = 'Not yet decodable';

const TRACK_NAMES: Readonly<Record<ReadableTrack, string>> = {
  B1: 'F1',
  B2: 'F2',
  INT: 'Intermediate',
};

export type ReaderFilter =
  | { readonly kind: 'ANY' | 'NO_TRACK' | 'NO_LESSON' }
  | {
      readonly kind: 'TRACK';
      readonly track: Band;
      readonly lesson: LessonId;
      /** The furthest lessons of earlier seasons and levels. */
      readonly before?: LessonIdsByTrack;
    };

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

/** From a child's track, that track's lesson this week, and what the child had before. */
export function readerFilter(
  track: ClubTier | null,
  lesson: LessonId | null,
  before: LessonIdsByTrack = {},
): ReaderFilter {
  if (track === 'ADV' || track === 'MENTOR') return { kind: 'ANY' };
  if (track === null) return { kind: 'NO_TRACK' };
  return lesson === null ? { kind: 'NO_LESSON' } : { kind: 'TRACK', track, lesson, before };
}

/** A book whose answer is not worked out yet fits no track. */
export function fitsReader(map: ReadableAfter | undefined, filter: ReaderFilter): boolean {
  if (filter.kind !== 'TRACK') return true;
  if (!map) return false;
  const { track, lesson, before = {} } = filter;
  if (track === 'ADV') return true;
  const isAfter = (of: ReadableTrack, had: LessonId | undefined) =>
    map[of] !== undefined && lessonNumber(map[of]) <= lessonNumber(had);
  // Who was moved down could not read the books of the level above.
  const upToOwn = READABLE_TRACKS.slice(0, READABLE_TRACKS.indexOf(track) + 1);
  return isAfter(track, lesson) || upToOwn.some(of => isAfter(of, before[of]));
}

/** Whether a book fits only by what the child had before: this season has its lesson still to come. */
export function fitsFromBefore(map: ReadableAfter | undefined, filter: ReaderFilter): boolean {
  return filter.kind === 'TRACK' && !fitsReader(map, { ...filter, before: {} });
}

export function fitsFirst<Item>(items: readonly Item[], fits: (item: Item) => boolean): Item[] {
  return [...items.filter(item => fits(item)), ...items.filter(item => !fits(item))];
}

export function readableProgressText(done: number, total: number): string {
  const figures = [done, total].map(count => count.toLocaleString('en'));
  return `Working out which lessons each book fits: ${figures.join(' / ')}`;
}
