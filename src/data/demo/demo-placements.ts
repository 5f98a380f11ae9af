/*
 * Plays scripted placement tests for the sample children and collects the assessments, the changed
 * students and a text log. Runs go by week and then by child number, because each one builds on
 * what earlier ones left: the last form used, the group and the previous assessments.
 * demoPlacements creates the three arrays and place changes them directly.
 */
import { groupedBy } from '../../base/grouped-by.ts';
import { newId } from '../../base/ids.ts';
import {
  type Assessment,
  applyRunToRecord,
  newPlacementRecord,
  previousRealAssessment,
} from '../../rules/assessment/placement/assessment-record.ts';
import { deriveStudentAfterRun } from '../../rules/assessment/placement/student-after-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import {
  type PlacementFormId,
  type PlacementLevel,
  SEATS,
} from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import { childNo } from './demo-children.ts';
import { DEMO_DEVICE_ID, DEMO_TEACHER_IDS } from './demo-club.ts';
import { saturdayOf } from './demo-sessions.ts';
import {
  checkedPlacementBundle,
  demoClock,
  type ExpectedLevel,
  SLOT_MINUTES,
  scriptedPlacementRun,
} from './scripted-placement.ts';

interface DemoRun extends ExpectedLevel {
  /** The child's number. */
  readonly child: number;
  /**
   * Picks the session, and after week 1 also the seat of the adult who assesses.
   */
  readonly week: number;
}

const inWeekOne = (expected: ExpectedLevel, children: number[]): DemoRun[] =>
  children.map(child => ({ ...expected, child, week: 1 }));

/**
 * These are expected levels: the script is played towards them, and logLines marks a computed
 * level that differs.
 */
export const DEMO_LEVELS: readonly DemoRun[] = [
  ...inWeekOne({ level: 'L0' }, [1, 4, 8, 12, 15, 19, 23, 37]),
  ...inWeekOne({ level: 'L1' }, [2, 6, 10, 16, 20, 24, 25, 26, 27, 28, 29, 30]),
  ...inWeekOne({ level: 'L2', nonwordErrors: 1 }, [3, 21, 31, 33]),
  ...inWeekOne({ level: 'L2', nonwordErrors: 2 }, [9, 32]),
  ...inWeekOne({ level: 'L2', nonwordErrors: 3 }, [13]),
  ...inWeekOne({ level: 'L2', nonwordErrors: 4 }, [17]),
  ...inWeekOne({ level: 'L3' }, [5, 14, 22, 34, 36]),
  ...inWeekOne({ level: 'L4', comp: 'GOOD' }, [7, 35]),
  ...inWeekOne({ level: 'L4', comp: 'LOW' }, [11]),
  ...inWeekOne({ level: 'L4', comp: 'IGBO' }, [18]),
];

/**
 * Each child here also has a run in DEMO_LEVELS, so these show a placement that follows an earlier
 * one.
 */
export const DEMO_LATER_PLACEMENTS: readonly DemoRun[] = [
  { week: 2, child: 2, level: 'L2', nonwordErrors: 1 },
  { week: 2, child: 3, level: 'L3' },
  { week: 2, child: 6, level: 'L1' },
  { week: 3, child: 1, level: 'L1' },
  { week: 3, child: 5, level: 'L4', comp: 'GOOD' },
  { week: 3, child: 10, level: 'L2', nonwordErrors: 2 },
  { week: 3, child: 13, level: 'L2', nonwordErrors: 3 },
  { week: 4, child: 4, level: 'L1' },
  { week: 4, child: 9, level: 'L3' },
  { week: 4, child: 24, level: 'L1' },
];

/**
 * Used only while a child has no group. One who got UGO_A at L1 keeps it when a later run expects
 * L2.
 */
export const FIRST_GROUP_BY_LEVEL = {
  L0: 'UGO_A',
  L1: 'UGO_A',
  L2: 'ODUM_B',
  L3: 'ENYI_C',
  L4: 'ENYI_C',
} as const satisfies Record<PlacementLevel, Student['current_group']>;

