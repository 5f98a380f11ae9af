import { type Cohort, normalizeName } from '../../model/club-config.ts';

export const LEARNER_CODE_PREFIX = 'ZLM';

export function normalizeLearnerCode(typed: string): string {
  return normalizeName(typed).toUpperCase();
}

/** One above the highest code of the prefix; a free number in between is never handed out again. */
export function nextLearnerCode(codes: readonly string[], prefix = LEARNER_CODE_PREFIX): string {
  const highest = codes.reduce((max, code) => Math.max(max, numberAfter(prefix, code)), 0);
  return `${prefix}-${String(highest + 1).padStart(3, '0')}`;
}

/** What a new child is offered. Not a deleted child's code or a corrected one: spreadsheets made before still name it. */
export function newLearnerCode(
  { last_learner_code = '' }: Pick<Cohort, 'last_learner_code'>,
  codes: readonly string[],
): string {
  return nextLearnerCode([...codes, last_learner_code]);
}

/** The club with a code remembered that no child has any more; the very same club when it knows a higher one. */
export function rememberLearnerCode(club: Cohort, code = ''): Cohort {
  const numberOf = (held = '') => numberAfter(LEARNER_CODE_PREFIX, held);
  if (numberOf(code) <= numberOf(club.last_learner_code)) return club;
  return { ...club, last_learner_code: normalizeLearnerCode(code) };
}

function numberAfter(prefix: string, code: string): number {
  const clean = normalizeLearnerCode(code);
  const digits = clean.startsWith(`${prefix}-`) ? clean.slice(prefix.length + 1) : '';
  return /^\d+$/.test(digits) ? Number(digits) : 0;
}
