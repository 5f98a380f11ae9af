/*
 * Builds the record a teacher's class link is made from, and turns a link that was read into the
 * practice a family sees. The parent tip is not in the link: it is worked out from track and week,
 * so a change in `TIP_ROTATION` also changes what links already sent show.
 */
import { HOME_PROGRESS_SKILLS } from '../../assessment/skill/skill-enums.ts';
import { HOME_PACKS } from '../../course/cards/home-packs.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { clampDailyCap } from '../../model/device-defaults.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import type { HomePayload } from '../home-payload.ts';
import { type ClassLink, checkLinkWeek } from './class-link.ts';

/** The parent tips of a track, one a week. */
export const TIP_ROTATION: Readonly<Record<Track, readonly number[]>> = {
  B1: [0, 1, 2, 3],
  B2: [0, 2, 1, 3],
  INT: [0, 3, 4, 5],
  ADV: [0, 4, 3, 5],
};

export function tipForWeek(track: Track, week: number): number {
  const tips = TIP_ROTATION[track];
  // Week 1 takes the first tip and week 5 starts again, as 4 % 4 = 0. A week below 1 or with a
  // fraction also takes the first.
  const weeksGone = Number.isInteger(week) && week > 0 ? week - 1 : 0;
  return tips[weeksGone % tips.length]!;
}

interface ClassWeek {
  level: Track;
  lesson: { pack: ThemePackId; lesson: LessonId };
  week: number;
  today: string;
  cap?: unknown;
}

export function classLinkRecord({ level, lesson, week, today, cap }: ClassWeek): ClassLink {
  // Fails before a record exists; the date and names are tested only in `encodeClassLink`.
  checkLinkWeek(week);
  return {
    level,
    theme_pack: lesson.pack,
    lesson: lesson.lesson,
    week,
    issued_on: today,
    cap: clampDailyCap(cap),
  };
}

/** The practice that a class link stands for: the week's pack, and nothing about any child. */
export function classLinkPayload(link: ClassLink): HomePayload {
  const { level, theme_pack, lesson, week, issued_on, cap } = link;
  // Name and ref stay empty and each skill is null, so `hasProgress` is false. SEASON_A is left
  // out, as it is for child codes.
  return {
    first_name: '',
    ref: '',
    week,
    lesson,
    track: level,
    pack: 'HP_WEEK',
    minutes: HOME_PACKS.HP_WEEK.minutes,
    progress: HOME_PROGRESS_SKILLS.map(() => null),
    tip: tipForWeek(level, week),
    cap,
    issued_on,
    ...(theme_pack !== 'SEASON_A' && { theme_pack }),
  };
}
