/*
 * Composes the voice notes that a teacher reads out on Tuesday and Thursday from one lesson
 * script. The sounds and up to four words are worked out once, then each day phrases them in its
 * own way. The line builders give plain texts, which are put in speaking order with a language and
 * a review flag, and empty ones are dropped. The length in seconds is estimated from the finished
 * lines, so it must come last.
 */
import { asSentence } from '../../base/as-sentence.ts';
import { listText } from '../../base/figure-text.ts';
import { knownUpTo, lessonOutline } from '../course/calendar/course-outline.ts';
import type { LessonScript } from '../course/lesson/lesson-script.ts';
import { JOLLY_GROUPS } from '../course/words/phonemes.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import { lessonCode } from '../model/lesson-codes.ts';
import type { LessonId } from '../model/lesson-ids.ts';

const WORDS_MAX = 4;

/**
 * The order here is the order of the notes returned. The builders below compare only with TUE, so
 * a further day would get Thursday's wording.
 */
export const VOICE_NOTE_DAYS = ['TUE', 'THU'] as const;
export type VoiceNoteDay = (typeof VOICE_NOTE_DAYS)[number];

export const VOICE_NOTE_DAY_NAMES: Readonly<Record<VoiceNoteDay, string>> = {
  TUE: 'Tuesday',
  THU: 'Thursday',
};

export interface VoiceNoteLine {
  kind: 'GREETING' | 'BOOK' | 'SOUNDS' | 'WORDS' | 'READ' | 'QUESTION' | 'GOODBYE';
  lang: 'en' | 'ig';
  text: string;
  /** Igbo lines are drafts until a reader of Igbo has checked them. */
  needs_review: boolean;
}

/** What a teacher reads out for the families between club days. */
export interface VoiceNote {
  day: VoiceNoteDay;
  track: 'B1' | 'B2';
  lesson: LessonId;
  book_title: string;
  /**
   * Names to show, such as "c and k (one sound)", not sound ids.
   */
  sounds: string[];
  /**
   * In Tuesday's order, for both days.
   */
  words: string[];
  lines: VoiceNoteLine[];
  /** How long it takes to say, about. */
  seconds: number;
}

const SOUND_NAMES: ReadonlyMap<string, string> = new Map([
  ['c_k', 'c and k (one sound)'],
  ['oo_long', 'long oo, as in moon'],
  ['oo_short', 'short oo, as in book'],
  ['th_voiced', 'th, as in this'],
  ['th_unvoiced', 'th, as in thin'],
]);

/** Single sounds stand on the book's second page among its words. */
const SOUND_SPELLINGS = new Set(JOLLY_GROUPS.flat().flatMap(id => [id, ...id.split('_')]));

/** The notes of Tuesday and Thursday; both use the same words. */
export function voiceNotesFor(lesson: LessonScript, track: 'B1' | 'B2'): VoiceNote[] {
  const book = lesson.minibooks[track];
  const outline = lessonOutline(track, lesson.lesson_id);
  // An empty phoneme list is kept and leads on to the tricky words; the outline's sounds step in
  // only when the lesson has no list at all.
  const sounds = lesson.tracks[track].phonemes ?? outline.sounds ?? [];
  const words = wordsToRead(lesson, track);
  return VOICE_NOTE_DAYS.map(day => {
    const lines = linesOf(day, {
      title: book.title,
      passage: book.pages.slice(2, 7).join(' '),
      sounds: soundsLine(day, sounds, outline.tricky ?? []),
      words: wordsLine(day, words),
    });
    return {
      day,
      track,
      lesson: lesson.lesson_id,
      book_title: book.title,
      sounds: sounds.map(soundName),
      words,
      lines,
      seconds: speakingSeconds(lines),
    };
  });
}

function soundName(id: string): string {
  return SOUND_NAMES.get(id) ?? id;
}

/**
 * A named id is said by its part before the underscore: c_k as "c", oo_long as "oo". Other ids are
 * said whole.
 */
function spokenSound(id: string): string {
  return SOUND_NAMES.has(id) ? id.split('_')[0]! : id;
}

/**
 * Takes the first that applies: sounds, tricky words, or a general reminder, so the line is never
 * empty. For c_k and e, Tuesday names "c and k (one sound) and e" and then says "c … e."; Thursday
 * only says them.
 */
function soundsLine(
  day: VoiceNoteDay,
  sounds: readonly string[],
  tricky: readonly string[],
): string {
  const isTuesday = day === 'TUE';
  if (sounds.length > 0) {
    const spoken = said(sounds.map(spokenSound));
    return isTuesday
      ? `This week's sounds are ${listText(sounds.map(soundName))}. Say them slowly with me: ${spoken}`
      : `Remember our sounds? Say them with me: ${spoken}`;
  }
  if (tricky.length > 0) {
    return `This week we practise tricky words. Say them with me: ${said(tricky)}`;
  }
  return isTuesday
    ? 'This week we practise all our sounds. Sound out every word; do not guess.'
    : 'Remember: sound out every word, then say it.';
}

function wordsLine(day: VoiceNoteDay, words: readonly string[]): string {
  // The empty text makes `linesOf` leave the line out.
  if (words.length === 0) return '';
  return day === 'TUE'
    ? `Now our words. Say each sound, then the word: ${said(words)}`
    : `Read these words before I do: ${said([...words].reverse())}`;
}

/** With a pause after each item. */
function said(items: readonly string[]): string {
  // `speakingSeconds` counts this "…" as a pause, so another separator would change the length.
  return `${items.join(' … ')}.`;
}

