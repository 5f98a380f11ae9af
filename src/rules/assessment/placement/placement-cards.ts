import { type PlacementSubtask, subtaskLines, subtaskTokens } from '../marks/marks.ts';
import type {
  AssessmentFormId,
  ComprehensionQuestion,
  PlacementForm,
  WatchIndex,
} from './placement-bundle.ts';

/** The order of the cards and of the sections of a record sheet. */
export const SUBTASK_ORDER: readonly PlacementSubtask[] = [
  'PARAGRAPH',
  'STORY',
  'REAL_WORD',
  'NONWORD',
  'LETTER',
];

export const SUBTASK_LABELS: Readonly<Record<PlacementSubtask, string>> = {
  PARAGRAPH: 'Paragraph',
  STORY: 'Story',
  REAL_WORD: 'Words',
  NONWORD: 'Made-up words',
  LETTER: 'Letter sounds',
};

export const FORM_LABELS: Readonly<Record<AssessmentFormId, string>> = {
  FORM_A: 'Form A',
  FORM_B: 'Form B',
  WAVE_A: 'Big form 1',
  WAVE_B: 'Big form 2',
  WAVE_C: 'Big form 3',
};

export interface CardCell {
  index: number;
  token: string;
  /** The tag of an Igbo sound habit that is likely in this word. */
  watch?: WatchIndex['tag_hint'];
}

export interface CardLine {
  /** From 1. */
  number: number;
  cells: CardCell[];
}

export interface FormCard {
  form_id: AssessmentFormId;
  subtask: PlacementSubtask;
  lines: string[][];
  /** Read first on the card of made-up words, and never marked. */
  practice?: string;
}

export interface QuestionUnlockRow {
  question: ComprehensionQuestion;
  unlock_token: string;
  unlock_line: number;
}

export function formLabel(formId: string): string | undefined {
  return Object.hasOwn(FORM_LABELS, formId) ? FORM_LABELS[formId as AssessmentFormId] : undefined;
}

/** `Form A · Paragraph` */
export function formCardTitle({ form_id, subtask }: Pick<FormCard, 'form_id' | 'subtask'>): string {
  return `${FORM_LABELS[form_id]} · ${SUBTASK_LABELS[subtask]}`;
}

/** Tells the adult which card to show. */
export function cardHint(form_id: AssessmentFormId, subtask: PlacementSubtask): string {
  return `Card: ${formCardTitle({ form_id, subtask })}`;
}

export function cardLines(form: PlacementForm, subtask: PlacementSubtask): CardLine[] {
  const tokens = subtaskTokens(form, subtask);
  const watchTags = new Map(
    watchWords(form, subtask).map(({ index, tag_hint }) => [index, tag_hint]),
  );
  return subtaskLines(form, subtask).map(({ start, end }, line) => ({
    number: line + 1,
    cells: tokens.slice(start, end + 1).map((token, position) => {
      const index = start + position;
      const watch = watchTags.get(index);
      return { index, token, ...(watch && { watch }) };
    }),
  }));
}

/** The words of a passage that are often said in the Igbo way. */
export function watchWords(form: PlacementForm, subtask: PlacementSubtask): readonly WatchIndex[] {
  if (subtask === 'PARAGRAPH') return form.paragraph.igbo_watch_indices;
  return subtask === 'STORY' ? form.story_orf.igbo_watch_indices : [];
}

/** The lines of a card as plain texts. */
export function cardLineTokens(form: PlacementForm, subtask: PlacementSubtask): string[][] {
  const tokens = subtaskTokens(form, subtask);
  return subtaskLines(form, subtask).map(({ start, end }) => tokens.slice(start, end + 1));
}

export function formCards(form: PlacementForm): FormCard[] {
  return SUBTASK_ORDER.map(subtask => ({
    form_id: form.form_id,
    subtask,
    lines: cardLineTokens(form, subtask),
    ...(subtask === 'NONWORD' && { practice: form.nonwords.practice_item }),
  }));
}

/** Where on the story card each question unlocks. */
export function questionUnlockRows(form: PlacementForm): QuestionUnlockRow[] {
  const lines = subtaskLines(form, 'STORY');
  return form.story_orf.comprehension_questions.map(question => {
    const index = question.unlock_after_word_index;
    return {
      question,
      unlock_token: form.story_orf.tokens[index] ?? '',
      unlock_line: lines.findIndex(({ end }) => index <= end) + 1,
    };
  });
}
