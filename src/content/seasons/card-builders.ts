import { lessonOutline } from '../../rules/course/calendar/course-outline.ts';
import {
  GRAMMAR_ACTIONS,
  type GrammarPart,
  grammarActionBlock,
} from '../../rules/course/cards/grammar-actions.ts';
import type { CardBlock, CardTrack, MissionCard } from '../../rules/course/cards/mission-cards.ts';
import { ACTION_CALLS } from '../../rules/course/lesson/screen-calls.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../rules/model/lesson-ids.ts';

/* The theme packs write their mission cards with these. */

/** The two sheets, as a card names them among its materials. */
export const READING_RECORD = 'One-minute reading record';
export const STORYBOARD = 'Storyboard sheet';

/** What the Intermediate track has learned when it plays bingo. */
export const BINGO_WORDS = LESSON_IDS.slice(2, 7).flatMap(
  lesson => lessonOutline('INT', lesson).tricky ?? [],
);

type CardText = Omit<
  MissionCard,
  'track' | 'number' | 'lesson' | 'minutes' | 'materials' | 'igbo_prompt' | 'needs_review'
> & {
  readonly materials?: readonly string[];
  readonly prompt: 'READ' | 'WRITE';
};

/** The cards of one track, lesson by lesson from the given one on. */
export function missionCards(
  track: CardTrack,
  firstLesson: LessonId,
  numberOf: (lessonNo: number) => string,
  texts: readonly CardText[],
): MissionCard[] {
  const lessons = LESSON_IDS.slice(lessonNumber(firstLesson) - 1);
  return lessons.flatMap((lesson, i) => {
    const text = texts[i];
    if (!text) return [];
    const { prompt, materials = [], ...card } = text;
    return {
      ...card,
      track,
      number: numberOf(lessonNumber(lesson)),
      lesson,
      minutes: 15,
      materials,
      igbo_prompt: ACTION_CALLS[prompt],
      needs_review: true,
    };
  });
}

export const steps = (...items: readonly string[]): CardBlock => ({ kind: 'STEPS', items });
export const questions = (...items: readonly string[]): CardBlock => ({ kind: 'QUESTIONS', items });
export const note = (text: string): CardBlock => ({ kind: 'NOTE', text });

/** `The bus to [aba>Aba]`: the card prints the fault or gap, and behind it stands what belongs there. */
function linesToMend(marked: readonly string[]) {
  const linesWith = (part: '$1' | '$2') =>
    marked.map(line => line.replace(/\[([^>\]]*)>([^\]]*)\]/g, part));
  const printed = linesWith('$1');
  const hasFaults = printed.some((line, i) => line !== marked[i]);
  return { printed, ...(hasFaults && { mended: linesWith('$2') }) };
}

/** Sentences to work on; faults are marked as `linesToMend` reads them. */
export const task = (label: string, ...sentences: readonly string[]): CardBlock => {
  const { printed: items, ...mended } = linesToMend(sentences);
  return { kind: 'SENTENCES', label, items, ...mended };
};
export const answers = (label: string, ...items: readonly string[]): CardBlock => ({
  kind: 'ANSWERS',
  label,
  items,
});

export const warmUp = (words: string): CardBlock => ({ kind: 'WARMUP', words: words.split(' ') });
export const words = (label: string, list: string): CardBlock => ({
  kind: 'WORDS',
  label,
  words: list.split(' '),
});

/** Columns as `heading: word word`. */
export const columns = (label: string, ...lists: readonly string[]): CardBlock => ({
  kind: 'COLUMNS',
  label,
  columns: lists.map(list => {
    const [heading = '', entries = ''] = list.split(': ');
    return { heading, words: entries.split(' ') };
  }),
});

/** Glued letters stand in brackets: `[gr]ou[nd]`. */
export const slide = (list: string): CardBlock => ({
  kind: 'SLIDE',
  words: list.split(' ').map(marked => ({
    word: marked.replace(/[[\]]/g, ''),
    glue: [...marked.matchAll(/\[(.+?)\]/g)].map(([, letters = '']) => letters),
  })),
});

/** `cap>cape` shows what the e does to cap; `smile` stands alone. */
export const magicE = (list: string): CardBlock => ({
  kind: 'MAGIC_E',
  words: list.split(' ').map(entry => {
    const [first = '', second] = entry.split('>');
    return second ? { word: second, from: first } : { word: first };
  }),
});

/** A story; its silly words are marked as `linesToMend` reads them. */
export const passage = (
  title: string,
  decodable: boolean,
  ...story: readonly string[]
): CardBlock => {
  const { printed: lines, ...mended } = linesToMend(story);
  return { kind: 'PASSAGE', title, decodable, lines, ...mended };
};

export const grammarAction = (part: GrammarPart): CardBlock => ({
  kind: 'ACTION',
  ...grammarActionBlock(GRAMMAR_ACTIONS, part),
});
