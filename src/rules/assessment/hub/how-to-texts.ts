/*
 * Holds the wording and the small builders that the guides share, so that one change reaches each
 * guide that uses them. Minutes and seconds are taken from the club defaults and the part limits
 * where those exist. The builders turn content from the bundles into the card shapes that a guide
 * step shows, and keep no state.
 */
import { CONFIG_DEFAULTS } from '../../model/club-constants.ts';
import type { AssentScript, ComprehensionQuestion } from '../placement/placement-bundle.ts';
import { partTimeLimit } from '../skill/part-work.ts';
import type { AssessmentKind, CardMaterial, HowToLink } from './how-to.ts';

// What more than one guide says.

/** As the queue counts a child. */
export const PLACEMENT_MINUTES = Math.round(CONFIG_DEFAULTS.min_per_student);

/** What a big assessment takes at most. */
export const BIG_MINUTES = 8;

/** The check of made-up words before a child moves up: "30-second". */
export const MOVE_UP_LENGTH = `${partTimeLimit('subtest3_blend', 'MOVE_UP_CHECK')}-second`;

export const SIT_BESIDE = 'Sit beside the child in a quiet place. Keep your screen turned away.';
export const NO_CARD = 'No card? Show the cards on a second device, or use Show to child.';
export const NO_CHARGE = 'No charge on the phone? Mark on paper and type it in later.';

export const SAY_LETTER_SOUND = 'What sound does this letter make?';
export const SAY_MADE_UP_WORDS = 'These are made-up words. Sound them out and blend them.';

/**
 * These hold for any timed part; the guide adds the line with the time limit itself.
 */
export const TIMED_TAPS = [
  'Tap Start timer when the child begins',
  'Tap an item the child gets wrong; tap again to undo',
] as const;

/**
 * Not a whole step: the guide that spreads it still has to add an id, a number and the material.
 */
export const QUESTIONS_STEP = {
  name: 'Questions',
  time: '1 min',
  checks: 'Understanding. Only the questions on the part the child read are asked.',
  say: 'Ask in English first. The Igbo line under each question is there to help.',
  tap: ['Right or Wrong for each answer', 'Then how they answered (English, Igbo, no answer)'],
} as const;

/**
 * The kind goes along in the query, so the link says which assessment it was opened from.
 */
export function cardScreenLink(kind: AssessmentKind): HowToLink {
  return { path: '/cards', label: 'Open the card screen', query: { kind } };
}

/** The form with this id, else the first. */
export function formOrFirst<Form extends { form_id: string }>(
  forms: readonly Form[],
  formId: string,
): Form {
  // An unknown id is not an error, but the list must not be empty, since the first form is taken
  // without a check.
  return forms.find(form => form.form_id === formId) ?? forms[0]!;
}

export function assentCard({
  igbo_greeting,
  en_greeting,
  prompt_summary,
}: AssentScript): CardMaterial {
  // The Igbo greeting stands by itself, while the English greeting and the summary are joined into
  // one script.
  return {
    kind: 'assent',
    greeting: igbo_greeting,
    script: `${en_greeting} ${prompt_summary}`,
  };
}

export function passageCard(rows: readonly (readonly string[])[], title?: string): CardMaterial {
  // Words are joined with single spaces and each row stays a line: [['The', 'cat'], ['sat']] gives
  // “The cat” and “sat”. Without a title the field is undefined.
  return { kind: 'passage', title, lines: rows.map(words => words.join(' ')) };
}

export function questionsCard(questions: readonly ComprehensionQuestion[]): CardMaterial {
  // The English prompt is the question itself and the Igbo one becomes the note to it, in the
  // order of the bundle.
  const items = questions.map(({ en_prompt, ig_support_prompt }) => ({
    prompt: en_prompt,
    note: ig_support_prompt,
  }));
  return { kind: 'questions', items };
}