function linesOf(
  day: VoiceNoteDay,
  note: { title: string; passage: string; sounds: string; words: string },
): VoiceNoteLine[] {
  const { title, passage, sounds, words } = note;
  const en = (kind: VoiceNoteLine['kind'], text: string): VoiceNoteLine => ({
    kind,
    lang: 'en',
    text,
    needs_review: false,
  });
  const ig = (kind: VoiceNoteLine['kind'], text: string): VoiceNoteLine => ({
    kind,
    lang: 'ig',
    text,
    needs_review: true,
  });
  const lines =
    day === 'TUE'
      ? [
          ig('GREETING', 'Nnọọ, ụmụaka Lumbrel! Wepụta obere akwụkwọ gị.'),
          en('BOOK', `Hello, Lumbrel! Get your little book: ${asSentence(title)}`),
          en('SOUNDS', sounds),
          en('WORDS', words),
          en('READ', `Now read your book with me. Point to each word. ${passage}`),
          ig('GOODBYE', 'Gụọ akwụkwọ gị ọzọ n’ụlọ. Daalụ!'),
        ]
      : [
          ig('GREETING', 'Ndewo, ụmụaka Lumbrel! Wepụta obere akwụkwọ gị ọzọ.'),
          en('BOOK', `Open ${asSentence(title)}`),
          en('SOUNDS', sounds),
          en('WORDS', words),
          en('READ', `Read with me: ${passage}`),
          en('QUESTION', 'Now read it again to someone in your family.'),
          ig('GOODBYE', 'Weta akwụkwọ gị na Satọdee. Daalụ!'),
        ];
  // Only the WORDS line can be empty; the others have fixed wording even when the book has no
  // passage.
  return lines.filter(({ text }) => text);
}

/** Half a second for each word and each pause. */
function speakingSeconds(lines: readonly VoiceNoteLine[]): number {
  const text = lines.map(line => line.text).join(' ');
  // A piece needs a letter or digit to count, so a lone "…" is a pause and not also a word. "Read:
  // pan … tin … nap." has four words and two pauses, which makes 3 seconds.
  const words = text.split(/\s+/).filter(piece => /[\p{L}\p{N}]/u.test(piece)).length;
  const pauses = text.split('…').length - 1;
  return Math.round((words + pauses) / 2);
}

/** Up to four words: those of the book's second page, then those of the lesson. */
function wordsToRead(lesson: LessonScript, track: 'B1' | 'B2'): string[] {
  const words = new Map<string, string>();
  // The book's words stand first, so they keep their places when the list is cut. A book without a
  // second page adds none.
  const found = [
    ...warmUpWords(lesson.minibooks[track].pages[1] ?? ''),
    ...lessonWords(lesson, track),
  ];
  // The first spelling wins: "Sam" from the book stays and a later "sam" is skipped. Repeats are
  // gone before the cut, so they take up none of the four places.
  for (const word of found) {
    const key = word.toLowerCase();
    if (!words.has(key)) words.set(key, word);
  }
  return [...words.values()].slice(0, WORDS_MAX);
}

/**
 * From "s · a · oo · Sam, nap" this keeps Sam and nap. A real word spelt like a sound, such as
 * "a", is dropped with the sounds.
 */
function warmUpWords(page: string): string[] {
  return page
    .split(/[·,\s]+/)
    .map(piece => piece.replace(/^\P{L}+/u, '').replace(/[^\p{L}\p{M}'’]+$/u, ''))
    .filter(piece => /^\p{L}[\p{L}\p{M}'’]*$/u.test(piece))
    .filter(word => !SOUND_SPELLINGS.has(word.toLowerCase()));
}

function lessonWords(lesson: LessonScript, track: 'B1' | 'B2'): string[] {
  // Needed only for ARM_TAP widgets, whose words may contain sounds not yet taught.
  const known = knownUpTo(track, lesson.lesson_id).sounds;
  return lesson.screens.flatMap((screen): readonly string[] => {
    if (screen.layout_mode === 'SPLIT_STATION') {
      const { left } = screen.big_screen_ui;
      // The left station serves one track; when it is the other one, the screen gives no words.
      return left.track === track ? left.widgets.flatMap(widget => widgetWords(widget, known)) : [];
    }
    // Of these screens only the GAME part has word tiers, one list for each track.
    if (screen.layout_mode === 'GAME_AND_FOLD' && screen.big_screen_ui.part === 'GAME') {
      return screen.big_screen_ui.tiers[track];
    }
    return [];
  });
}

/**
 * Derived from the lesson script's own type, so a widget type added there is accepted here and
 * gives no words until it has a case below.
 */
type Widget = Extract<
  LessonScript['screens'][number],
  { layout_mode: 'SPLIT_STATION' }
>['big_screen_ui']['left']['widgets'][number];

function widgetWords(widget: Widget, known: readonly string[]): string[] {
  switch (widget.type) {
    case 'SOUND_BUTTONS':
    case 'MASK_DICTATION':
      return widget.words.map(({ word }) => word);
    case 'ARM_TAP':
      // The class taps what it hears: in the first lesson that are words it can't read yet.
      return widget.words
        .filter(({ phonemes }) => phonemes.every(id => known.includes(id)))
        .map(({ word }) => word);
    default:
      return [];
  }
}

/** To copy into a message: a heading and the lines, with blank lines between. */
export function voiceNoteText(note: VoiceNote, pack: ThemePackId): string {
  // The pack goes only into the lesson code; everything else comes from the note itself.
  const code = lessonCode(pack, note.track, note.lesson);
  const heading = `${VOICE_NOTE_DAY_NAMES[note.day]} voice note · ${code} · ${note.book_title}`;
  return [heading, ...note.lines.map(line => line.text)].join('\n\n');
}
