/*
 * Holds the fixed part of each lesson, which stays the same whatever the theme: the warm-up cards,
 * the phonics stage of each track and the game. `LESSON_FRAMES` is keyed by lesson id, and its
 * Record type makes the compiler ask for an entry for each lesson.
 */
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import type { Track } from '../../rules/model/tracks.ts';

/** What a lesson of this number has in every theme pack. */
export interface LessonFrame {
  /** The warm-up cards: sounds by their ids, anything else as a word. */
  readonly flashcards: readonly string[];
  /** The phonics stage of each track. */
  readonly labels: Readonly<Partial<Record<Track, string>>>;
  /**
   * Not unique to a lesson: `BINGO_3X3` serves L02, L06 and L12, and `REAL_OR_ALIEN` serves L03
   * and L11.
   */
  readonly game_id: string;
}

/**
 * `s a t` becomes three cards in that order. The split is at each single space, so a doubled space
 * would add an empty card.
 */
const cards = (ids: string): readonly string[] => ids.split(' ');

/**
 * Labels are partial because ADV has a stage only from L09 on; code that reads them must expect a
 * gap. L12 takes its cards from the sound groups themselves, so a change there reaches this lesson
 * too.
 */
export const LESSON_FRAMES: Readonly<Record<LessonId, LessonFrame>> = {
  L01: {
    flashcards: cards('s a t'),
    labels: { B1: 'Group 1a', B2: 'Group 4a', INT: 'Step 2' },
    game_id: 'STAND_UP',
  },
  L02: {
    flashcards: cards('s a t i p n ai oa'),
    labels: { B1: 'Group 1b', B2: 'Group 4b', INT: 'Step 2' },
    game_id: 'BINGO_3X3',
  },
  L03: {
    flashcards: cards('c_k e z w ng'),
    labels: { B1: 'Group 2a', B2: 'Group 5a', INT: 'Step 2' },
    game_id: 'REAL_OR_ALIEN',
  },
  L04: {
    flashcards: cards('h r m d v oo_long oo_short'),
    labels: { B1: 'Group 2b', B2: 'Group 5b', INT: 'Step 2' },
    game_id: 'STAND_OR_SQUAT',
  },
  L05: {
    flashcards: cards('g o u y ch x'),
    labels: { B1: 'Group 3a', B2: 'Group 6a', INT: 'Step 2' },
    game_id: 'WORD_CHAIN_SPINNER',
  },
  L06: {
    flashcards: cards('l f b sh th_unvoiced th_voiced'),
    labels: { B1: 'Group 3b', B2: 'Group 6b', INT: 'Step 2' },
    game_id: 'BINGO_3X3',
  },
  L07: {
    flashcards: cards('qu ou oi I the he she'),
    labels: { B1: 'Groups 1–3 review', B2: 'Group 7a', INT: 'Step 2' },
    game_id: 'TRICKY_WORD_BOMB',
  },
  L08: {
    flashcards: cards('ue er ar sh oa ng ie oo_long qu'),
    labels: { B1: 'Groups 1–3', B2: 'Group 7b', INT: 'Step 2' },
    game_id: 'SOUND_TRAIL_42',
  },
  L09: {
    flashcards: cards('ai j oa to do was of'),
    labels: { B1: 'Group 4a', B2: 'Red tricky words', INT: 'Step 2', ADV: 'Step 3' },
    game_id: 'COPY_MY_VOICE',
  },
  L10: {
    flashcards: cards('ee or s a t ai oa j sh ch'),
    labels: { B1: 'Group 4b', B2: 'Review', INT: 'Writing', ADV: 'Step 3' },
    game_id: 'JUMP_LEFT_RIGHT',
  },
  L11: {
    flashcards: cards('ai oa ee or sh ch qu ar'),
    labels: { B1: 'Groups 1–4', B2: 'All 42 sounds', INT: 'Step 2', ADV: 'Step 3' },
    game_id: 'REAL_OR_ALIEN',
  },
  L12: {
    flashcards: JOLLY_GROUPS.flat(),
    labels: { B1: 'Groups 1–4', B2: 'All 42 sounds', INT: 'Writing', ADV: 'Reading buddies' },
    game_id: 'BINGO_3X3',
  },
};
