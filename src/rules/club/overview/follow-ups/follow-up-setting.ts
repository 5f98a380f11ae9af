/*
 * Prepares what the finders share, so that each works from the same next session, cycle and child
 * names. Records about single children are cut down to the roster here, while sessions, students
 * and catch-up groups stay those of the whole club. The helpers close over these values, so a
 * setting fits only the input it was made from.
 */
import type { LiveObservation } from '../../../assessment/notes/observations.ts';
import type { Assessment } from '../../../assessment/placement/assessment-record.ts';
import type { NextStepPlan } from '../../../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../../assessment/skill/skill-check.ts';
import type { CatchUpResult } from '../../../assessment/sounds/catch-up-groups.ts';
import { countedWeeks, inWeekRange } from '../../../course/calendar/club-cycles.ts';
import { namesAmong } from '../../../model/child-names.ts';
import type { ClassSession } from '../../../model/class-session.ts';
import type { ClubConfig } from '../../../model/club-config.ts';
import { sessionLabel } from '../../../model/session-label.ts';
import type { Student } from '../../../model/student.ts';
import { nextColumnOf, splitSessions } from '../session-split.ts';
import type { FollowUp, FollowUpAction, FollowUpKind } from './follow-up.ts';

/** One class's roster with the records of the whole club. */
export interface FollowUpInput {
  /**
   * Needed to work out which weeks count as the current cycle.
   */
  config: ClubConfig;
  cohortStart: string;
  today: string;
  roster: readonly Student[];
  /** The whole club's. */
  students: readonly Student[];
  sessions: readonly ClassSession[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
  observations: readonly LiveObservation[];
  /**
   * Null gives no catch-up cards, just as an empty list of groups does.
   */
  catchUp: Pick<CatchUpResult, 'groups'> | null;
}

/** What every kind of follow-up asks for; the children's records are those of the class only. */
export interface FollowUpSetting extends FollowUpInput {
  /**
   * Null when the next session is not created yet; focusWeek is set even then.
   */
  next: ClassSession | null;
  /** The week of the next session, created or not. */
  focusWeek: number;
  /**
   * Counted around focusWeek, not around the week of today.
   */
  isInCycle(week: number): boolean;
  /** `id` tells the item apart from the others of its kind. */
  aboutChild(
    kind: FollowUpKind,
    child: Student,
    id: string,
  ): Pick<FollowUp, 'kind' | 'key' | 'student_ids' | 'title'>;
  /** The source, with the session's label where the session is known. */
  fromText(source: string, sessionId: string | null): string;
}

/**
 * The finders rely on the filtering done here and do not check the class again for each record.
 */
export function followUpSetting(input: FollowUpInput): FollowUpSetting {
  const { config, sessions, today, cohortStart, roster } = input;
  const ids = new Set(roster.map(child => child.student_id));
  const isOfClass = (record: { student_id: string }) => ids.has(record.student_id);
  // The whole club's sessions go in, so the next one is not tied to this class.
  const { session: next, week } = nextColumnOf(splitSessions(sessions, today, cohortStart));
  const cycle = countedWeeks(config, week);
  // Names are made against the whole roster, so a child has the same title in each kind that uses
  // aboutChild.
  const nameOf = namesAmong(roster);
  return {
    ...input,
    assessments: input.assessments.filter(isOfClass),
    diagnostics: input.diagnostics.filter(isOfClass),
    plans: input.plans.filter(isOfClass),
    observations: input.observations.filter(isOfClass),
    next,
    focusWeek: week,
    isInCycle: asked => inWeekRange(asked, cycle),
    // The kind goes in front of the id, so a child's id can serve in several kinds: 'ABSENT:uche'
    // and 'MOVE_UP:uche:decided' stay apart.
    aboutChild: (kind, child, id) => ({
      kind,
      key: `${kind}:${id}`,
      student_ids: [child.student_id],
      title: nameOf(child),
    }),
    fromText(source, sessionId) {
      // A null id matches no session, so the source stands alone, as it does for an id that is not
      // in the list.
      const session = sessions.find(({ class_session_id }) => class_session_id === sessionId);
      return session ? `${source} · ${sessionLabel(session)}` : source;
    },
  };
}

export function openProfile(child: Student): FollowUpAction {
  return { label: 'Open profile', path: '/student', query: { id: child.student_id } };
}
