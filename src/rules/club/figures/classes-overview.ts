/*
 * Turns a club's plain records into figures about its classes: who belongs where, how a session
 * was marked, how long a child has been away and what was noted about it. The functions keep no
 * state and sort only arrays they have just made, so the caller's lists stay as they were. Marks
 * and absences both read a session's statuses by student id. The notes are filtered and sorted
 * once, then split by child, and the tags are counted from each child's share.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { tagLabel } from '../../assessment/notes/observation-tags.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { inWeekRange, type WeekRange } from '../../course/calendar/club-cycles.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import { compareByCode } from '../../model/child-names.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { enrollmentOf } from '../../model/enrollment.ts';
import type { Student } from '../../model/student.ts';
import { isLiveTeam, type Team } from '../../model/team.ts';
import { teamOfStudent } from '../classes/team-members.ts';
import { wasAddedBy } from '../sessions/attendance.ts';
import { clubDays } from '../sessions/club-days.ts';
import { returneesAt, statusesAt } from './attendance-index.ts';

/** One club's records as the classes screen and the session review read them. */
export interface ClassesData {
  sessions: ClassSession[];
  students: Student[];
  teams: Team[];
  assessments: Assessment[];
  diagnostics: SkillCheck[];
  plans: NextStepPlan[];
  observations: LiveObservation[];
}

export function classMembers(children: readonly Student[], team: Team): Student[] {
  // Children keep the team_id of a deleted class, so the class itself has to be checked before the
  // ids are compared.
  if (!isLiveTeam(team)) return [];
  return children
    .filter(child => enrollmentOf(child) === 'ACTIVE' && child.team_id === team.team_id)
    .sort(compareByCode);
}

export function unplacedActiveChildren(
  children: readonly Student[],
  teams: readonly Team[],
): Student[] {
  // A child whose class was deleted turns up here, although its team_id is still set.
  return children
    .filter(child => enrollmentOf(child) === 'ACTIVE' && !teamOfStudent(child, teams))
    .sort(compareByCode);
}

/**
 * HERE and RETURNEE both mean present. NOT_YET and NONE both mean that no P or A was found; the
 * day the child was added tells them apart.
 */
export type SessionMark = 'HERE' | 'RETURNEE' | 'AWAY' | 'NOT_YET' | 'NONE';

export interface SessionMarks {
  /** In the order of the roster. */
  marks: { student_id: string; mark: SessionMark }[];
  here: number;
  /**
   * The roster less its NOT_YET children. Those marked NONE stay in, so `here` can be below `of`
   * with nobody away.
   */
  of: number;
  checked_in: boolean;
  away: string[];
  returnees: string[];
}

/** How each child of a roster was marked; a child who joined later isn't counted. */
export function sessionMarks(
  session: ClassSession,
  roster: readonly Student[],
  sessions: readonly ClassSession[],
): SessionMarks {
  const returnees = returneesAt(session, sessions);
  const statuses = statusesAt(session);
  const markOf = (child: Student): SessionMark => {
    // A stored status goes before the joining date: a child marked P or A counts even if it was
    // added after the session.
    const status = statuses.get(child.student_id);
    if (status === 'P') return returnees.has(child.student_id) ? 'RETURNEE' : 'HERE';
    if (status === 'A') return 'AWAY';
    return wasAddedBy(child, session.session_date) ? 'NONE' : 'NOT_YET';
  };
  const marks = roster.map(child => ({ student_id: child.student_id, mark: markOf(child) }));
  const idsMarked = (wanted: SessionMark) =>
    marks.filter(({ mark }) => mark === wanted).map(({ student_id }) => student_id);
  const back = idsMarked('RETURNEE');
  return {
    marks,
    here: idsMarked('HERE').length + back.length,
    of: marks.length - idsMarked('NOT_YET').length,
    checked_in: isCheckedIn(session),
    away: idsMarked('AWAY'),
    returnees: back,
  };
}

/** Absences since the child was last here; sessions without a mark of it are passed over. */
export function missedInARow(studentId: string, newestFirst: readonly ClassSession[]): number {
  let missed = 0;
  for (const session of clubDays(newestFirst)) {
    const status = statusesAt(session).get(studentId);
    if (status === 'P') return missed;
    if (status === 'A') missed++;
  }
  // Reached when no visit was found: then each absence in the list has counted, and a child
  // without any marks gets 0.
  return missed;
}

export interface ChildNotes {
  student_id: string;
  /** Newest first. */
  notes: LiveObservation[];
  /** Most frequent first. */
  tags: { tag: string; label: string; count: number }[];
}

/** The class notes of each child that has any, of one club day or of some weeks when asked. */
export function notesByChild(
  observations: readonly LiveObservation[],
  roster: readonly Student[],
  options: { sessions?: ReadonlySet<string>; range?: WeekRange | null } = {},
): ChildNotes[] {
  // Without `sessions` no note is dropped for its session, but an empty set drops them all. When
  // both options are given, a note has to meet both.
  const { sessions, range = null } = options;
  // Sorting before the split is enough, because filtering by child keeps the order. Comparing the
  // timestamps as text gives the order in time as long as they share one format; equal times fall
  // back to the higher id.
  const kept = observations
    .filter(note => !sessions || sessions.has(note.session_id))
    .filter(note => inWeekRange(note.week_number, range))
    .sort((a, b) => compareCodeUnits(b.recorded_at, a.recorded_at) || compareCodeUnits(b.id, a.id));
  // The result follows the roster, and notes on children outside it are dropped.
  return roster.flatMap(({ student_id }) => {
    const notes = kept.filter(note => note.student_id === student_id);
    return notes.length > 0 ? [{ student_id, notes, tags: countTags(notes) }] : [];
  });
}

export function noteCount(byChild: readonly ChildNotes[]): number {
  return byChild.reduce((sum, { notes }) => sum + notes.length, 0);
}

function countTags(notes: readonly LiveObservation[]): ChildNotes['tags'] {
  const counts = new Map<string, number>();
  // Counts mentions, not notes: a tag that stands twice in one note adds two.
  for (const tag of notes.flatMap(note => note.tags)) counts.set(tag, (counts.get(tag) ?? 0) + 1);
  // Equal counts are ordered by the label that is shown, not by the stored tag.
  return [...counts]
    .map(([tag, count]) => ({ tag, label: tagLabel(tag), count }))
    .sort((a, b) => b.count - a.count || a.label.localeCompare(b.label));
}

/** `×3`; empty for a single one. */
export function timesMark(count: number): string {
  return count > 1 ? `×${count}` : '';
}
