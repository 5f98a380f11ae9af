import { currentWave } from '../../assessment/big/assessment-windows.ts';
import { neverPlaced } from '../../assessment/hub/assessment-blocks.ts';
import { presentChildren } from '../../assessment/queue/present-children.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { LabelCounts } from '../../course/plan/staff-notes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';

interface TestDay {
  readonly config: ClubConfig;
  readonly session: Pick<ClassSession, 'attendance_records' | 'mode' | 'week_number'>;
  readonly students: readonly Student[];
}

/**
 * The adults of a block with tests share the children among them. On the first day and in a big assessment these
 * are all who came, else only the new ones: the others have a level.
 */
export function countsOfTests(
  counts: LabelCounts,
  block: Pick<PlanBlock, 'block_type'> | null | undefined,
  { config, session, students }: TestDay,
): LabelCounts {
  const isForAll =
    session.mode === 'WEEK1_BASELINE' || currentWave(config, session.week_number) !== null;
  if (block?.block_type !== 'one_to_one_tests' || isForAll) return counts;
  return { ...counts, present: neverPlaced(presentChildren(session, students)).length };
}
