/*
 * Finds a lesson in a season and derives the title, subtitle, sound labels and mission cards of
 * one level's page. The title and subtitle go through lessonInSeason first, so a missing lesson
 * stops them before any text is made; the list helpers return an empty list when nothing matches.
 */
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import { type MissionCard, sortMissionCards } from '../../course/cards/mission-cards.ts';
import { type LessonScript, screenOf } from '../../course/lesson/lesson-script.ts';
import type { SeasonPack } from '../../course/lesson/season-pack.ts';
import type { Phoneme } from '../../course/words/phonemes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { focusHeadline } from './focus-headline.ts';
import { isFundamentalLevel, type PageLevel } from './page-levels.ts';
import { newSoundLabels, type SoundLabel, soundCardLabel } from './sound-labels.ts';

/** Throws for a lesson that the pack lacks: the built-in content is broken then. */
export function lessonInSeason(season: SeasonPack, lesson: LessonId): LessonScript {
  const script = season.lessons.find(({ lesson_id }) => lesson_id === lesson);
  if (!script) throw new Error(`Lesson ${lesson} is not in this season`);
  return script;
}

export function levelPageTitle(season: SeasonPack, lesson: LessonId, level: PageLevel): string {
  const script = lessonInSeason(season, lesson);
  // Only the shared page is named after the story on screen P2; without that story it takes the
  // lesson's theme, as the other levels do.
  const story = level === 'SHARED' ? screenOf(script, 'P2')?.big_screen_ui.story : undefined;
  return story?.title ?? script.theme.en;
}

export function levelSubtitle(
  season: SeasonPack,
  lesson: LessonId,
  level: PageLevel,
  phonemes: readonly Phoneme[],
): string {
  const script = lessonInSeason(season, lesson);
  if (level === 'SHARED') return `Questions · ${script.tiered_qa.moral}`;
  // An empty list sends the other levels on to the card or focus below.
  const sounds = isFundamentalLevel(level) ? (lessonOutline(level, lesson).sounds ?? []) : [];
  if (sounds.length > 0) {
    // The Set keeps a label once when several sounds share it.
    const labels = new Set(sounds.map(id => soundCardLabel(id, phonemes)));
    return `New sounds ${[...labels].join(' · ')}`;
  }
  // The first card in sorted order gives the subtitle; a level without a card falls back to the
  // opening sentence of its focus.
  const [card] = levelMissionCards(season, lesson, level);
  return card ? `Card #${card.number} · ${card.title}` : focusHeadline(script.tracks[level].focus);
}

export function levelSoundLabels(
  lesson: LessonId,
  level: PageLevel,
  phonemes: readonly Phoneme[],
): SoundLabel[] {
  return newSoundLabels(lesson, phonemes).filter(({ track }) => track === level);
}

export function levelMissionCards(
  season: SeasonPack,
  lesson: LessonId,
  level: PageLevel,
): MissionCard[] {
  const own = season.mission_cards.filter(card => card.lesson === lesson && card.track === level);
  return sortMissionCards(own);
}
