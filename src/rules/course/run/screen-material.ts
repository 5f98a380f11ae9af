/*
 * Works out what the adults need at hand for one lesson screen, from the lesson script, the screen
 * and a set of facts about the course. The screen's layout picks the path: split stations go
 * through `stationMaterial`, a whole-class screen with flashcards and no story through
 * `warmUpMaterial`, and the rest get `NO_MATERIAL`. Both builders return a partial object that is
 * spread over `NO_MATERIAL`, so a field they leave out stays null. Nothing is kept between calls.
 * A missing lesson, phoneme list, review or card list turns the fields that depend on it to null
 * instead of raising an error.
 */
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import {
  QUICK_CARDS_HOW,
  type QuickCardList,
  quickCardLists,
  type TrackLessons,
} from '../board/quick-cards.ts';
import { isPhonemeId, type SoundTrack } from '../board/sound-cards.ts';
import {
  familyHintLine,
  orderByFamily,
  TRICKY_STEPS,
  trickyFamilyHints,
  trickyNote,
} from '../board/tricky-hints.ts';
import { bringsNewSounds } from '../calendar/course-outline.ts';
import { PARTNER_DICTATION_END } from '../cards/card-texts.ts';
import {
  dictationCue,
  pickDictationWords,
  screenDictationWords,
} from '../cards/dictation-words.ts';
import { COLOUR_ACTIONS_CUE, TENSES_CUE } from '../cards/grammar-actions.ts';
import { findMissionCard, type MissionCard } from '../cards/mission-cards.ts';
import { cardSpellingWords } from '../cards/partner-dictation.ts';
import type { LessonScreen, LessonScript, SplitStationScreen } from '../lesson/lesson-script.ts';
import {
  type LessonsOfTrack,
  REVIEW_WEEK_NOTE,
  type ReviewDictationList,
  reviewDictationLists,
} from '../lesson/review-words.ts';
import { spiralFlashcards, type WarmUpSignal, warmUpCards } from '../lesson/warm-up-spiral.ts';
import type { CheckerLexicon } from '../words/decodability.ts';
import type { TrickyFamily } from '../words/lists/tricky-words.ts';
import type { Phoneme } from '../words/phonemes.ts';
import { WORD_CHAIN_A2_TEXT, type WordChain, wordChainsFor } from '../words/word-chains.ts';

/** What the adults have at hand for one lesson screen; null for what it doesn't need. */
export interface ScreenMaterial {
  /** Paper sound cards of the two Fundamental classes; `how` is for A2, whose class may have none. */
  readonly quick: { readonly lists: readonly QuickCardList[]; readonly how: string | null } | null;
  /** The warm-up's cards in their order. */
  readonly signal: { readonly cards: readonly string[]; readonly note: string | null } | null;
  /**
   * `how` is null unless one of the lists belongs to the offline corner.
   */
  readonly chain: { readonly lists: readonly WordChain[]; readonly how: string | null } | null;
  readonly review: { readonly note: string; readonly lists: readonly ReviewDictationList[] } | null;
  /**
   * Belongs to the class of the left station; no words at all gives null, not an empty list.
   */
  readonly dictation: {
    readonly track: SoundTrack;
    readonly words: readonly string[];
    readonly line: string;
  } | null;
  readonly partner: string | null;
  /**
   * `words` holds no phoneme ids and is not empty: without a word the whole field is null.
   */
  readonly tricky: {
    readonly words: readonly string[];
    readonly steps: readonly string[];
    readonly hints: readonly string[];
  } | null;
  readonly tricky_note: string | null;
  readonly grammar: readonly string[] | null;
}

