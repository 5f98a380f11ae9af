import { activeMentors } from '../../course/buddies/mentors.ts';
import { knownUpTo } from '../../course/calendar/course-outline.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import { enrollmentOf } from '../../model/enrollment.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { shortLevelName } from '../../model/levels.ts';
import { seatLabel } from '../../model/seats.ts';
import type { Student } from '../../model/student.ts';
import { tierOf } from '../../model/tiers.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { type SoundMatrix, studentColumn } from './sound-matrix.ts';

/** Children who practise the same one or two sounds together for 15 minutes. */
export interface CatchUpGroup {
  sounds: string[];
  students: string[];
  tracks: Track[];
}

export interface CatchUpResult {
  groups: CatchUpGroup[];
  /** Children who need work on a sound and are in no group. */
  ungrouped: string[];
}

export type LessonsByTrack = Readonly<Partial<Record<Track, LessonId | null>>>;

export interface CatchUpOptions {
  readonly exclude?: readonly string[];
  readonly maxGroups?: number;
  readonly lessons?: LessonsByTrack;
  /** For every track without an entry in `lessons`. */
  readonly lesson?: LessonId | null;
}

export const CATCH_UP_MIN = 3;
export const CATCH_UP_MAX = 5;
export const CATCH_UP_DEFAULT_MAX_GROUPS = 3;
/** Igbo speakers say these two their own way, and that is no gap to close. */
export const CATCH_UP_SKIP_SOUNDS: readonly string[] = ['th', 'er'];

export const CATCH_UP_TIMING_LABELS = {
  BEFORE: 'Before class',
  HALFWAY: 'Halfway through Groups',
} as const;
export type CatchUpTiming = keyof typeof CATCH_UP_TIMING_LABELS;

export const CATCH_UP_SEAT = seatLabel('T3');

interface Candidate {
  readonly id: string;
  readonly track: Track;
  readonly weak: ReadonlySet<string>;
}

/** One group for the third adult and one for each of up to two mentors. */
export function catchUpMaxGroups(mentors: number): number {
  const whole = Number.isFinite(mentors) ? Math.max(0, Math.floor(mentors)) : 0;
  return 1 + Math.min(2, whole);
}

/**
 * The groups that the club can lead, by the last lesson that each track has had. A child whose track has had
 * none has nothing to catch up on.
 */
export function clubCatchUpGroups(
  matrix: SoundMatrix,
  children: readonly Student[],
  lessons: LessonsByTrack,
): CatchUpResult {
  const hasBegun = (child: Student) => {
    const track = tierOf(child);
    return track && track !== 'MENTOR' && lessons[track];
  };
  return catchUpGroups(matrix, children.filter(hasBegun), {
    maxGroups: catchUpMaxGroups(activeMentors(children).length),
    lessons,
  });
}

/** Pairs of sounds come first: two sounds in one sitting help a child more than one. */
export function catchUpGroups(
  matrix: SoundMatrix,
  children: readonly Student[],
  options: CatchUpOptions = {},
): CatchUpResult {
  const { maxGroups = CATCH_UP_DEFAULT_MAX_GROUPS } = options;
  const sounds = matrix.rows
    .map(({ sound }) => sound)
    .filter(sound => !CATCH_UP_SKIP_SOUNDS.includes(sound));
  const pairs = sounds.flatMap((second, i) => sounds.slice(0, i).map(first => [first, second]));
  const singles = sounds.map(sound => [sound]);

  let pool = candidatesOf(matrix, children, options).filter(({ weak }) => weak.size > 0);
  const groups: CatchUpGroup[] = [];
  while (groups.length < maxGroups) {
    const best = bestOption(pairs, pool) ?? bestOption(singles, pool);
    if (!best) break;
    const members = best.children.slice(0, CATCH_UP_MAX);
    pool = pool.filter(child => !members.includes(child));
    groups.push({
      sounds: best.sounds,
      students: members.map(({ id }) => id),
      tracks: TRACKS.filter(track => members.some(child => child.track === track)),
    });
  }
  return { groups, ungrouped: pool.map(({ id }) => id) };
}

function candidatesOf(
  matrix: SoundMatrix,
  children: readonly Student[],
  { exclude = [], lessons = {}, lesson = null }: CatchUpOptions,
): Candidate[] {
  return children.flatMap(child => {
    const id = child.student_id;
    const track = tierOf(child);
    if (enrollmentOf(child) !== 'ACTIVE' || exclude.includes(id)) return [];
    if (!track || track === 'MENTOR' || track === 'ADV') return [];
    const own = lessons[track] === undefined ? lesson : lessons[track];
    const taught = own && new Set(knownUpTo(track, own).sounds.map(normaliseSoundId));
    const weak = [...studentColumn(matrix, id)]
      .filter(([, state]) => state === 'NEEDS_WORK')
      .map(([sound]) => sound)
      .filter(sound => !CATCH_UP_SKIP_SOUNDS.includes(sound) && (!taught || taught.has(sound)));
    return [{ id, track, weak: new Set(weak) }];
  });
}

/** The sounds that most children need; the first of equals, null when too few need any. */
function bestOption(
  options: readonly string[][],
  pool: readonly Candidate[],
): { sounds: string[]; children: Candidate[] } | null {
  let best: { sounds: string[]; children: Candidate[] } | null = null;
  for (const sounds of options) {
    const children = pool.filter(({ weak }) => sounds.every(sound => weak.has(sound)));
    if (children.length >= CATCH_UP_MIN && children.length > (best?.children.length ?? 0)) {
      best = { sounds, children };
    }
  }
  return best;
}

/** Names each group by its sounds, `ai+oa`; the second with the same ones is `ai+oa#2`. */
export function catchUpGroupKeys(groups: readonly Pick<CatchUpGroup, 'sounds'>[]): string[] {
  const counts = new Map<string, number>();
  return groups.map(({ sounds }) => {
    const key = sounds.join('+');
    const count = (counts.get(key) ?? 0) + 1;
    counts.set(key, count);
    return count > 1 ? `${key}#${count}` : key;
  });
}

export function lowestTrack(tracks: readonly Track[]): Track {
  return TRACKS.find(track => tracks.includes(track)) ?? 'B1';
}

/** A mixed group works with what its lowest track knows. */
export function groupLesson(
  tracks: readonly Track[],
  lessons: LessonId | LessonsByTrack | null,
): LessonId | null {
  if (lessons === null || typeof lessons === 'string') return lessons;
  return lessons[lowestTrack(tracks)] ?? null;
}

export function mixedTracksText(tracks: readonly Track[]): string | null {
  return tracks.length < 2 ? null : `Mixed ${tracks.map(shortLevelName).join(' and ')}`;
}

export function isCatchUpTiming(value: unknown): value is CatchUpTiming {
  return typeof value === 'string' && Object.hasOwn(CATCH_UP_TIMING_LABELS, value);
}
