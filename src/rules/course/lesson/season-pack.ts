import type { ThemePackId } from '../../model/club-constants.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import type { MissionCard } from '../cards/mission-cards.ts';
import type { MissionSheet } from '../cards/mission-sheets.ts';
import type { LessonScript } from './lesson-script.ts';
import type { RedAlert } from './red-alert-lines.ts';

/** One theme pack: twelve lessons with everything that belongs to them. */
export interface SeasonPack {
  readonly pack: ThemePackId;
  readonly lessons: readonly LessonScript[];
  readonly red_alerts: Readonly<Partial<Record<LessonId, RedAlert>>>;
  readonly mission_cards: readonly MissionCard[];
  readonly mission_sheets: readonly MissionSheet[];
}

/** A pack that clubs can be taught from, its lessons in order. */
export interface WrittenPack extends SeasonPack {
  readonly red_alerts: Readonly<Record<LessonId, RedAlert>>;
}

/**
 * Null while a lesson or a red alert is missing. `checkSeasonLessons` runs in the tests of the lessons
 * only: here it would hold up every page that shows one.
 */
export function writtenPack(pack: SeasonPack): WrittenPack | null {
  const { lessons, red_alerts } = pack;
  const isComplete =
    lessons.length === LESSON_IDS.length &&
    LESSON_IDS.every(
      id => red_alerts[id] !== undefined && lessons.some(({ lesson_id }) => lesson_id === id),
    );
  if (!isComplete) return null;
  return {
    ...pack,
    red_alerts: red_alerts as WrittenPack['red_alerts'],
    lessons: LESSON_IDS.flatMap(id => lessons.find(({ lesson_id }) => lesson_id === id) ?? []),
  };
}

export function hasContent(pack: SeasonPack): boolean {
  const { lessons, red_alerts, mission_cards, mission_sheets } = pack;
  const lists = [lessons, mission_cards, mission_sheets, Object.keys(red_alerts)];
  return lists.some(list => list.length > 0);
}