/** What the material is worked out from; a sample lesson has no place in the course. */
export interface MaterialFacts {
  /**
   * Null leaves out the quick cards, the review lists and the tricky note. A class named in
   * `tracks` still has a lesson of its own, so its dictation can be picked.
   */
  readonly lesson_id: LessonId | null;
  readonly phonemes?: readonly Phoneme[];
  readonly signal?: WarmUpSignal;
  /** For classes at different lessons. */
  readonly tracks?: TrackLessons;
  /** Classes without children: nobody gets anything ready for them. */
  readonly absent?: readonly Track[];
  /** Warm-up sounds of the other Fundamental classes. */
  readonly warmup?: readonly string[];
  readonly families?: readonly TrickyFamily[];
  /** Two classes may be in different seasons. */
  readonly review?: { readonly lessonsOf: LessonsOfTrack; readonly lexicon: CheckerLexicon };
  /**
   * Without the cards there is neither a partner line nor a grammar cue.
   */
  readonly cards?: readonly MissionCard[];
}

/**
 * Screens without material get this very object, not a copy, so it must not be changed in place.
 */
export const NO_MATERIAL: ScreenMaterial = {
  quick: null,
  signal: null,
  chain: null,
  review: null,
  dictation: null,
  partner: null,
  tricky: null,
  tricky_note: null,
  grammar: null,
};

export function screenMaterial(
  lesson: LessonScript,
  screen: LessonScreen,
  facts: MaterialFacts,
): ScreenMaterial {
  switch (screen.layout_mode) {
    case 'SPLIT_STATION':
      return { ...NO_MATERIAL, ...stationMaterial(lesson, screen, facts) };
    case 'WHOLE_CLASS': {
      const { story, flashcards } = screen.big_screen_ui;
      // A picture book that is not on this device leaves neither.
      const isWarmUp = !story && flashcards.length > 0;
      return isWarmUp ? { ...NO_MATERIAL, ...warmUpMaterial(flashcards, facts) } : NO_MATERIAL;
    }
    default:
      return NO_MATERIAL;
  }
}

/** The warm-up's cards in the order of the big screen; null for a sample lesson. */
export function warmUpSignal(
  flashcards: readonly string[],
  { lesson_id, phonemes, signal, warmup, families }: MaterialFacts,
): ScreenMaterial['signal'] {
  // Null tells the callers to fall back on the flashcards as the screen gives them.
  if (!lesson_id || !phonemes) return null;
  return warmUpCards(lesson_id, flashcards, phonemes, signal, families, warmup);
}

function warmUpMaterial(
  flashcards: readonly string[],
  facts: MaterialFacts,
): Partial<ScreenMaterial> {
  const { lesson_id, signal, families } = facts;
  const row = warmUpSignal(flashcards, facts);
  // Without a row the tricky words come straight from the flashcards; `signal` is left out here
  // and so stays null.
  if (!lesson_id || !row) return { tricky: trickyMaterial(flashcards, families) };
  // The tricky words are taken from the extended flashcards, built from the same signal and
  // families as the row, not from the plain ones of the screen.
  return {
    signal: row,
    tricky: trickyMaterial(spiralFlashcards(lesson_id, flashcards, signal, families), families),
  };
}

