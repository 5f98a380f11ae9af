/*
 * Condenses one part's stored result into a heading and a single line: a status pill, the right
 * and wrong counts, then just those extras that apply. The same set of counted responses feeds the
 * three figures, so they can't disagree.
 */
import {
  countedResponses,
  type SkillCheckPartResult,
} from '../../../../rules/assessment/skill/part-results.ts';
import type { SkillCheckPart } from '../../../../rules/assessment/skill/skill-enums.ts';
import { withoutRetelling } from '../../../../rules/assessment/skill/skill-scoring.ts';
import { PART_LABELS, partStatusText } from '../../../../rules/assessment/skill/skill-views.ts';
import { StatusPill } from '../../../../ui/status/StatusPill.tsx';

/**
 * A result without a status has no entry here and gets a pill with no tone.
 */
const TONES = { MASTERED: 'good', DEVELOPING: 'careful', GAP: 'alert' } as const;

interface PartResultProps {
  part: SkillCheckPart;
  result: SkillCheckPartResult | null;
}

/** How a finished part went. */
export function PartResult({ part, result }: PartResultProps) {
  if (!result) return <p class="muted">{PART_LABELS[part]} was not done.</p>;
  const { status, early_stop, elapsed_sec, left_out } = result;
  const responses = countedResponses(result);
  // The retelling is taken out for this one part before the counting, so it shows up in neither
  // figure.
  const scored = part === 'subtest5_understand' ? withoutRetelling(responses) : responses;
  // Strict equality keeps null apart from wrong: true, false, null, true gives 2 right, 1 wrong
  // and 1 null.
  const count = (mark: boolean | null) => scored.filter(response => response === mark).length;
  // They lower the share of made-up words that are right.
  const notReached = part === 'subtest3_blend' && !early_stop ? count(null) : 0;
  return (
    <>
      <h3>{PART_LABELS[part]}</h3>
      <p data-testid="part-result">
        <StatusPill tone={status ? TONES[status] : undefined}>{partStatusText(status)}</StatusPill>{' '}
        · {count(true)} right, {count(false)} wrong
        {left_out && `, ${left_out.length} not counted`}
        {notReached > 0 && `, ${notReached} not reached`}
        {early_stop && ' · stopped early'}
        {/* Words copied from paper have no time. */}
        {elapsed_sec > 0 && ` · ${elapsed_sec}\u00a0s`}
      </p>
    </>
  );
}
