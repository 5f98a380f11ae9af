import { compareCodeUnits } from '../../../base/compare.ts';
import { cycleDateLabel } from '../../assessment/big/assessment-windows.ts';
import { hasBegun } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Team } from '../../model/team.ts';
import { type ClassSlot, classSlotHad } from '../classes/class-lessons.ts';
import type { ClubDate, LessonFacts } from '../classes/session-lessons.ts';
import {
  nextOpenSession,
  type PlanStatus,
  planStatusOf,
  suggestedSessionDate,
} from '../sessions/session-days.ts';

/** How many done sessions the grids show and the figures count. */
export const RECENT_SESSIONS = 8;

/** Stands for the session that nobody has created yet, where others have their id. */
export const NOT_CREATED_KEY = 'next-new';
export const NOT_CREATED_TEXT = 'Not created yet';

export type ComingEntry =
  | { kind: 'SESSION'; session: ClassSession; status: PlanStatus; next: boolean }
  | { kind: 'NOT_CREATED'; date: string; week: number; next: boolean };

export interface SessionSplit {
  /** By date; always with the first free club day, and exactly one of them is next. */
  coming: ComingEntry[];
  /** Newest first. */
  done: ClassSession[];
}

export function splitSessions(
  sessions: readonly ClassSession[],
  today: string,
  cohortStart: string,
): SessionSplit {
  const next = nextOpenSession(sessions, today);
  const inOrder = [...sessions].sort(
    (a, b) =>
      compareCodeUnits(a.session_date, b.session_date) ||
      compareCodeUnits(b.created_at, a.created_at),
  );
  const isComing = (session: ClassSession) => !session.ended_at && session.session_date >= today;
  const open = inOrder.filter(isComing);
  const entryOf = (session: ClassSession): ComingEntry => ({
    kind: 'SESSION',
    session,
    status: planStatusOf(session),
    next: session === next,
  });
  const date = suggestedSessionDate(sessions, today, cohortStart);
  return {
    coming: [
      ...open.filter(session => session.session_date < date).map(entryOf),
      { kind: 'NOT_CREATED', date, week: weekNumberOf(date, cohortStart), next: !next },
      ...open.filter(session => session.session_date >= date).map(entryOf),
    ],
    done: inOrder.filter(session => !isComing(session)).reverse(),
  };
}

/** A club day, done or coming, with or without its session. */
export interface GridColumn {
  key: string;
  session: ClassSession | null;
  date: string;
  week: number;
  /** `Sat 17 Jan` */
  code: string;
  kind: 'DONE' | 'COMING' | 'NOT_CREATED';
  next: boolean;
  status: PlanStatus | 'NOT_CREATED';
}

export function doneColumn(session: ClassSession): GridColumn {
  return sessionColumn(session, 'DONE', false);
}

export function comingColumn(entry: ComingEntry): GridColumn {
  if (entry.kind === 'SESSION') return sessionColumn(entry.session, 'COMING', entry.next);
  const code = cycleDateLabel(entry.date);
  return { ...entry, key: NOT_CREATED_KEY, session: null, code, status: 'NOT_CREATED' };
}

export function dayOfColumn({ session, date, week }: GridColumn): ClubDate {
  return session ?? { session_date: date, week_number: week };
}

/** The lesson that a class takes on a club day, or had: none where nobody came. */
export function slotOfColumn(facts: LessonFacts, team: Team, column: GridColumn): ClassSlot {
  const { kind, session } = column;
  const hasFallenOut = kind === 'DONE' && session && !hasBegun(session);
  if (hasFallenOut) return { slot: null, week1: false, picked: true, none: true };
  return classSlotHad(facts, team, dayOfColumn(column));
}

function sessionColumn(session: ClassSession, kind: 'DONE' | 'COMING', next: boolean): GridColumn {
  const { class_session_id: key, session_date: date, week_number: week } = session;
  const code = cycleDateLabel(date);
  return { key, session, date, week, code, kind, next, status: planStatusOf(session) };
}

export function nextColumnOf({ coming }: SessionSplit): GridColumn {
  return comingColumn(coming.find(entry => entry.next)!);
}

export function nextWeekOf(split: SessionSplit): number {
  return nextColumnOf(split).week;
}

/** The latest done sessions and all coming ones, oldest first; `older` counts those left out. */
export function gridColumns(
  sessions: readonly ClassSession[],
  today: string,
  cohortStart: string,
): { columns: GridColumn[]; older: number } {
  const { coming, done } = splitSessions(sessions, today, cohortStart);
  const recent = done.slice(0, RECENT_SESSIONS).reverse();
  return {
    columns: [...recent.map(doneColumn), ...coming.map(comingColumn)],
    older: done.length - recent.length,
  };
}
