/*
 * Joins the day's buddy plan, the tracks and the review of an earlier lesson into what an adult
 * needs for each child who is back. The caller decides who is back and supplies the function that
 * finds the review; the first step here pairs each id with a track, a helper and that kit. Turning
 * a kit into printable lines is a separate step, which needs a kit that is not null. Nothing is
 * stored or changed on the way.
 */
import { listLine } from '../../../base/figure-text.ts';
import type { BuddyPlan } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { capLabels, phonemeCardLabel } from '../board/sound-cards.ts';
import { knownUpTo } from '../calendar/course-outline.ts';
import { stationCardName } from '../cards/reading-bookmarks.ts';
import type { LessonReview } from '../lesson/review-words.ts';
import type { Phoneme } from '../words/phonemes.ts';
import { RETURNEE_CARD_TIP, RETURNEE_CLASS_TIP } from './returnees.ts';

/** Who reads with a child today. */
export type BuddyHelper =
  | { readonly kind: 'LEADS' | 'A3' | 'NONE' }
  | { readonly kind: 'BUDDY'; readonly buddy_id: string };

/** A child who is back after a week away, and what to catch up on. */
export interface ReturneeHelper {
  readonly student_id: string;
  readonly track: Track;
  /**
   * Worked out from the plan passed in, so it has to be computed again after the plan is edited.
   */
  readonly helper: BuddyHelper;
  /** Null when there is no earlier lesson. */
  readonly kit: LessonReview | null;
}

/**
 * Lines ready to print; a null line has nothing to list and should be left out.
 */
export interface CatchupText {
  /**
   * Holds the mission cards instead when the kit is made of cards.
   */
  readonly sounds: string | null;
  readonly words: string | null;
  readonly how: string;
}

/**
 * Gives one entry for each id, in the order given; an id that occurs twice gives two entries.
 */
export function returneeHelpers(
  ids: readonly string[],
  plan: BuddyPlan,
  tracks: ReadonlyMap<string, Track>,
  kitOf: (track: Track, studentId: string) => LessonReview | null,
): ReturneeHelper[] {
  return ids.map(student_id => {
    // The fallback comes before the kit is looked up, so a child without a track also gets
    // beginners' material. Editing the buddy plan falls back to B1 as well, and the two should
    // stay alike.
    const track = tracks.get(student_id) ?? 'B1';
    return {
      student_id,
      track,
      helper: buddyHelperOf(plan, student_id),
      kit: kitOf(track, student_id),
    };
  });
}

/**
 * Checks leading first, then reading, then A3, so a child found in more than one place gets the
 * first match. An id that the plan does not hold gives NONE, not an error.
 */
export function buddyHelperOf(plan: BuddyPlan, id: string): BuddyHelper {
  if (plan.groups.some(({ buddy_id }) => buddy_id === id)) return { kind: 'LEADS' };
  const group = plan.groups.find(({ reader_ids }) => reader_ids.includes(id));
  if (group) return { kind: 'BUDDY', buddy_id: group.buddy_id };
  return { kind: plan.with_a3.includes(id) ? 'A3' : 'NONE' };
}

export function returneeCatchupText(
  kit: LessonReview,
  phonemes: readonly Phoneme[],
  pack: ThemePackId,
): CatchupText {
  const lesson = lessonCode(pack, kit.track, kit.previous_lesson);
  // The presence of `cards` tells the two kinds of kit apart, even when the list is empty; past
  // this branch the kit has sounds and words.
  if ('cards' in kit) {
    const label = kit.cards.length === 1 ? 'Card' : 'Cards';
    // Ids with # are already readable, as in '#1A'; others, such as 'FOUR_SQUARE', need their name
    // looked up.
    const cards = kit.cards.map(card => (card.startsWith('#') ? card : stationCardName(card)));
    return {
      sounds: listLine(`${label} from ${lesson}`, cards),
      words: null,
      how: RETURNEE_CARD_TIP,
    };
  }
  const sounds = kit.sounds.map(id => phonemeCardLabel(id, phonemes));
  return {
    sounds: listLine(`Sounds from ${lesson}`, sounds),
    words: listLine('Words', kit.words),
    how: RETURNEE_CLASS_TIP,
  };
}

/** Every sound that a track knows after a lesson, as its bottle caps show it. */
export function lessonSoundLabels(
  track: Track,
  lesson: LessonId,
  phonemes: readonly Phoneme[],
): string[] {
  return capLabels(knownUpTo(track, lesson).sounds, phonemes);
}
