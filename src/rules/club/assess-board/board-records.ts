import { groupedBy } from '../../../base/grouped-by.ts';
import { currentWave } from '../../assessment/big/assessment-windows.ts';
import type { FormChooser } from '../../assessment/big/reassessment-tiers.ts';
import { inCodeOrder } from '../../assessment/big/round-status.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { childrenToCome } from '../../assessment/queue/present-children.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { BegunSkillCheck } from '../../assessment/skill/skill-check-choice.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import type { PlacementFormId } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { latestPromotionDecisions } from '../move-up/promotions.ts';
import { childrenToHearAgain } from '../move-up/to-hear-again.ts';
import {
  type BoardPlace,
  type BoardSession,
  boardSessionOf,
  sessionOfBoard,
} from './board-session.ts';
import { askedAtOf, type Nominations, nominationsOf } from './nominations.ts';

export interface BoardInput extends BoardPlace {
  /** Active or not. */
  students: readonly Student[];
  teams: readonly Team[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  /** By child, the skill check to go on with. */
  begunChecks?: ReadonlyMap<string, BegunSkillCheck>;
  observations: readonly LiveObservation[];
  /** The club week of today. */
  week: number;
  chooseForm: FormChooser;
  deviceLastForm: PlacementFormId | null | undefined;
  teacherNames: ReadonlyMap<string, string>;
}

/** The club as every step of the board looks at it. */
export interface BoardRecords extends BoardInput {
  session: BoardSession | null;
  /** Week and date of the session; those of today without one. */
  week: number;
  date: string;
  /** This week, while it has a round for which the session comes too late; else null. */
  endingRoundWeek: number | null;
  /** The session that a new assessment is stored with. */
  liveSessionId: string | undefined;
  /** In learner-code order. */
  active: readonly Student[];
  /** Those at the session; until its check-in is taken, all who may still come. */
  expected: ReadonlySet<string>;
  nominations: Nominations;
  askedAt: ReadonlyMap<string, string>;
  /** The latest on each child's move up. */
  moveUpDecisions: ReadonlyMap<string, PromotionDecision>;
  /** Whom the lead teacher wants to hear again before a move up. */
  toHearAgain: ReadonlySet<string>;
  /** Rules about one child get that child's records: a year's worth is not searched for each. */
  assessmentsOf: (child: Student) => readonly Assessment[];
  checksOf: (child: Student) => readonly SkillCheck[];
}

export function boardRecordsOf(input: BoardInput): BoardRecords {
  const active = inCodeOrder(input.students.filter(child => child.active));
  const session = withPresentOf(boardSessionOf(input), active);
  const assessments = groupedBy(input.assessments, record => record.student_id);
  const checks = groupedBy(input.diagnostics, check => check.student_id);
  const nominations = nominationsOf(input);
  const stored = sessionOfBoard(input.sessions, input.sessionId, input.today);
  const date = session?.date ?? input.today;
  const day = stored ?? { session_date: date, attendance_records: [] };
  return {
    ...input,
    // Children are taken out of turn: every card names the form that its own run would open with now.
    chooseForm: lastForm => input.chooseForm(lastForm, input.deviceLastForm),
    session,
    week: session?.week ?? input.week,
    date,
    endingRoundWeek: endingRoundWeek(session, input),
    liveSessionId: session?.live ? session.class_session_id : undefined,
    active,
    expected: session?.checked_in
      ? session.present
      : new Set(childrenToCome(day, active).map(child => child.student_id)),
    nominations,
    askedAt: askedAtOf(nominations),
    moveUpDecisions: latestPromotionDecisions(input.sessions),
    toHearAgain: childrenToHearAgain(active, input.sessions),
    assessmentsOf: child => assessments.get(child.student_id) ?? [],
    checksOf: child => checks.get(child.student_id) ?? [],
  };
}

/** After the last session of a round, the children whom it has not reached can still be taken until Sunday. */
function endingRoundWeek(session: BoardSession | null, { config, week }: BoardInput) {
  const isBefore = session && !session.chosen && !session.big_round;
  return isBefore && currentWave(config, week) ? week : null;
}

/** Another device may have checked in a child who is not on this one's list yet. That says nothing of the others. */
function withPresentOf(session: BoardSession | null, children: readonly Student[]) {
  if (!session) return null;
  const here = children.filter(({ student_id }) => session.present.has(student_id));
  const present = new Set(here.map(({ student_id }) => student_id));
  return { ...session, present, checked_in: present.size > 0 };
}
