/*
 * Chooses up to three words for a short dictation and settles what a station finally dictates.
 * pickDictationWords first rules out lessons that need no automatic words, then lets candidatesOf
 * collect the fit words that the class has read, newest lesson first. Three picks in a fixed order
 * take from that shrinking list, each scored by the sounds in the words. screenDictationWords
 * later puts a station's own words before the automatic ones, and dictationCue turns the result
 * into the teacher's line.
 */
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { outlineSounds, type SoundTrack } from '../board/sound-cards.ts';
import { knownUpTo } from '../calendar/course-outline.ts';
import type { LessonScreen, LessonScript } from '../lesson/lesson-script.ts';
import { isShowDay } from '../lesson/lesson-stages.ts';
import { reviewDictationWords, splitStationWords } from '../lesson/review-words.ts';
import { type CheckerLexicon, decodabilityReport } from '../words/decodability.ts';
import type { SoundButtonWord } from '../words/sound-buttons.ts';
import { spellingIndex, spellingPhonemeIds, wordPhonemeIds } from '../words/spelling-index.ts';

/**
 * A word that may be dictated, with what the scoring needs: the newest lesson that has it and its
 * sound ids.
 */
interface Candidate {
  readonly word: SoundButtonWord;
  readonly lessonNo: number;
  readonly sounds: ReadonlySet<string>;
}

/**
 * Matches anywhere in the word, so other is ruled out by its th as well as by its er. The
 * spellings ar and or are not listed here because HEARD_AS deals with them.
 */
const ACCENT_SPELLINGS = /er|ir|ur|th/;
/** What a sound may be heard as here: only the spelling tells pack from park. */
const HEARD_AS: ReadonlyMap<string, string> = new Map([
  ['ar', 'a'],
  ['or', 'o'],
]);

/**
 * Words for the one-minute dictation of a Fundamental class: one with this lesson's sounds, one with
 * last week's, one older. Nothing for a lesson that brings dictation words of its own.
 */
export function pickDictationWords(
  lessons: readonly LessonScript[],
  track: SoundTrack,
  lesson: LessonId,
  lexicon: CheckerLexicon,
): SoundButtonWord[] {
  // A lesson without a script gives an empty result, not an error.
  const script = lessons.find(({ lesson_id }) => lesson_id === lesson);
  if (
    !script ||
    isShowDay(lesson) ||
    script.screens.some(screen => ownDictationWords(screen, track).length > 0) ||
    reviewDictationWords(lessons, track, lesson, lexicon).length > 0
  ) {
    return [];
  }

  // The number is used for arithmetic below: one less is last week, and anything lower is older.
  const lessonNo = lessonNumber(lesson);
  // The picks remove words from this list, so no word can be chosen twice. Its newest-first order
  // must stay, as the fallback and the ties rely on it.
  const left = candidatesOf(lessons, track, lesson, lexicon);
  const picked: Candidate[] = [];
  // Makes a score: how many of the sounds that the given lesson teaches are in the word. For c or
  // k and e, neck scores 2 and can scores 1.
  const newSoundsIn = (ofLesson: number) => {
    const taught = outlineSounds(track, ofLesson);
    return ({ sounds }: Candidate) => taught.filter(sound => sounds.has(sound)).length;
  };
  // Counts the sounds of a word that no picked word has yet. It reads picked at the time of the
  // call, so the score changes after each pick.
  const uncovered = ({ sounds }: Candidate) =>
    [...sounds].filter(sound => !picked.some(other => other.sounds.has(sound))).length;

  // Takes the best word of the group. If the group is empty, it takes one from the newest lesson
  // that still has words, so the dictation is filled up where it can be; with nothing left it adds
  // nothing.
  const pick = (isInGroup: (word: Candidate) => boolean, score: (word: Candidate) => number) => {
    const group = left.filter(isInGroup);
    const newest = left.filter(word => word.lessonNo === left[0]?.lessonNo);
    const best = group.length > 0 ? bestBy(group, score) : bestBy(newest, uncovered);
    if (!best) return;
    picked.push(best);
    // Filtering and sorting copy the arrays but keep the same objects, so indexOf finds the chosen
    // one.
    left.splice(left.indexOf(best), 1);
  };

  // A lesson without new sounds looks one lesson back. In such a lesson 7, the first two picks
  // both ask for words of lesson 6, and words of lesson 7 come in only through the fallback.
  const newestSounds = outlineSounds(track, lessonNo).length > 0 ? lessonNo : lessonNo - 1;
  pick(word => word.lessonNo === newestSounds, newSoundsIn(newestSounds));
  pick(word => word.lessonNo === lessonNo - 1, newSoundsIn(lessonNo - 1));
  // Has to come last: it looks for sounds that the first two words leave out.
  pick(word => word.lessonNo < lessonNo - 1, uncovered);
  return picked.map(({ word }) => word);
}

