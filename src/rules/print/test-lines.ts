import { groupedBy } from '../../base/grouped-by.ts';
import { currentWave } from '../assessment/big/assessment-windows.ts';
import { WAVE_NAMES } from '../assessment/big/wave-texts.ts';
import {
  BIG_PAPERS,
  PLACEMENT_PAPERS,
  papersOfSession,
} from '../assessment/hub/assessment-blocks.ts';
import { MOVE_UP_LENGTH } from '../assessment/hub/how-to-texts.ts';
import { testingSeats } from '../club/run/children-to-test.ts';
import type { ScriptAdult } from '../course/lesson/lesson-script.ts';
import type { Wave } from '../model/club-constants.ts';
import { withPublicName } from '../model/public-name.ts';
import type { Student } from '../model/student.ts';
import type { ClubDay } from '../screen/club/club-day.ts';
import type { ClassLine } from './class-lines.ts';
import { helpWithPapers, SKILL_CHECKS_ON_PAPER, type TaskHelp } from './task-helps.ts';

/** In the order in which they are taken. */
const LISTS = {
  big: 'Big assessment',
  first: 'Not tested yet',
  madeUpWords: `${MOVE_UP_LENGTH} check of made-up words`,
  skill: 'Skill check',
  again: 'Test again',
  ifTime: 'Then, if there is time',
} as const;
export type ListId = keyof typeof LISTS;

/** A child with a test that it is due for. */
export interface TestedChild {
  readonly child: Student;
  readonly list: ListId;
  /** `Form B`, `Big form 1, Baseline`; null for a skill check, and where the child has read every form. */
  readonly form: string | null;
  /** The placement can't wait for the child's turn. */
  readonly isAsked: boolean;
}

/** What one adult does before or after a session without time for tests: no other paper tells of it. */
interface TestsAround {
  readonly adult: ScriptAdult;
  readonly lines: readonly ClassLine[];
  readonly helps: readonly TaskHelp[];
}

/**
 * Only the tests whose papers are printed all the same: those of new children, big assessments, and skill checks that
 * can't wait; and placements that somebody has asked for.
 */
export function testsAroundSession(
  tested: readonly TestedChild[],
  day: ClubDay,
  isSkillCheckDue: boolean,
  isPlacementAsked = false,
): TestsAround | null {
  const { run, config, records, session, isAlone } = day;
  if (testingSeats(run.blocks, run.staff_mode).length > 0) return null;
  const papers = papersOfSession(run.blocks, { ...records, config }, session);
  const ofList = (id: ListId) => tested.filter(({ list }) => list === id);
  const big = papers.includes(BIG_PAPERS) ? ofList('big') : [];
  const first = papers.includes(PLACEMENT_PAPERS) ? ofList('first') : [];
  const again = isPlacementAsked ? ofList('again').filter(({ isAsked }) => isAsked) : [];
  const isUrgent = ({ list }: TestedChild) => list === 'madeUpWords' || list === 'skill';
  const checks = isSkillCheckDue ? tested.filter(isUrgent) : [];
  if (first.length + big.length + again.length + checks.length === 0) return null;
  return {
    adult: isAlone ? 'A1' : 'A2',
    lines: [
      ...linesOfTests(first, day, '; test them before or after the session'),
      ...linesOfTests([...big, ...again, ...checks], day, ', before or after the session'),
    ],
    helps: [
      ...helpWithPapers([
        ...(big.length > 0 ? [BIG_PAPERS] : []),
        ...(first.length + again.length > 0 ? [PLACEMENT_PAPERS] : []),
      ]),
      ...(checks.length > 0 ? [SKILL_CHECKS_ON_PAPER] : []),
    ],
  };
}

/** With the codes that a record sheet asks for. */
export function linesOfTests(tested: readonly TestedChild[], day: ClubDay, when = ''): ClassLine[] {
  const lists = groupedBy(tested, ({ list }) => list);
  return (Object.keys(LISTS) as ListId[]).flatMap(id => {
    const names = lists.get(id)?.map(({ child, form }) => {
      const { display_name, learner_code } = withPublicName(child);
      return `${display_name} ${learner_code}${form ? ` (${form})` : ''}`;
    });
    const name = id === 'big' ? `${LISTS.big} (${WAVE_NAMES[roundOf(day)]})` : LISTS[id];
    return names ? [{ name: name + when, children: names.join(', ') }] : [];
  });
}

export const roundOf = ({ config, session }: ClubDay): Wave =>
  currentWave(config, session.week_number) ?? 'BASELINE';
