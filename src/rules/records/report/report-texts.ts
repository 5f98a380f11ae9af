import type { WaveBenchmark } from '../../assessment/big/wave-summary.ts';
import type { ErrorTag } from '../../model/club-constants.ts';
import { type GroupCode, groupNameOf } from '../../model/levels.ts';
import { isOpenTotal } from './small-counts.ts';
import type { SummaryReport } from './summary-report.ts';

export const TAG_MEANINGS: Readonly<Record<ErrorTag, string>> = {
  'A-th': 'Accent: th said as t/d',
  'A-vw': 'Accent: vowel variant',
  'A-vf': 'Accent: f/v variant',
  'E-cd': 'Last consonant dropped',
  'E-ep': 'Extra vowel added',
  'E-bd': 'Letter mix-up (b/d) or guessing',
  'E-nm': 'Letter names, not blended',
  hesitation_3s: 'Waited 3 seconds or more',
};

export function groupNowLabel(group: GroupCode | null): string {
  return group ? groupNameOf(group).full : 'No level yet';
}

/** Explains a total that stands open so as not to give a hidden count away; null where none does. */
export function openTotalNote({ assessments, moved_up }: SummaryReport['totals']): string | null {
  const open = [assessments, moved_up].find(isOpenTotal);
  if (!open) return null;
  return `${open} means ${Number.parseInt(open, 10)} or more: the exact total would give hidden numbers away.`;
}

/** `at least 45 correct words a minute and 80% of questions right` */
export function benchmarkText({ min_cwpm, min_comp_ratio }: WaveBenchmark): string {
  const percent = Math.round(min_comp_ratio * 100);
  return `at least ${min_cwpm} correct words a minute and ${percent}% of questions right`;
}
