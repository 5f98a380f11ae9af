import { groupedBy } from '../../../base/grouped-by.ts';
import type { FormChooser } from '../../assessment/big/reassessment-tiers.ts';
import { inCodeOrder } from '../../assessment/big/round-status.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import type { PlacementFormId } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { latestPromotionDecisions } from '../move-up/promotions.ts';
import { type BoardPlace, type BoardSession, boardSessionOf } from './board-session.ts';
import { askedPlacements, type Nominations, nominationsOf } from './nominations.ts';

export interface BoardInput extends BoardPlace {
  /** Active or not. */
  students: readonly Student[];
  teams: readonly Team[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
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
  /** The session that a new assessment is stored with. */
  liveSessionId: string | undefined;
  /** In learner-code order. */
  active: readonly Student[];
  nominations: Nominations;
  /** By child: why an adult asks for its placement. */
  askedPlacements: ReadonlyMap<string, string>;
  /** The latest on each child's move up. */
  moveUpDecisions: ReadonlyMap<string, PromotionDecision>;
  /** Rules about one child get that child's records: a year's worth is not searched for each. */
  assessmentsOf: (child: Student) => readonly Assessment[];
  checksOf: (child: Student) => readonly SkillCheck[];
}

export function boardRecordsOf(input: BoardInput): BoardRecords {
  const session = boardSessionOf(input);
  const assessments = groupedBy(input.assessments, record => record.student_id);
  const checks = groupedBy(input.diagnostics, check => check.student_id);
  const nominations = nominationsOf(input);
  return {
    ...input,
    session,
    week: session?.week ?? input.week,
    date: session?.date ?? input.today,
    liveSessionId: session?.live ? session.class_session_id : undefined,
    active: inCodeOrder(input.students.filter(child => child.active)),
    nominations,
    askedPlacements: askedPlacements(input, nominations),
    moveUpDecisions: latestPromotionDecisions(input.sessions),
    assessmentsOf: child => assessments.get(child.student_id) ?? [],
    checksOf: child => checks.get(child.student_id) ?? [],
  };
}
