/*
 * Gathers the work that waits for an adult in the week of the current session: moves, plans,
 * checks asked for in class and children without a first assessment or a level. The week's figures
 * are worked out separately by weekInputsOf and passed to stillToDo, so both must be given the
 * same current session. The chosen session changes only the decided moves; the open work stays the
 * same while someone looks back.
 */
import { compareObservations } from '../../rules/assessment/notes/observations.ts';
import {
  TRIGGER_TYPE_LABELS,
  triggerLaunchTarget,
  waitingTriggers,
} from '../../rules/assessment/notes/triggers.ts';
import { baselineCandidates } from '../../rules/assessment/queue/baseline-waves.ts';
import { type NextStepPlan, pendingPlanOf } from '../../rules/assessment/skill/next-step-plans.ts';
import { pendingPlanChildren } from '../../rules/club/children/next-action.ts';
import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import {
  decidedRow,
  latestPromotionDecisions,
  type PromotionRow,
} from '../../rules/club/move-up/promotions.ts';
import { sessionsOfWeek } from '../../rules/club/sessions/records-of-week.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import {
  type HuddleWeekInputs,
  huddleWeekInputs,
} from '../../rules/club/sessions/session-review.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';

/** What waits for an adult, whichever session is looked at. */
export interface StillToDo {
  /**
   * In this week's queue and without a decision there, even if an older week has one.
   */
  openMoves: PromotionRow[];
  /**
   * Those of the current week first, then those of the chosen week if it is another. A child can
   * be here and among the open moves at once.
   */
  decidedMoves: PromotionRow[];
  plans: { student: Student; plan: NextStepPlan }[];
  checks: OpenCheck[];
  /** Came in week 1 and were not assessed. */
  notAssessed: Student[];
  /** Assessed, but the result has no level. */
  withoutLevel: string[];
  /** Without the decided ones. */
  count: number;
}

/** A check that an adult asked for in class. */
export interface OpenCheck {
  student_id: string;
  observation_id: string;
  kind: string;
  /**
   * Where to start the check: a path with the child and the session of the note.
   */
  target: ReturnType<typeof triggerLaunchTarget>;
}

/** The club's figures of a session's week. */
export function weekInputsOf(data: ClassesData, session: ClassSession): HuddleWeekInputs {
  const { students, assessments, sessions } = data;
  const week = session.week_number;
  return huddleWeekInputs({ week, students, assessments, sessions, layout: SPLIT_BASE_4_TRACKS });
}

/**
 * The work of the current session's week, with what was decided in the week of the chosen one. Who is `onHold` isn't
 * placed again yet.
 */
export function stillToDo(
  data: ClassesData,
  inputs: HuddleWeekInputs,
  current: ClassSession,
  chosen: ClassSession,
  onHold: ReadonlySet<string>,
): StillToDo {
  // The queue comes from the inputs, which aren't compared with the current session. Figures of
  // another week would give moves that don't fit the rest of the list.
  const openMoves = inputs.queue.filter(row => !row.decision);
  const plans = plansToReview(data);
  const checks = openTriggeredChecks(data, onHold);
  // Depends on the current week, not the chosen one. From week 2 on the list is empty, even if a
  // child from week 1 still has no assessment.
  const notAssessed =
    current.week_number === 1
      ? baselineCandidates(data.students, data.sessions, data.assessments)
      : [];
  const withoutLevel = inputs.parity.unleveled.map(({ student_id }) => student_id);
  // The decided moves are missing on purpose, as the count is of open work. A child in two lists
  // counts twice: once for a move and once for a plan, say.
  const lists = [openMoves, plans, checks, notAssessed, withoutLevel];
  return {
    openMoves,
    decidedMoves: decidedMoves(data, inputs, current, chosen),
    plans,
    checks,
    notAssessed,
    withoutLevel,
    count: lists.reduce((sum, list) => sum + list.length, 0),
  };
}

function decidedMoves(
  { students, sessions }: ClassesData,
  inputs: HuddleWeekInputs,
  current: ClassSession,
  chosen: ClassSession,
): PromotionRow[] {
  const decided = inputs.queue.filter(row => row.decision);
  // For the same week the queue already holds the decisions. This compares week numbers, so
  // choosing another session of the current week adds nothing.
  if (chosen.week_number === current.week_number) return decided;
  // A decision of this week wins over an older one, and the child isn't listed twice. Children
  // whose move is still open aren't in this set, so their older decision is added.
  const listed = new Set(decided.map(row => row.student_id));
  // The older decisions are read from the sessions themselves, which may name children who have
  // left since.
  const active = new Set(students.filter(child => child.active).map(child => child.student_id));
  // One decision per child, the latest, if several sessions of that week hold one.
  const then = latestPromotionDecisions(sessionsOfWeek(sessions, chosen.week_number));
  const earlier = [...then.values()].filter(
    ({ student_id }) => active.has(student_id) && !listed.has(student_id),
  );
  return [...decided, ...earlier.map(decision => decidedRow(decision))];
}

function plansToReview({ students, plans }: ClassesData): StillToDo['plans'] {
  return pendingPlanChildren(students, id => pendingPlanOf(plans, id));
}

/** Oldest first, without those that a result has settled meanwhile, and placements that have to wait. */
export function openTriggeredChecks(data: ClassesData, onHold: ReadonlySet<string>): OpenCheck[] {
  const { students, observations, assessments, diagnostics } = data;
  const active = new Set(students.filter(child => child.active).map(child => child.student_id));
  // Being on hold delays only placements; a skill check asked for the same child stays in the
  // list. The filters make new arrays, so sorting here leaves the club's observations in their
  // order.
  return waitingTriggers(observations, assessments, diagnostics, students)
    .filter(note => active.has(note.student_id))
    .filter(({ trigger, student_id }) => trigger.type !== 'TYPE1_TARL' || !onHold.has(student_id))
    .sort(compareObservations)
    .map(note => ({
      student_id: note.student_id,
      observation_id: note.id,
      kind: TRIGGER_TYPE_LABELS[note.trigger.type],
      target: triggerLaunchTarget(note, note.session_id),
    }));
}
