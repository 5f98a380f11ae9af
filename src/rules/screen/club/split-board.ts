/*
 * Gathers what a group's board needs from its panel, its lesson and the written pack. The sound
 * journey is looked up first, since its presence decides which tools are built; the red alert
 * fields do not depend on it.
 */
import { quickCardsOf } from '../../course/board/quick-cards.ts';
import { type SplitTool, sentenceTools, splitTools } from '../../course/board/split-tools.ts';
import { pickDictationWords } from '../../course/cards/dictation-words.ts';
import {
  type RedAlertFocus,
  type RedAlertPair,
  redAlertFocusOf,
} from '../../course/lesson/red-alert-lines.ts';
import { reviewDictationWords } from '../../course/lesson/review-words.ts';
import type { WrittenPack } from '../../course/lesson/season-pack.ts';
import { CHECKER_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { type JourneyUnit, soundJourneyFor } from '../../planning/journey/sound-journey.ts';
import type { SplitSlot } from './stage-slot.ts';

/** All that a group works with at the big screen. */
export interface SplitBoard {
  /**
   * Null when soundJourneyFor has none for this lesson and track; the group then gets the full set
   * of tools.
   */
  readonly journey: readonly JourneyUnit[] | null;
  readonly tools: readonly SplitTool[];
  /**
   * Pairs from every red alert of the pack, not just from the one that the group's panel names.
   */
  readonly alertPairs: readonly RedAlertPair[];
  /**
   * Null when the panel names no red alert.
   */
  readonly alertFocus: RedAlertFocus | null;
}

/** After the pages of new sounds only the lesson's sentences are left of its tools. */
export function splitBoardOf(
  { left, lesson }: Pick<SplitSlot, 'left' | 'lesson'>,
  { lessons, red_alerts }: WrittenPack,
): SplitBoard {
  const { track, red_alert, no_dictation } = left;
  // The choice below tests for null, not for length: an empty journey would still lead to
  // sentenceTools.
  const journey = soundJourneyFor(lesson, track);
  return {
    journey,
    tools: journey
      ? sentenceTools(left)
      : splitTools(
          left,
          quickCardsOf(track, lesson),
          reviewDictationWords(lessons, track, lesson, CHECKER_LEXICON),
          no_dictation ? [] : pickDictationWords(lessons, track, lesson, CHECKER_LEXICON),
        ),
    alertPairs: Object.values(red_alerts).flatMap(({ pairs }) => pairs),
    alertFocus: red_alert ? redAlertFocusOf(red_alert, red_alerts) : null,
  };
}
