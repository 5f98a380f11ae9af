/*
 * Lets an adult choose the subtests of an open check. The child's track and the purpose decide
 * which boxes there are, the planned subtests which are ticked, and each change goes straight to
 * the visit.
 */
import {
  allowedSubtests,
  plannedParts,
  skillCheckTrack,
} from '../../../rules/assessment/skill/planned-parts.ts';
import { startedParts } from '../../../rules/assessment/skill/skill-check-run.ts';
import { SUBTEST_TITLES } from '../../../rules/assessment/skill/skill-views.ts';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** Which skills are checked; what has begun stays. */
export function PartChoice({ run: visit }: { run: SkillCheckVisit }) {
  const check = visit.outline.value;
  const { run, purpose, planned_subtests } = check;
  // A check without a run has nothing left to choose, and a move-up check gets no choice of parts.
  if (!run || purpose === 'MOVE_UP_CHECK') return null;
  const { current_group, current_level } = visit.child.value;
  // Boxes stand for subtests, but starting is tracked by part: one started part is enough to lock
  // the box of its whole subtest.
  const started = startedParts(check, run);
  return (
    <Fold title="Choose parts">
      <div class="row">
        {allowedSubtests(skillCheckTrack(current_group, current_level), purpose).map(subtest => (
          <CheckboxField
            key={subtest}
            label={SUBTEST_TITLES[subtest]}
            checked={planned_subtests.includes(subtest)}
            disabled={plannedParts([subtest]).some(part => started.includes(part))}
            onValue={isWanted => visit.choosePart(subtest, isWanted)}
          />
        ))}
      </div>
    </Fold>
  );
}
