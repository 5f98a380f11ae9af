import { countText } from '../../../base/figure-text.ts';
import { assessmentsByCycle } from '../../../rules/assessment/big/assessment-windows.ts';
import { waveHistories, withWaveElsewhere } from '../../../rules/assessment/big/round-status.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import type { Student } from '../../../rules/model/student.ts';
import { loadIsFollowing } from '../../../shell/phones/is-following.ts';
import { useRecords } from '../../../shell/use-records.ts';

interface ReadElsewhereProps {
  students: readonly Student[];
  assessments: readonly Assessment[];
  config: ClubConfig;
  cycle: number;
}

/**
 * A children's list tells who was read with last, and not how: a phone's figures are those of its own children. Of the
 * rounds before, it doesn't even tell who was read with elsewhere.
 */
export function ReadElsewhere({ students, assessments, config, cycle }: ReadElsewhereProps) {
  const isFollowing = useRecords(loadIsFollowing, []).value;
  if (!isFollowing) return null;
  const histories = waveHistories(assessments);
  const elsewhere = students.flatMap(child => {
    const here = histories.get(child.student_id) ?? [];
    return withWaveElsewhere(child, here).slice(here.length);
  });
  const others = assessmentsByCycle(config, elsewhere).get(cycle)?.length ?? 0;
  return (
    <p class="muted" data-testid="waves-elsewhere">
      These are only the children assessed on this device.{' '}
      {others > 0 && `${countText(others, 'more was', 'more were')} assessed on others. `}
      The laptop has the totals.
    </p>
  );
}