/** The words that a station dictates: its own, else the automatic ones. */
export function screenDictationWords(
  screen: LessonScreen,
  automatic: readonly SoundButtonWord[],
): string[] {
  if (screen.layout_mode !== 'SPLIT_STATION') return [];
  // The track is read from the screen itself, so the track check in ownDictationWords always
  // passes here.
  const own = ownDictationWords(screen, screen.big_screen_ui.left.track);
  // Own words replace the automatic ones; the two lists are not mixed.
  return (own.length > 0 ? own : automatic).map(({ word }) => word);
}

export function dictationCue(words: readonly string[]): string {
  return `Dictation (1 minute): say each word, they build it with caps, then press M to show: ${words.join(', ')}.`;
}

function ownDictationWords(screen: LessonScreen, track: SoundTrack): SoundButtonWord[] {
  if (screen.layout_mode !== 'SPLIT_STATION') return [];
  const { left } = screen.big_screen_ui;
  // Only the left half of the big screen is looked at, and its words count only for the track that
  // it shows.
  if (left.track !== track) return [];
  return left.widgets.flatMap(widget => (widget.type === 'MASK_DICTATION' ? widget.words : []));
}

/**
 * Newest lesson first. A word that its newest lesson rules out is not taken from an older one, and none
 * that sounds like another word that the class has read.
 */
function candidatesOf(
  lessons: readonly LessonScript[],
  track: SoundTrack,
  lesson: LessonId,
  lexicon: CheckerLexicon,
): Candidate[] {
  const known = knownUpTo(track, lesson);
  const tricky = new Set(lexicon.tricky.map(word => word.toLowerCase()));
  // Lower-case texts seen so far, whether fit or not.
  const met = new Set<string>();

  const isFit = (word: SoundButtonWord): boolean => {
    const text = word.word.toLowerCase();
    // A capital at the start, as in Ada, marks a name and rules the word out, as does a tricky
    // mark on the word or in the lexicon.
    const isPlain = word.word.charAt(0) === text.charAt(0) && !word.tricky && !tricky.has(text);
    if (!isPlain || ACCENT_SPELLINGS.test(text)) return false;
    // The text must be judged as exactly one word; a phrase gives others and fails.
    const [judged, ...others] = decodabilityReport(text, known, lexicon).words;
    return others.length === 0 && judged?.category === 'decodable' && judged.source !== 'rules';
  };

  // Includes the lesson itself. The slice is a copy, so reversing it leaves LESSON_IDS as it is,
  // and lessons without a script drop out.
  const read = LESSON_IDS.slice(0, lessonNumber(lesson))
    .reverse()
    .flatMap(id => lessons.find(({ lesson_id }) => lesson_id === id) ?? [])
    .flatMap(script =>
      splitStationWords(script, track).flatMap(word => {
        const text = word.word.toLowerCase();
        if (met.has(text)) return [];
        // Noted before the word is judged, so an unfit newest use also blocks the older ones.
        met.add(text);
        return { word, lessonNo: lessonNumber(script.lesson_id), heard: heardAs(word, lexicon) };
      }),
    );
  // The comparison runs over everything read, unfit words too: a tricky word or a name can still
  // rule out a word that sounds like it. A word counts itself, hence exactly 1.
  return read
    .filter(({ word, heard }) => isFit(word) && read.filter(w => w.heard === heard).length === 1)
    .map(({ word, lessonNo }) => ({ word, lessonNo, sounds: wordPhonemeIds(word, lexicon) }));
}

/**
 * Builds a key from the first sound of each spelling, or from the letters where the index has
 * none. p|o|t and p|or|t both give 'p o t'.
 */
function heardAs({ segments }: SoundButtonWord, lexicon: CheckerLexicon): string {
  const index = spellingIndex(lexicon);
  return segments
    .map(({ text }) => spellingPhonemeIds(text, index)[0] ?? text)
    .map(sound => HEARD_AS.get(sound) ?? sound)
    .join(' ');
}

/** The first of the words with the highest score. */
function bestBy(
  words: readonly Candidate[],
  score: (word: Candidate) => number,
): Candidate | undefined {
  // Sorting is stable, so equal scores keep the newest-first order; no words give undefined.
  return [...words].sort((a, b) => score(b) - score(a))[0];
}
