import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { presentChildren } from '../../rules/assessment/queue/present-children.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { markUnmarked, unmarkedActiveChildren } from '../../rules/club/sessions/attendance.ts';
import { checkedInDays } from '../../rules/club/sessions/club-days.ts';
import type { AttendanceRecord, ClassSession } from '../../rules/model/class-session.ts';
import { markedAt } from '../../rules/model/mark-parts.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadSessionsAndStudents } from './club-records.ts';
import { type SessionsAndStudents, saveAttendance } from './save-attendance.ts';

/**
 * The clocks of devices that are never online differ by minutes, and an adult who marks a child absent may not have
 * heard yet that it reads elsewhere. Only an absence that is later by more than this takes back that the child came.
 */
const CLEARLY_LATER_MS = 30 * 60 * 1000;

/** A finished assessment or skill check. */
type DayResult = Pick<Assessment, 'assessment_id' | 'student_id' | 'assessed_on' | 'completed_at'>;

interface HeldBefore {
  readonly class_sessions: readonly ClassSession[];
  readonly assessments: readonly Assessment[];
  readonly diagnostics: readonly SkillCheck[];
}

/** A finished skill check as what `markAssessed` takes. */
export function resultOfCheck({ id, student_id, assessed_on, updated_at }: SkillCheck): DayResult {
  return { assessment_id: id, student_id, assessed_on, completed_at: updated_at };
}

/**
 * Whoever was assessed at a session came to it: a late child may go straight to the adult who assesses. Only once
 * check-in has begun, for who assesses whom is worked out from the children who are here by then. Never fails: the
 * result is stored, and must not look lost because another record can't be read. `before` is what this device had
 * before a merge.
 */
export async function markAssessed(
  clubId: string,
  results: readonly DayResult[],
  store: Store = getStore(),
  before: HeldBefore = { class_sessions: [], assessments: [], diagnostics: [] },
): Promise<void> {
  try {
    await markPresent(clubId, results, store, before);
  } catch (error) {
    console.error('Could not check in who was assessed', error);
  }
}

async function markPresent(
  clubId: string,
  results: readonly DayResult[],
  store: Store,
  before: HeldBefore,
): Promise<void> {
  if (results.length === 0) return;
  const heldResults = new Set([
    ...before.assessments.map(({ assessment_id }) => assessment_id),
    ...before.diagnostics.map(({ id }) => id),
  ]);
  const nowMs = Date.parse(store.nowIso());
  let known: SessionsAndStudents = await loadSessionsAndStudents(clubId, store);
  const { sessions } = known;
  for (const day of checkedInDays(sessions)) {
    // A phone may have checked in only a child whom no other device knows yet.
    if (presentChildren(day, known.students).length === 0) continue;
    // Not by the session that a result names: a check that was asked for last week is done under that one.
    const ofDay = results.filter(({ assessed_on }) => assessed_on === day.session_date);
    const assessed = new Set(ofDay.map(({ student_id }) => student_id));
    const held = before.class_sessions.find(
      ({ class_session_id }) => class_session_id === day.class_session_id,
    );
    const heldMarks = new Set(held?.attendance_records.map(markKey));
    // An absence that stood here beside the result already was marked, or left, by somebody who knew of both.
    const allowedMs = (mark: AttendanceRecord, { assessment_id }: DayResult) =>
      heldMarks.has(markKey(mark)) && heldResults.has(assessment_id) ? 0 : CLEARLY_LATER_MS;
    const isOvertaken = (mark: AttendanceRecord) =>
      ofDay.some(
        result =>
          result.student_id === mark.student_id &&
          // By a clock that is behind, or was put back since, a mark may lie ahead.
          Math.min(Date.parse(markedAt(mark)), nowMs) <=
            Date.parse(result.completed_at ?? '') + allowedMs(mark, result),
      );
    const marked = day.attendance_records.filter(mark => mark.status === 'P' || !isOvertaken(mark));
    const late = unmarkedActiveChildren({ ...day, attendance_records: marked }, known.students)
      .map(({ student_id }) => student_id)
      .filter(id => assessed.has(id));
    if (late.length === 0) continue;
    const context = { sessions, now: store.nowIso(), device_id: await store.deviceId() };
    // The overtaken absence has to go; a newer mark stays.
    const marks = markUnmarked(day, late, 'P', context).map(
      ({ onlyIfUnmarked: _, ...mark }) => mark,
    );
    known = (await saveAttendance(day.class_session_id, marks, known, store)) ?? known;
  }
}

function markKey(mark: AttendanceRecord): string {
  return `${mark.student_id} ${markedAt(mark)}`;
}
