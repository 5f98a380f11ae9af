import { isFields, isListOf, isText, parseJson } from '../../../base/fields.ts';
import { spliced } from '../../../base/spliced.ts';
import type { QuizAttempt } from '../../assessment/sounds/quiz-attempt.ts';
import type { QuizItem } from '../../lessons/records/quiz-items.ts';
import {
  bankItems,
  DEFAULT_QUIZ_SET,
  isSpacedItem,
  pickQuizItems,
  type QuizBank,
} from '../../lessons/records/quiz-sets.ts';

/** The end-of-class quiz of one session and phonics team or level, as a teacher's phone keeps it. */
export interface ClassQuiz {
  /** How many questions were asked for; a small bank gives fewer. */
  readonly n: number;
  readonly seed: number;
  /** The questions, in the order shown. */
  readonly ids: readonly string[];
}

/** The questions of a weekly lesson, or those for the lessons of one level. */
export interface ClassQuizBank extends QuizBank {
  /** Questions on what a level is taken to know before its first lesson. */
  readonly known_before?: readonly string[];
}

export type QuizOrigin = 'TODAY' | 'EARLIER' | 'KNOWN_BEFORE';

export const QUIZ_SIZES = [5, 6] as const;

/** Its key in local storage, where the phone remote reads it, too. */
export function classQuizKey(sessionId: string, group: string): string {
  return `qv.lessonQuiz.${sessionId}.${group}`;
}

export function parseClassQuiz(text: string | null): ClassQuiz | null {
  const stored = parseJson(text ?? '');
  if (!isFields(stored)) return null;
  const { n, seed, ids } = stored;
  if (typeof n !== 'number' || typeof seed !== 'number' || !isListOf(ids, isText)) return null;
  return { n, seed, ids };
}

/** The kept quiz while the week's lesson still has all its questions, else the one every phone starts with. */
export function quizInForce(record: QuizBank, kept: ClassQuiz | null): ClassQuiz {
  if (kept?.ids.length && bankItems(record, kept.ids).length === kept.ids.length) return kept;
  return drawQuiz(record, DEFAULT_QUIZ_SET.size, DEFAULT_QUIZ_SET.seed);
}

export function withNewQuestions(record: QuizBank, quiz: ClassQuiz, size = quiz.n): ClassQuiz {
  return drawQuiz(record, size, quiz.seed + 1);
}

/** Null when the bank has no other question of that kind. */
export function withSwappedQuestion(
  record: QuizBank,
  quiz: ClassQuiz,
  index: number,
): ClassQuiz | null {
  const seed = quiz.seed + 1;
  const items = swapQuizItem(record, bankItems(record, quiz.ids), index, seed);
  return items && { n: quiz.n, seed, ids: idsOf(items) };
}

/** Today's question gives way to one of today's, an earlier one to an earlier one. */
export function swapQuizItem(
  record: QuizBank,
  items: readonly QuizItem[],
  index: number,
  seed: number,
): QuizItem[] | null {
  const old = items[index];
  if (!old) return null;
  const taken = idsOf(items);
  const candidates = record.quiz_bank.filter(
    item =>
      !taken.includes(item.quiz_item_id) &&
      isSpacedItem(record, item) === isSpacedItem(record, old),
  );
  const next = candidates[Math.abs(Math.trunc(seed)) % candidates.length];
  return next ? spliced(items, index, 1, next) : null;
}

export function quizOrigin(bank: ClassQuizBank, item: QuizItem): QuizOrigin {
  if (!isSpacedItem(bank, item)) return 'TODAY';
  return bank.known_before?.includes(item.quiz_item_id) ? 'KNOWN_BEFORE' : 'EARLIER';
}

/** What a quiz is about, for the adult who asks it. */
export function quizMixText(origins: readonly QuizOrigin[]): string {
  const today = origins.filter(origin => origin === 'TODAY').length;
  if (today === 0) return "All review, nothing new from today's lesson.";
  if (today === origins.length) return "All from today's lesson.";
  if (today <= origins.length / 2) return "Some of today's lesson, the rest is review.";
  return origins.includes('KNOWN_BEFORE')
    ? "Mostly today's lesson, some review."
    : "Mostly today's lesson, some from earlier lessons.";
}

/** The latest answer to each question among the scores of one session. */
export function quizAnswers(attempts: readonly QuizAttempt[]): ReadonlyMap<string, QuizAttempt> {
  const answers = new Map<string, QuizAttempt>();
  for (const attempt of attempts) {
    const { source, quiz_item_id, created_at } = attempt;
    if (source !== 'QUIZ' || quiz_item_id === null) continue;
    if (created_at >= (answers.get(quiz_item_id)?.created_at ?? ''))
      answers.set(quiz_item_id, attempt);
  }
  return answers;
}

/**
 * The questions to show. One that was `asked` before the children or their lesson changed, or that
 * another device drew, stands in the place of an open one, so that its answer stays in sight.
 */
export function withAsked(
  ids: readonly string[],
  asked: readonly string[],
  answers: ReadonlyMap<string, QuizAttempt>,
): string[] {
  const others = [...new Set(asked)].filter(id => !ids.includes(id));
  const open = ids.filter(id => !answers.has(id));
  const left = open.slice(0, Math.max(0, open.length - others.length));
  return [...others, ...ids.filter(id => answers.has(id) || left.includes(id))];
}

/** Where today's lesson has too few questions, earlier ones fill the quiz up, and the other way round. */
function drawQuiz(record: QuizBank, n: number, seed: number): ClassQuiz {
  let items = pickQuizItems(record, n, seed);
  for (let size = n + 1; items.length < n && size <= 3 * n; size++) {
    items = pickQuizItems(record, size, seed);
  }
  return { n, seed, ids: idsOf(items) };
}

function idsOf(items: readonly QuizItem[]): string[] {
  return items.map(item => item.quiz_item_id);
}
