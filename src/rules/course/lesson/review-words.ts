/*
 * Picks words and cards that bring earlier lessons back. For a merge lesson it gathers the station
 * words of the three lessons before, then picks greedily by how many new sounds each word still
 * adds. For a child who missed a lesson it gives card numbers to INT and ADV, and sounds with
 * readable words to the other tracks. Both paths read the lesson scripts handed in and change
 * nothing in them; the order in which lessons and words are visited decides between equals.
 */
import { isMergeLesson, LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { quickCardsOf, stationPlaces, type TrackLessons } from '../board/quick-cards.ts';
import { outlineSounds, type SoundTrack } from '../board/sound-cards.ts';
import { knownUpTo, lessonOutline } from '../calendar/course-outline.ts';
import { type CheckerLexicon, decodabilityReport } from '../words/decodability.ts';
import type { SoundButtonWord } from '../words/sound-buttons.ts';
import { spellingIndex, spellingPhonemeIds, wordPhonemeIds } from '../words/spelling-index.ts';
import { type GroupWidget, type LessonScript, stationWidgets } from './lesson-script.ts';

/** The words that one class writes from memory in a review lesson. */
export interface ReviewDictationList {
  readonly track: SoundTrack;
  readonly where: keyof typeof REVIEW_DICTATION_WHERE;
  /**
   * Not empty in the lists that `reviewDictationLists` returns, since it drops empty ones.
   */
  readonly words: readonly string[];
}

/** The lessons of the season that a track is in. */
export type LessonsOfTrack = (track: Track) => readonly LessonScript[];

/** What a child who missed the lesson before catches up on. */
export type LessonReview =
  | {
      readonly track: 'INT' | 'ADV';
      readonly previous_lesson: LessonId;
      readonly cards: readonly string[];
    }
  | {
      readonly track: SoundTrack;
      readonly previous_lesson: LessonId;
      readonly sounds: readonly string[];
      readonly words: readonly string[];
    };

/**
 * The keys are also the type of `where`, so a new place needs its text here.
 */
export const REVIEW_DICTATION_WHERE = {
  SCREEN: 'Review dictation on the screen',
  OFFLINE: 'Review dictation in the offline corner, bottle caps',
} as const;
export const REVIEW_WEEK_NOTE = 'Review week: these words come from the last three lessons.';

const REVIEW_WORDS = 4;
const CATCH_UP_WORDS = 5;
const CATCH_UP_SOUNDS = 5;

/** The three lessons that a merge lesson reviews; none for the others. */
export function reviewLessonsOf(lesson: LessonId): LessonId[] {
  // Lesson numbers start at 1 and the index at 0: L04 has index 3, and the slice from 0 to 3 gives
  // L01 to L03. An index below 3 would make the start negative, which `slice` counts from the end.
  const index = lessonNumber(lesson) - 1;
  return isMergeLesson(lesson) ? LESSON_IDS.slice(index - 3, index) : [];
}

/** The words that a track builds at the big screen: read, then dictated, then chained. */
export function splitStationWords(
  script: Pick<LessonScript, 'screens'>,
  track: Track,
): SoundButtonWord[] {
  const widgets = stationWidgets(script, track);
  return (['SOUND_BUTTONS', 'MASK_DICTATION', 'WORD_CHAIN'] as const).flatMap(type =>
    wordsOfType(widgets, type),
  );
}

/** At most four words that cover as many of the last lessons' sounds as can be. */
export function reviewDictationWords(
  lessons: readonly LessonScript[],
  track: Track,
  lesson: LessonId,
  lexicon: CheckerLexicon,
): SoundButtonWord[] {
  const scriptOf = (id: LessonId) => lessons.find(({ lesson_id }) => lesson_id === id);
  const script = scriptOf(lesson);
  // A lesson without a script drops out here, so the length below tells whether all three were
  // found.
  const earlier = reviewLessonsOf(lesson).flatMap(id => scriptOf(id) ?? []);
  if (!script || earlier.length !== 3) return [];

  // Starts with the words of the review lesson itself, so that none of them is dictated again.
  const met = new Set(splitStationWords(script, track).map(textOf));
  const pools = earlier.map(({ lesson_id, ...rest }) => {
    // A lesson without sounds of its own still offers words, but they all gain 0.
    const newSounds = lessonOutline(track, lesson_id).sounds ?? [];
    const words = splitStationWords(rest, track).flatMap(word => {
      if (isCapitalised(word.word) || met.has(textOf(word))) return [];
      // Pools are filled from the oldest lesson on, so a repeated word belongs to the first lesson
      // that has it and cannot be chosen twice.
      met.add(textOf(word));
      const heard = wordPhonemeIds(word, lexicon);
      // A word scores only for the new sounds of its own lesson, not for those of the other two.
      return { word, sounds: newSounds.filter(sound => heard.has(sound)) };
    });
    return { newSounds, words };
  });

  const covered = new Set<string>();
  const chosen = new Set<SoundButtonWord>();
  // Counted afresh for each pick, as `covered` grows. With i, p and n as new sounds, a word with
  // all three gains 3; once it is taken, a word with just i and n gains 0.
  const gainOf = ({ sounds }: { sounds: readonly string[] }) =>
    sounds.filter(sound => !covered.has(sound)).length;
  const bestOf = ({ words }: (typeof pools)[number]) =>
    firstBest(
      words.filter(({ word }) => !chosen.has(word)),
      gainOf,
    );
  const take = ({ word, sounds }: (typeof pools)[number]['words'][number]) => {
    chosen.add(word);
    for (const sound of sounds) covered.add(sound);
  };

  // One word from each lesson comes first, even at a gain of 0, so that a lesson rich in sounds
  // cannot crowd out the others.
  for (const pool of pools) {
    const best = bestOf(pool);
    if (best) take(best);
  }
  // Fills the places left, at least one. Each round compares the best word of each pool; the sort
  // is stable, so reversing the pools first lets the later lesson win a full tie.
  while (chosen.size < REVIEW_WORDS) {
    // Of equal words the one from the lesson with more new sounds counts, then the later one.
    const [next] = pools
      .flatMap(pool => {
        const best = bestOf(pool);
        return best ? { best, newSounds: pool.newSounds.length } : [];
      })
      .reverse()
      .sort((a, b) => gainOf(b.best) - gainOf(a.best) || b.newSounds - a.newSounds);
    // No pool has a word left, so the list stays shorter than four.
    if (!next) break;
    take(next.best);
  }
  // Goes through the pools again to give the words in lesson order rather than in the order of
  // picking.
  return pools.flatMap(({ words }) => words.map(({ word }) => word).filter(w => chosen.has(w)));
}

/** The class at the screen first, then the other Fundamental class; each on its own lesson. */
export function reviewDictationLists(
  lessonsOf: LessonsOfTrack,
  trackAtScreen: SoundTrack,
  lesson: LessonId,
  lexicon: CheckerLexicon,
  lessonsByTrack: TrackLessons = {},
): ReviewDictationList[] {
  // A track without an entry in `lessonsByTrack` is taken to be on the given lesson.
  return stationPlaces(trackAtScreen)
    .map(({ track, where }) => ({
      track,
      where,
      words: reviewDictationWords(
        lessonsOf(track),
        track,
        lessonsByTrack[track] ?? lesson,
        lexicon,
      ).map(({ word }) => word),
    }))
    .filter(({ words }) => words.length > 0);
}

/** Null for the first lesson, which has none before it. */
export function previousLessonReview(
  track: Track,
  lesson: LessonId,
  lessons: readonly LessonScript[],
  lexicon: CheckerLexicon,
): LessonReview | null {
  // For L03 this is index 1, which is L02; for L01 it is index -1, which gives undefined.
  const previous_lesson = LESSON_IDS[lessonNumber(lesson) - 2];
  if (!previous_lesson) return null;
  if (track === 'INT' || track === 'ADV') {
    const script = lessons.find(({ lesson_id }) => lesson_id === previous_lesson);
    const cards = (script?.screens ?? []).flatMap(screen =>
      screen.layout_mode === 'SPLIT_STATION' ? screen.big_screen_ui.right[track].card_id : [],
    );
    // The set keeps a card that several screens share once, at its first place. A lesson without a
    // script gives no cards.
    return { track, previous_lesson, cards: [...new Set(cards)] };
  }
  // A lesson may bring no new sounds; then the first five quick cards take their place. New sounds
  // themselves are not cut to five.
  const newSounds = outlineSounds(track, lessonNumber(previous_lesson));
  const sounds =
    newSounds.length > 0
      ? newSounds
      : quickCardsOf(track, previous_lesson).slice(0, CATCH_UP_SOUNDS);
  const words = catchUpReviewWords(track, previous_lesson, sounds, lessons, lexicon);
  return { track, previous_lesson, sounds, words };
}

/** Words that the track can read, newest lesson first; those with the given sounds lead. */
export function catchUpReviewWords(
  track: SoundTrack,
  previousLesson: LessonId,
  sounds: readonly string[],
  lessons: readonly LessonScript[],
  lexicon: CheckerLexicon,
): string[] {
  const known = knownUpTo(track, previousLesson);
  const index = spellingIndex(lexicon);
  // Tricky words count as met from the start, so they are never offered as catch-up words.
  const met = new Set(lexicon.tricky.map(word => word.toLowerCase()));
  const withSound: string[] = [];
  const others: string[] = [];

  for (const text of lessonTexts(track, previousLesson, lessons)) {
    for (const { word, category, source, cut } of decodabilityReport(text, known, lexicon).words) {
      // Words that are decodable by the rules alone are passed over as well.
      if (category !== 'decodable' || source === 'rules' || met.has(word)) continue;
      met.add(word);
      // One matching sound in one piece is enough. A word without a cut goes to the others.
      const hasSound = cut?.some(piece =>
        spellingPhonemeIds(piece, index).some(id => sounds.includes(id)),
      );
      (hasSound ? withSound : others).push(word);
    }
  }
  // With three words in the first list and four in the second, the result is all three and then
  // two of the others.
  return [...withSound, ...others].slice(0, CATCH_UP_WORDS);
}

/** Everything that a track read, from the given lesson back to the first. */
function lessonTexts(
  track: SoundTrack,
  lastLesson: LessonId,
  lessons: readonly LessonScript[],
): string[] {
  // The end of the slice is the lesson's own number, so the given lesson is included: for L02 the
  // scripts are L02, then L01.
  return LESSON_IDS.slice(0, lessonNumber(lastLesson))
    .reverse()
    .flatMap(id => lessons.find(({ lesson_id }) => lesson_id === id) ?? [])
    .flatMap(script => {
      const widgets = stationWidgets(script, track);
      const book = script.minibooks[track];
      // Dictated words are left out, since the track hears them rather than reads them. Within a
      // lesson, single words go before sentences and the minibook.
      return [
        ...wordsOfType(widgets, 'SOUND_BUTTONS').map(({ word }) => word),
        ...wordsOfType(widgets, 'WORD_CHAIN').map(({ word }) => word),
        ...widgets.flatMap(widget => (widget.type === 'SENTENCES' ? widget.lines : [])),
        book.title,
        ...book.pages,
      ];
    });
}

function wordsOfType(
  widgets: readonly GroupWidget[],
  type: 'SOUND_BUTTONS' | 'MASK_DICTATION' | 'WORD_CHAIN',
): SoundButtonWord[] {
  return widgets.flatMap(widget => (widget.type === type ? widget.words : []));
}

/** The first of the items with the highest score. */
function firstBest<Item>(items: readonly Item[], scoreOf: (item: Item) => number): Item | null {
  let best: Item | null = null;
  // Below the lowest gain, so an item that scores 0 can still win; null means that there were no
  // items.
  let bestScore = -1;
  for (const item of items) {
    const score = scoreOf(item);
    // Strictly greater keeps the earlier of two equals: scores 1, 2, 2 give the second item.
    if (score > bestScore) [best, bestScore] = [item, score];
  }
  return best;
}

function isCapitalised(word: string): boolean {
  // Takes the first whole character; an empty word gives '' and does not count as capitalised.
  const [first = ''] = word;
  return first !== first.toLowerCase();
}

/**
 * The key for comparing words, so that "Sat" and "sat" count as one.
 */
function textOf({ word }: SoundButtonWord): string {
  return word.toLowerCase();
}
