/*
 * Turns the query of a link into the content of a printable catch-up card. Ids are looked up among
 * the children given; the group then decides the tracks, and these with the sounds decide the
 * words. Unknown or missing values raise no error but fall back: to the seat, to the time before
 * class, or to a game for the sounds and the week.
 */
import {
  type CatchUpGame,
  catchUpGameById,
  catchUpGameFor,
} from '../assessment/sounds/catch-up-games.ts';
import {
  CATCH_UP_SEAT,
  CATCH_UP_TIMING_LABELS,
  groupLesson,
  isCatchUpTiming,
  type LessonsByTrack,
} from '../assessment/sounds/catch-up-groups.ts';
import { catchUpWordsFor } from '../assessment/sounds/catch-up-words.ts';
import { namesAmong } from '../model/child-names.ts';
import { withPublicName } from '../model/public-name.ts';
import type { Student } from '../model/student.ts';
import { tierOf } from '../model/tiers.ts';

const MAX_SOUNDS = 2;
const NAME_ROWS = 5;

export interface CatchUpCard {
  readonly sounds: readonly string[];
  readonly leader: string;
  readonly when: string;
  readonly words: readonly string[];
  readonly game: CatchUpGame;
  /** Always five; the empty ones are filled in by hand. */
  readonly names: readonly string[];
}

/**
 * The card that a link describes. A mentor who leads the group reads it. `lessons` are the last that each track has had;
 * `seat` leads without a mentor.
 */
export function catchUpCard(
  query: Pick<URLSearchParams, 'get'>,
  week: number,
  students: readonly Student[],
  lessons: LessonsByTrack | null,
  seat: string = CATCH_UP_SEAT,
): CatchUpCard {
  // Done before anything else, so that leader and group are both named from the public names.
  const children = students.map(withPublicName);
  const list = (name: string) => (query.get(name) ?? '').split(',').filter(Boolean);
  const childOf = (id: string | null) => children.find(({ student_id }) => student_id === id);
  const nameOf = namesAmong(children);
  // Looked up among all children, so the leader need not be in the group.
  const leader = childOf(query.get('leader'));
  const sounds = list('sounds').slice(0, MAX_SOUNDS);
  // Unknown ids are dropped after the cut, so they leave fewer names and the rest move up.
  const group = list('kids')
    .slice(0, NAME_ROWS)
    .flatMap(id => childOf(id) ?? []);
  // Each track counts once; children of other tiers stay on the card but do not affect the words.
  const tracks = [...new Set(group.map(tierOf))].filter(
    tier => tier === 'B1' || tier === 'B2' || tier === 'INT',
  );
  const when = query.get('when');
  return {
    sounds,
    leader: leader ? nameOf(leader) : seat,
    when: CATCH_UP_TIMING_LABELS[isCatchUpTiming(when) ? when : 'BEFORE'],
    words: catchUpWordsFor(sounds, tracks, groupLesson(tracks, lessons)),
    game: catchUpGameById(query.get('game') ?? '') ?? catchUpGameFor(sounds, week),
    names: Array.from({ length: NAME_ROWS }, (_, row) => (group[row] ? nameOf(group[row]) : '')),
  };
}
