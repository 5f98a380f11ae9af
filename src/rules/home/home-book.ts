/*
 * Turns a lesson's little book into the steps a family reads at home: pages split into word
 * tokens, then questions. `bookSteps` builds one lookup per book from the lessons up to the
 * reader's own, so a word gets sound buttons only if it was met by then. `lastWeekBook` runs the
 * same path for the lesson before the plan's. Nothing is kept between calls; the result depends on
 * the arguments and the fixed course data.
 */
import { knownUpTo } from '../course/calendar/course-outline.ts';
import type { LessonScript, LittleBook } from '../course/lesson/lesson-script.ts';
import type { SoundButtonWord } from '../course/words/sound-buttons.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../model/lesson-ids.ts';
import type { Track } from '../model/tracks.ts';
import type { HomeStep, PageToken, PracticeContent, PracticePayload } from './home-step.ts';
import { lessonSoundButtonWords, trickyWord } from './home-words.ts';

/**
 * These follow the book's own questions, so they are used only when the last page asks fewer than
 * wanted.
 */
const ANY_PAGE_QUESTIONS = [
  'Who is on this page?',
  'What is happening on this page?',
  'What do you think happens next?',
];

/** What stands before a word, the word itself and what follows it. */
const WORD_IN_TEXT = /^(\P{L}*)(\p{L}(?:[\p{L}\p{M}'’-]*[\p{L}\p{M}])?)(\P{L}*)$/u;

/**
 * `lesson` is the lesson the book belongs to, not the one in the plan.
 */
export type HomeBook = { lesson: LessonId; title: string; steps: HomeStep[] };

/** Only F1 and F2 have little books. */
export function littleBookOf(lesson: LessonScript, track: Track): LittleBook | null {
  // Tracks B1 and B2 have an entry in `minibooks`; any other track gets null.
  return track === 'B1' || track === 'B2' ? lesson.minibooks[track] : null;
}

/** Last week's little book to read again; null in the first lesson and on the upper tracks. */
export function lastWeekBook(
  plan: Pick<PracticePayload, 'track' | 'lesson'>,
  content: PracticeContent,
): HomeBook | null {
  // L03 has number 3, so index 1 gives L02. For the first lesson the index is -1, which reads as
  // undefined and ends in null below.
  const previous = LESSON_IDS[lessonNumber(plan.lesson) - 2];
  const lesson = content.lessons.find(({ lesson_id }) => lesson_id === previous);
  const book = lesson && littleBookOf(lesson, plan.track);
  if (!previous || !book) return null;
  // The reader is put back to the earlier lesson, so words taught since then get no sound buttons
  // here.
  const steps = bookSteps(book, 1, { track: plan.track, lesson: previous }, content);
  return { lesson: previous, title: book.title, steps };
}

/** The pages but the last, which asks the questions, then the questions. */
export function bookSteps(
  book: LittleBook,
  questions: number,
  reader: Pick<PracticePayload, 'track' | 'lesson'>,
  content: PracticeContent,
): HomeStep[] {
  // A book of one page keeps it, or there would be nothing to read. Eight pages give seven steps,
  // and `of` says 7.
  const pages = book.pages.length > 1 ? book.pages.slice(0, -1) : book.pages;
  const wordOf = wordLookup(reader, content);
  const pageSteps = pages.map((text, i): HomeStep => {
    const picture = book.pictures?.[i];
    return {
      kind: 'PAGE',
      page: i + 1,
      of: pages.length,
      tokens: text
        .split(/\s+/)
        .filter(Boolean)
        .map(piece => tokenOf(piece, wordOf)),
      ...(picture && { picture }),
    };
  });
  // Read from `book.pages`, as `pages` has usually lost its last page by now.
  const asked = [...questionsOf(book.pages.at(-1) ?? ''), ...ANY_PAGE_QUESTIONS];
  const questionSteps = asked
    .slice(0, questions)
    .map((question): HomeStep => ({ kind: 'QUESTION', question, answer: null }));
  return [...pageSteps, ...questionSteps];
}

function questionsOf(page: string): string[] {
  // 'Who sat? Sam did.' gives 'Who sat?'; text after the last question is dropped. The `s` flag
  // lets a question run over a line break.
  return (page.match(/.*?\?(?=\s|$)/gsu) ?? []).map(question => question.trim());
}

function tokenOf(piece: string, wordOf: (text: string) => SoundButtonWord | null): PageToken {
  // '“Nap,' splits into '“', 'Nap' and ','. A piece that doesn't match, such as '3', stays whole
  // as text without a word.
  const [, before, text, after] = WORD_IN_TEXT.exec(piece) ?? [];
  if (!text) return { before: '', text: piece, word: null, after: '' };
  return { before: before ?? '', text, word: wordOf(text), after: after ?? '' };
}

/** Finds a page's word among those of the lessons so far, in the spelling of the page. */
function wordLookup(
  { track, lesson }: Pick<PracticePayload, 'track' | 'lesson'>,
  content: PracticeContent,
): (text: string) => SoundButtonWord | null {
  const words = new Map<string, SoundButtonWord>();
  for (const script of content.lessons) {
    if (lessonNumber(script.lesson_id) > lessonNumber(lesson)) continue;
    for (const word of lessonSoundButtonWords(script, track, content.known_aliens)) {
      const key = word.word.toLowerCase();
      // The first lesson in the content's order that has the word decides its segments.
      if (!words.has(key)) words.set(key, word);
    }
  }
  const tricky = new Set(knownUpTo(track, lesson).tricky.map(word => word.toLowerCase()));
  return text => {
    // Sound-button words win over the tricky list, which is asked only when no lesson has the
    // word.
    const known = words.get(text.toLowerCase());
    if (known) return inSpelling(known, text);
    return tricky.has(text.toLowerCase()) ? trickyWord(text) : null;
  };
}

function inSpelling(known: SoundButtonWord, text: string): SoundButtonWord {
  const [first, ...rest] = known.segments;
  if (known.word === text || !first) return known;
  // For 'Nap' the known 'nap' gets 'N' as its first segment and keeps the rest. Copies are made
  // because the map's word serves other tokens too.
  const segments = [{ ...first, text: text.slice(0, first.text.length) }, ...rest];
  return { ...known, word: text, segments };
}