function stationMaterial(
  lesson: LessonScript,
  screen: SplitStationScreen,
  facts: MaterialFacts,
): Partial<ScreenMaterial> {
  const { lesson_id, phonemes, tracks = {}, absent = [], families, review, cards } = facts;
  const { track, widgets, no_dictation } = screen.big_screen_ui.left;
  // An entry in `tracks` wins over the lesson of the screen; a class without an entry is at
  // `lesson_id`.
  const lessonOf = (of: Track) => tracks[of] ?? lesson_id;

  // New sounds take all of the class's time at the screen: only the others get practice material.
  const ownLesson = lessonOf(track);
  const meetsNewSounds = ownLesson !== null && bringsNewSounds(track, ownLesson);
  // Drops the lists of absent classes and, when the class at the screen meets new sounds, that
  // class's own. With lists for B1 and B2 and new sounds for B1, only B2's is left; if B2 is
  // absent too, the result is null, so no field ever holds an empty array.
  const practising = <List extends { readonly track: Track }>(lists: readonly List[]) => {
    const kept = lists.filter(
      list => !absent.includes(list.track) && !(meetsNewSounds && list.track === track),
    );
    return kept.length > 0 ? kept : null;
  };

  // When a fact is missing, the chain of `&&` ends in that falsy value, which the return below
  // turns into null.
  const quick =
    lesson_id && phonemes && practising(quickCardLists(track, lesson_id, phonemes, tracks));
  const chain = practising(wordChainsFor(lesson, track));
  const reviewed =
    lesson_id &&
    review &&
    practising(reviewDictationLists(review.lessonsOf, track, lesson_id, review.lexicon, tracks));
  // `no_dictation` stops only the automatic choice: `screenDictationWords` below still gets the
  // screen, with an empty list beside it.
  const automatic =
    ownLesson && review && !no_dictation
      ? pickDictationWords(review.lessonsOf(track), track, ownLesson, review.lexicon)
      : [];
  // New sounds or an absent class rule out dictation before the screen is even looked at.
  const dictated =
    meetsNewSounds || absent.includes(track) ? [] : screenDictationWords(screen, automatic);
  const trickyWords = widgets.flatMap(widget =>
    widget.type === 'TRICKY_WORDS' ? widget.words : [],
  );

  return {
    quick: quick ? { lists: quick, how: ifOffline(quick, QUICK_CARDS_HOW) } : null,
    chain: chain && { lists: chain, how: ifOffline(chain, WORD_CHAIN_A2_TEXT) },
    review: reviewed ? { note: REVIEW_WEEK_NOTE, lists: reviewed } : null,
    dictation:
      dictated.length > 0 ? { track, words: dictated, line: dictationCue(dictated) } : null,
    partner: cards ? partnerLine(screen, cards, absent) : null,
    tricky: trickyMaterial(trickyWords, families),
    tricky_note: lesson_id && trickyNote(lesson_id, tracks),
    grammar: cards && !absent.includes('ADV') ? grammarCues(screen, cards) : null,
  };
}

/** What A2 does with a list in the offline corner; the class there may have none. */
const ifOffline = (lists: readonly { readonly where: 'SCREEN' | 'OFFLINE' }[], how: string) =>
  lists.some(({ where }) => where === 'OFFLINE') ? how : null;

function trickyMaterial(
  cards: readonly string[],
  families: readonly TrickyFamily[] = [],
): ScreenMaterial['tricky'] {
  // A warm-up row mixes sounds and words, so the phoneme ids go first; a row of nothing but sounds
  // ends as null.
  const words = orderByFamily(
    cards.filter(card => !isPhonemeId(card)),
    families,
  );
  if (words.length === 0) return null;
  return {
    words,
    steps: TRICKY_STEPS,
    hints: trickyFamilyHints(words, families).map(familyHintLine),
  };
}

/**
 * One line serves both tables: it is given as soon as INT or ADV has children and a card with
 * spelling words. A card id that finds no card counts as having none.
 */
function partnerLine(
  screen: SplitStationScreen,
  cards: readonly MissionCard[],
  absent: readonly Track[],
): string | null {
  const hasSpelling = (['INT', 'ADV'] as const).some(track => {
    if (absent.includes(track)) return false;
    const card = findMissionCard(cards, track, screen.big_screen_ui.right[track].card_id);
    return card && cardSpellingWords(card).length > 0;
  });
  return hasSpelling ? PARTNER_DICTATION_END : null;
}

/**
 * Only the first ACTION block on the front of the ADV card counts. Without a card or such a block
 * the result is null; a tense on the block adds the second cue.
 */
function grammarCues(screen: SplitStationScreen, cards: readonly MissionCard[]): string[] | null {
  const card = findMissionCard(cards, 'ADV', screen.big_screen_ui.right.ADV.card_id);
  const action = card?.front.find(block => block.kind === 'ACTION');
  if (!action) return null;
  return action.tense ? [COLOUR_ACTIONS_CUE, TENSES_CUE] : [COLOUR_ACTIONS_CUE];
}
