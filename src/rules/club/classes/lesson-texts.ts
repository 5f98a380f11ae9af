/*
 * Turns a class's lesson slot into what is shown for a week: a title, a link to the lessons map, a
 * remark on a calendar jump, and the classes that share the level. Title and link take the slot's
 * own pack and fall back on that of the week. With nothing to tell, the link and the remarks are
 * null, while the title has a fixed text.
 */
import { listText } from '../../../base/figure-text.ts';
import {
  lessonJumpAt,
  lessonSlot,
  slotIndex,
  slotWithoutJumpAt,
} from '../../course/calendar/lesson-slots.ts';
import { LESSON_THEME_TITLES } from '../../course/lesson/lesson-titles.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonCode, packLetter } from '../../model/lesson-codes.ts';
import { LESSON_COUNT, LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';
import type { ClassSlot } from './class-lessons.ts';
import { packOfWeek } from './session-lessons.ts';

export const FIRST_WEEK_TEXT = 'Week 1: first assessments';
export const NO_LESSON_TEXT = 'No lesson yet';

/** A lesson's code with its theme title. */
export function lessonTitleText(
  config: ClubConfig,
  track: Track,
  week: number,
  { slot, week1, picked, none, pack = packOfWeek(config, week) }: ClassSlot,
): string {
  if (none) return 'No lesson';
  // A lesson picked for week 1 gets past this line and shows its title.
  if (week1 && !picked) return FIRST_WEEK_TEXT;
  if (!slot) return NO_LESSON_TEXT;
  return `${lessonCode(pack, track, slot.lesson)} · ${LESSON_THEME_TITLES[pack][slot.lesson]}`;
}

/** What a lesson jump at exactly this week did to the track. */
export function lessonChangedText(
  config: ClubConfig,
  track: Track,
  week: number,
  pack: ThemePackId,
): string | null {
  if (!lessonJumpAt(config, week, track)) return null;
  const before = slotWithoutJumpAt(config, week, track);
  const now = lessonSlot(config, week, track);
  if (!before || !now) return null;
  const code = (lesson: LessonId) => lessonCode(pack, track, lesson);
  // Counted across seasons: from lesson 11 to lesson 1 of the next season is 2 steps, not a step
  // back.
  const steps = slotIndex(now) - slotIndex(before);
  if (steps === 0) return null;
  if (steps < 0) return `Back to ${code(now.lesson)} (changed)`;
  // A range would name the single skipped lesson twice.
  if (steps === 1) return `Skipped ${code(before.lesson)} (changed)`;
  // The remainder brings an index of a later season back into the list of ids: season 2, lesson 1
  // has index 12, so 11 % 12 picks L12.
  const lastSkipped = LESSON_IDS[(slotIndex(now) - 1) % LESSON_COUNT]!;
  return `Skipped ${code(before.lesson)}–${code(lastSkipped)} (changed)`;
}

export interface LessonsLink {
  path: string;
  query: { lesson: LessonId; level: Track; season: string };
  /** The lesson's code. */
  lesson: string;
}

/** Names the season: by itself the lessons map opens on the one that most classes are in. */
export function lessonsLink(
  config: ClubConfig,
  track: Track,
  week: number,
  { slot, pack = packOfWeek(config, week) }: ClassSlot,
): LessonsLink | null {
  if (!slot) return null;
  return {
    path: '/curriculum',
    query: { lesson: slot.lesson, level: track, season: packLetter(pack) },
    lesson: lessonCode(pack, track, slot.lesson),
  };
}

/**
 * Classes are told apart by id, so another one with the same name still counts.
 */
export function sameLevelClasses(team: Team, teams: readonly Team[]): Team[] {
  return sortLiveTeams(teams).filter(
    other => other.level === team.level && other.team_id !== team.team_id,
  );
}

export function sharedWithText(others: readonly Team[]): string | null {
  if (others.length === 0) return null;
  return `Shared with ${listText(others.map(({ name }) => name))} (same level)`;
}
