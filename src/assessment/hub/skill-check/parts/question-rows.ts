/*
 * Turns two parts of a skill check form into rows of one shape, so that a caller can treat
 * questions and grammar items alike. The understanding rows depend on the check as well as the
 * form; the grammar rows need the form alone.
 */
import type { SkillCheck } from '../../../../rules/assessment/skill/skill-check.ts';
import type { SkillCheckForm } from '../../../../rules/assessment/skill/skill-check-bank.ts';
import { askableQuestions } from '../../../../rules/assessment/skill/skill-views.ts';

export interface QuestionRow {
  kind: string;
  prompt: string;
  /** What the child looks at. */
  show?: string;
  answer?: string;
  /** The child read far enough for it. */
  isAskable: boolean;
  /** The part needs its answer. */
  isScored: boolean;
}

const KINDS = { LITERAL: 'Literal', INFERENTIAL: 'Inference' } as const;

export function understandRows(form: SkillCheckForm, check: SkillCheck): QuestionRow[] {
  // Holds positions in `form.understand.questions`. With `[0, 1]` and three questions, the third
  // still gets its row, but with both flags false.
  const askable = askableQuestions(form, check);
  const { questions, retell_prompt } = form.understand;
  return [
    ...questions.map(({ kind, prompt, answer }, index) => {
      const isAskable = askable.includes(index);
      return { kind: KINDS[kind], prompt, answer, isAskable, isScored: isAskable };
    }),
    { kind: 'Retell (not scored)', prompt: retell_prompt, isAskable: true, isScored: false },
  ];
}

export function grammarRows({ grammar }: SkillCheckForm): QuestionRow[] {
  return grammar.items.map(({ category, prompt, show, answer }) => ({
    kind: category.replaceAll('_', ' '),
    prompt,
    show,
    answer,
    isAskable: true,
    isScored: true,
  }));
}