export interface DemoPlacements {
  readonly assessments: Assessment[];
  /** All children, as their placements have left them. */
  readonly children: Student[];
  /**
   * One line for each placement, followed by a line with !! when the level is not the expected
   * one.
   */
  readonly log: string[];
}

export function demoPlacements(
  club: Cohort,
  children: readonly Student[],
  past: readonly ClassSession[],
): DemoPlacements {
  // The list is copied because place replaces its entries; the caller's array stays as it was.
  const made: DemoPlacements = { assessments: [], children: [...children], log: [] };
  const runs = [...DEMO_LEVELS, ...DEMO_LATER_PLACEMENTS].sort(
    (a, b) => a.week - b.week || a.child - b.child,
  );
  for (const [week, runsOfWeek] of groupedBy(runs, run => run.week)) {
    const session = saturdayOf(past, week);
    // The slot is counted before the check for joining, so a skipped child leaves its slot empty
    // and the times and seats of the others don't move.
    for (const [slot, run] of runsOfWeek.entries()) {
      // Both are ISO strings, which sort as times when written in the same form. A child created
      // at the very moment of the session counts as not yet joined.
      const hasJoined = childNo(children, run.child).created_at < session.created_at;
      if (hasJoined) place(made, club, session, run, slot);
    }
  }
  return made;
}

/** Adds one placement to those made so far. */
function place(
  { assessments, children, log }: DemoPlacements,
  cohort: Cohort,
  { session_date: date, class_session_id }: ClassSession,
  run: DemoRun,
  slot: number,
): void {
  // Taken from the array being updated, so a second run sees the form and the group that the first
  // one left.
  const child = childNo(children, run.child);
  const { student_id } = child;
  const form = nextForm(child, run.child);
  // All three adults assess in week 1; from then on one a week, A3 first.
  const seat = SEATS[(run.week === 1 ? slot : run.week) % SEATS.length]!;
  const { machine, end } = scriptedPlacementRun(form, run, date, slot);
  // Slots follow each other at SLOT_MINUTES apart, so slot 0 starts the day and slot 2 comes two
  // lengths later.
  const start = demoClock(date, SLOT_MINUTES * slot);
  const begun = newPlacementRecord({
    assessment_id: newId(new Date(start)),
    cohort,
    device_id: DEMO_DEVICE_ID,
    class_session_id,
    student_id,
    teacher: { teacher_id: DEMO_TEACHER_IDS[seat], seat },
    form_id: form,
    today: date,
    now: start,
  });
  // Looked up before the new record joins the list, and its id is passed along as well.
  const previousSession = previousRealAssessment(assessments, student_id, begun.assessment_id);
  const context = { current: child, previousSession, config: cohort.config };
  const record = applyRunToRecord(begun, machine, checkedPlacementBundle(), context, end);
  assessments.push(record);

  // The record has to be in assessments by now, as the student is derived from the whole list
  // together with this run.
  const { student } = deriveStudentAfterRun(child, assessments, record, end);
  const current_group = child.current_group ?? FIRST_GROUP_BY_LEVEL[run.level];
  // Put back at number minus one, the place where childNo will look for it. The group is set last,
  // so it wins over the one in the derived student.
  children[run.child - 1] = { ...student, current_group };
  log.push(...logLines(child, record, run));
}

/**
 * The forms alternate: FORM_A follows FORM_B, and FORM_B follows FORM_A. For a first placement the
 * number decides, so child 3 starts with FORM_A and child 4 with FORM_B.
 */
function nextForm({ last_form_used }: Student, number: number): PlacementFormId {
  const takesFormA = last_form_used ? last_form_used === 'FORM_B' : number % 2 === 1;
  return takesFormA ? 'FORM_A' : 'FORM_B';
}

function logLines(child: Student, record: Assessment, { week, level }: DemoRun): string[] {
  const result = record.computed_result;
  const outcome = [result?.assigned_level, result?.diagnostic_persona, result?.recommended_group];
  const line = `${child.learner_code} w${week} ${record.form_id} -> ${outcome.join(' ')}`;
  // A different level is only logged and the record is kept. A record without a result is marked
  // too, since undefined equals no level.
  return result?.assigned_level === level ? [line] : [line, `  !! expected ${level}`];
}
