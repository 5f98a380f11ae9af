import { currentWave } from '../../assessment/big/assessment-windows.ts';
import { dueBetweenRounds, type RoundsClub } from '../../assessment/big/missed-start.ts';
import { WAVE_NAMES } from '../../assessment/big/wave-texts.ts';
import { enabledTests, neverPlaced } from '../../assessment/hub/assessment-blocks.ts';
import { childrenInTime } from '../../assessment/hub/children-in-time.ts';
import { lastAssessedOn } from '../../assessment/placement/newest-result.ts';
import { placedLongAgo } from '../../assessment/queue/placed-again.ts';
import { presentChildren } from '../../assessment/queue/present-children.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { fillLabel, type LabelCounts, staffNotesFor } from '../../course/plan/staff-notes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { type Seat, type StaffMode, seatsForStaffMode } from '../../model/club-constants.ts';

interface TestDay extends RoundsClub {
  readonly session: Pick<
    ClassSession,
    'attendance_records' | 'mode' | 'session_date' | 'week_number'
  >;
  /** Of the whole session. */
  readonly blocks: readonly PlanBlock[];
}

/**
 * What an adult does in a part, with the numbers of the day. The adults and the blocks with tests share the children
 * among them, as far as there is time. In a big assessment these are all who came, and on the first day all who were
 * not placed before it; else the new ones, those placed long ago and those who missed the big assessment.
 */
export function filledForDay(
  label: string,
  counts: LabelCounts,
  block: Pick<PlanBlock, 'block_type' | 'duration_min'> | null | undefined,
  day: TestDay,
): string {
  const { config, session, students, blocks } = day;
  const filled = (numbers: LabelCounts) => namedByRound(fillLabel(label, numbers), config, session);
  if (block?.block_type !== 'one_to_one_tests') return filled(counts);
  const isRound = currentWave(config, session.week_number) !== null;
  const here = presentChildren(session, students);
  const rounds = enabledTests(blocks).length;
  if (session.mode === 'WEEK1_BASELINE') {
    const { session_date: today } = session;
    const toPlace = here.filter(child => (lastAssessedOn(child) ?? today) >= today);
    const most = childrenInTime(block.duration_min, isRound ? 'all' : 0, config);
    return filled({ ...counts, present: isRound ? counts.present : toPlace.length, most, rounds });
  }
  const late = dueBetweenRounds(here, day, session.week_number);
  const due = [...neverPlaced(here), ...placedLongAgo(here, config, session), ...late];
  const present = isRound ? counts.present : new Set(due).size;
  const most = childrenInTime(block.duration_min, isRound ? 'all' : late.length, config);
  return filled({ ...counts, present, most, rounds });
}

/** Tests are called after the big assessment that is open. */
export function namedByRound(
  task: string,
  config: ClubConfig,
  { week_number }: Pick<ClassSession, 'week_number'>,
): string {
  const wave = currentWave(config, week_number);
  if (!wave) return task;
  const name = WAVE_NAMES[wave];
  return task.replace(/\bbaseline(?= tests\b)/i, found =>
    found === 'baseline' ? name.toLowerCase() : name,
  );
}

/** Whether a task has the adult test children, in whichever way; on an assessment day all do. */
export const testsChildren = (task: string) =>
  /\b(tests|checks) one by one\b|\bassess the children\b/i.test(task);

/** Whose tasks in the plan have them test children; nobody's where it has no time for tests. */
export function testingSeats(blocks: readonly PlanBlock[], mode: StaffMode): Seat[] {
  const notes = blocks.filter(({ enabled }) => enabled).map(block => staffNotesFor(block, 0, mode));
  return seatsForStaffMode(mode).filter(seat => notes.some(tasks => testsChildren(tasks[seat])));
}

export type SharedChildren = 'new child' | 'child on the list';

/**
 * What to call the children whom two adults test at the same time, one from each end of the list: so no device needs
 * to know what the other has done. Null for too few.
 */
export function childrenToShare(newChildren: number, others: number): SharedChildren | null {
  if (newChildren > 1) return 'new child';
  return newChildren === 0 && others > 1 ? 'child on the list' : null;
}
