import type { ClubTier } from '../../../model/tiers.ts';
import { isOnlyLevel } from '../../../model/tracks.ts';
import type { SplitStationScreen } from '../../lesson/lesson-script.ts';
import { isShowDay } from '../../lesson/lesson-stages.ts';
import type { LeftGroup } from '../block-types/block-catalogue.ts';
import type { LessonPlan } from '../lesson-plan.ts';
import { sharedLessons } from '../lessons/lesson-entries.ts';

/** The lesson's own task for the children needs an adult who calls, hides or hands out something. */
export const BUILD_WORDS_ALONE = 'Build words with bottle caps.';
export const READ_TO_FAMILY = 'Read a little book to your family.';

export interface DayInRound {
  /** Levels without children. */
  readonly empty?: readonly ClubTier[];
  /** One adult has the whole day. */
  readonly isAlone?: boolean;
  readonly isWithoutFamilies?: boolean;
}

/** The families come to the show of most classes. One that is behind has its own among the children. */
export function familiesStayAway(plan: Pick<LessonPlan, 'lessons'>): boolean {
  const shared = sharedLessons(plan);
  return shared.length > 0 && !shared.some(({ lesson }) => isShowDay(lesson));
}

/** What the Fundamental class away from the big screen does in a group round, in a few words. */
export function offlineTask(
  screen: SplitStationScreen | null | undefined,
  lesson: unknown,
  atScreen: LeftGroup,
  { empty = [], isAlone = false, isWithoutFamilies = false }: DayInRound,
): string {
  const ofLesson = screen?.teacher_cues?.A2 || screen?.teacher_actions.A2 || '';
  if (!isShowDay(lesson)) {
    return screen && isAlone && !isOnlyLevel(empty) ? BUILD_WORDS_ALONE : ofLesson;
  }
  if (isWithoutFamilies) return BUILD_WORDS_ALONE;
  // The older classes show theirs in the second round.
  const shown: ClubTier[] = atScreen === 'B1' ? ['B1'] : ['B2', 'INT', 'ADV'];
  return shown.every(level => empty.includes(level)) ? READ_TO_FAMILY : ofLesson;
}
