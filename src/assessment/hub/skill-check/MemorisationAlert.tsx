/*
 * Warns that a child may know its texts by heart, in words that fit the purpose of the check. The
 * verdict comes from the check's computed result or, where that has none, from the rules and the
 * child's current level.
 */
import {
  memorisationAlert,
  readsFamiliarText,
} from '../../../rules/assessment/skill/skill-check-outcome.ts';
import { MOVE_UP_PASS_PCT } from '../../../rules/assessment/skill/skill-thresholds.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** A child who can't blend made-up words may know its texts by heart. */
export function MemorisationAlert({ run }: { run: SkillCheckVisit }) {
  const check = run.outline.value;
  const { purpose, subtests, computed } = check;
  const context = { reads_familiar_text: readsFamiliarText(run.child.value.current_level) };
  // A computed verdict wins even when it is false, because ?? falls back only on null or
  // undefined.
  const isLikely = computed?.memorisation_alert ?? memorisationAlert(purpose, subtests, context);
  if (!isLikely) return null;
  // Without a percentage the text says 0%.
  const percent = subtests.subtest3_blend?.nonword_pct ?? 0;
  return (
    <Alert tone="alert" data-testid="memorisation-alert">
      <b>Possible memorisation alert:</b>{' '}
      {purpose === 'MOVE_UP_CHECK'
        ? `made-up words ${percent}% (under ${MOVE_UP_PASS_PCT}%). Hold the move-up and practise blending.`
        : `reads familiar text fluently, but made-up word blending is ${percent}% (under ${MOVE_UP_PASS_PCT}%).`}
    </Alert>
  );
}
