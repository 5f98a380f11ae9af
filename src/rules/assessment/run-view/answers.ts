import type { ComprehensionResponse, ResponseLang } from '../marks/scoring.ts';

/** The languages a child may answer in, as the adult picks them. */
export const RESPONSE_LANGS: readonly { value: ResponseLang; label: string }[] = [
  { value: 'EN', label: 'English' },
  { value: 'IG', label: 'Igbo' },
  { value: 'MIX', label: 'Mixed' },
  { value: 'NONE', label: 'No answer' },
];

/** The adult's two choices about an answer while they are being made. */
export interface AnswerPick {
  is_correct: boolean | null;
  response_lang: ResponseLang | null;
}

/** "No answer" has no language that a right or wrong could keep. */
export function judgedAnswer({ response_lang }: AnswerPick, is_correct: boolean): AnswerPick {
  return { is_correct, response_lang: response_lang === 'NONE' ? null : response_lang };
}

export function answerIn(pick: AnswerPick, response_lang: ResponseLang): AnswerPick {
  if (response_lang === 'NONE') return { is_correct: false, response_lang };
  return { is_correct: pick.response_lang === 'NONE' ? null : pick.is_correct, response_lang };
}

/** The finished answer, or null while a choice is missing. */
export function answerFromPick({
  is_correct,
  response_lang,
}: AnswerPick): Omit<ComprehensionResponse, 'q_id'> | null {
  if (response_lang === 'NONE') return { is_correct: false, response_lang };
  if (is_correct === null || response_lang === null) return null;
  return { is_correct, response_lang };
}
