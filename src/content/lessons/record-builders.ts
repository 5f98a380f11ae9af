import { LESSON_PHONICS } from '../../rules/course/weekly/lesson-phonics.ts';
import type { LessonUnit } from '../../rules/course/weekly/lesson-units.ts';
import { splitWords } from '../../rules/lessons/levels/sentences.ts';
import type {
  LessonRecord,
  LessonSong,
  StoryPanel,
} from '../../rules/lessons/records/lesson-record.ts';
import type { QuizItem } from '../../rules/lessons/records/quiz-items.ts';
import { type GlossedWord, IGBO_WORDS } from '../seasons/igbo-words.ts';

/** Its picture is the page of its number in the week's book art. */
type PanelTexts = Omit<StoryPanel, 'picture'>;

/** What is written by hand of a lesson; its sounds and words come from `LESSON_PHONICS`. */
interface LessonTexts
  extends Pick<
    LessonRecord,
    'title' | 'host' | 'warmup' | 'song' | 'story_id' | 'quiz_bank' | 'traps'
  > {
  readonly panels: readonly PanelTexts[];
  /** This, `nouns` and `verbs` are words with spaces between them. */
  readonly target_words: string;
  readonly why: string;
  readonly nouns: string;
  readonly verbs: string;
  readonly closing: { readonly en: string; readonly igbo: string };
}

/** Slow enough for a class to sing a line that it has only just heard. */
const SONG_BPM = 84;
const LINE_BEATS = 6;

/** Two sounds share each of these spellings, so the letters alone ask nothing: a key word does. */
const TWIN_SOUNDS: Readonly<Record<string, Pick<QuizItem, 'prompt_en' | 'answer_hint'>>> = {
  oo_long: {
    prompt_en: 'Long or short? Say the oo in  moon',
    answer_hint: 'Long /oo/, held, with round lips. Ask for the action too.',
  },
  oo_short: {
    prompt_en: 'Long or short? Say the oo in  book',
    answer_hint: 'Short /oo/, quick, with loose lips. Ask for the action too.',
  },
  th_voiced: {
    prompt_en: 'Blow or buzz? Say the th in  this',
    answer_hint: 'Buzz: /th/ with the tongue between the teeth and the voice on.',
  },
  th_unvoiced: {
    prompt_en: 'Blow or buzz? Say the th in  thin',
    answer_hint: 'Blow: /th/ with the tongue between the teeth and only air.',
  },
};

export function lessonRecord(unit: LessonUnit, texts: LessonTexts): LessonRecord {
  const { title, host, warmup, song, panels, story_id, quiz_bank, traps, why } = texts;
  const { new_phonemes, review_phonemes, phonics_steps } = LESSON_PHONICS.find(
    phonics => phonics.unit === unit,
  )!;
  return {
    unit,
    title,
    host,
    new_phonemes,
    review_phonemes,
    warmup,
    song,
    mini_story: {
      panels: panels.map((panel, i) => ({
        ...panel,
        picture: `${unit.toLowerCase()}-p${i + 1}`,
      })),
      target_words: splitWords(texts.target_words),
      needs_review: true,
    },
    phonics_steps,
    ...(story_id && { story_id }),
    quiz_bank,
    closing: { ...texts.closing, needs_review: true },
    ...(traps && { traps }),
    enyi_task: {
      why,
      nouns: splitWords(texts.nouns),
      verbs: splitWords(texts.verbs),
      needs_review: true,
    },
  };
}

export function actionSong(
  title: string,
  lines: readonly (readonly [text: string, action: string])[],
): LessonSong {
  return {
    title,
    bpm: SONG_BPM,
    lines: lines.map(([text, action]) => ({ text, action, beats: LINE_BEATS })),
    needs_review: true,
  };
}

export function panel(text_en: string, glossed?: readonly GlossedWord[]): PanelTexts {
  const igbo_words = glossed?.map(en => ({ igbo: IGBO_WORDS[en], en }));
  return { text_en, ...(igbo_words && { igbo_words }) };
}

/** For the item of an oo or th sound. */
export function withKeyWord(item: QuizItem): QuizItem {
  return { ...item, ...TWIN_SOUNDS[item.target] };
}
