import { currentWave } from '../../assessment/big/assessment-windows.ts';
import {
  type AssessmentBlockRef,
  resolveAssessmentBlock,
} from '../../assessment/hub/assessment-block-ref.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { BaselineWave, ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Wave } from '../../model/club-constants.ts';
import { sessionLabel } from '../../model/session-label.ts';
import { clubDays } from '../sessions/club-days.ts';
import { nextOpenSession } from '../sessions/session-days.ts';

/** The class session that a board is for. */
export interface BoardSession {
  class_session_id: string;
  name: string;
  date: string;
  week: number;
  today: boolean;
  /** It was asked for by its id. */
  chosen: boolean;
  /** Its check-in and its queue count, and new assessments belong to it. */
  live: boolean;
  ended: boolean;
  checked_in: boolean;
  present: ReadonlySet<string>;
  has_snapshot: boolean;
  /** The stored queue while it is in force, else empty. */
  snapshot: readonly string[];
  week1: boolean;
  /** Who assesses whom in which half; empty outside week 1. */
  lists: readonly BaselineWave[];
  from: AssessmentBlockRef | null;
  big_round: Wave | null;
}

export interface BoardPlace {
  sessions: readonly ClassSession[];
  config: ClubConfig;
  today: string;
  /** The session that was asked for. */
  sessionId: string | null;
  /** The blocks of the session's plan, and the one that the board was opened from. */
  block: { blocks: readonly PlanBlock[]; id: string | null };
}

/** The session that was asked for, else the next one that has not ended. */
export function sessionOfBoard(
  sessions: readonly ClassSession[],
  sessionId: string | null,
  today: string,
): ClassSession | null {
  const chosen = sessions.find(session => session.class_session_id === sessionId);
  return chosen ?? nextOpenSession(sessions, today);
}

export function boardSessionOf(place: BoardPlace): BoardSession | null {
  const { sessions, config, today, sessionId, block } = place;
  const stored = sessionOfBoard(sessions, sessionId, today);
  if (!stored) return null;
  const { class_session_id, session_date: date, week_number: week } = stored;
  const chosen = class_session_id === sessionId;
  const live = date === today || (chosen && date < today);
  const present = live ? idsMarked(stored, 'P') : new Set<string>();
  const snapshot = present.size > 0 ? stored.scheduled_assessment_queue : [];
  const week1 = stored.mode === 'WEEK1_BASELINE';
  return {
    class_session_id,
    name: sessionLabel(stored),
    date,
    week,
    today: date === today,
    chosen,
    live,
    ended: Boolean(stored.ended_at),
    checked_in: present.size > 0,
    present,
    has_snapshot: snapshot.length > 0,
    snapshot,
    week1,
    lists: (week1 && stored.baseline_waves) || [],
    from: resolveAssessmentBlock(block.blocks, block.id),
    big_round: currentWave(config, week),
  };
}

/** The children marked absent at the last session before the date that took attendance. */
export function absentLastTime(sessions: readonly ClassSession[], date: string): Set<string> {
  let last: ClassSession | null = null;
  for (const session of clubDays(sessions)) {
    if (session.session_date >= date || !isCheckedIn(session)) continue;
    if (!last || session.session_date > last.session_date) last = session;
  }
  return last ? idsMarked(last, 'A') : new Set();
}

function idsMarked({ attendance_records }: ClassSession, status: 'P' | 'A'): Set<string> {
  const marks = attendance_records.filter(mark => mark.status === status);
  return new Set(marks.map(mark => mark.student_id));
}
