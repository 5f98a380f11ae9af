import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../rules/assessment/placement/latest-results.ts';
import {
  isBulkMark,
  markUnmarked,
  unmarkedActiveChildren,
} from '../../rules/club/sessions/attendance.ts';
import { checkedInDays } from '../../rules/club/sessions/club-days.ts';
import type { AttendanceRecord } from '../../rules/model/class-session.ts';
import { markedAt } from '../../rules/model/mark-parts.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadSessionsAndStudents } from './club-records.ts';
import { type SessionsAndStudents, saveAttendance } from './save-attendance.ts';

/**
 * Whoever was assessed at a session came to it: a late child may go straight to the adult who assesses. Only once
 * check-in has begun, for who assesses whom is worked out from the children who are here by then. Never fails: the
 * result is stored, and must not look lost because another record can't be read.
 */
export async function markAssessed(
  clubId: string,
  assessments: readonly Assessment[],
  store: Store = getStore(),
): Promise<void> {
  try {
    await markPresent(clubId, assessments.filter(isRealAssessment), store);
  } catch (error) {
    console.error('Could not check in who was assessed', error);
  }
}

async function markPresent(
  clubId: string,
  results: readonly Assessment[],
  store: Store,
): Promise<void> {
  if (results.length === 0) return;
  let known: SessionsAndStudents = await loadSessionsAndStudents(clubId, store);
  const { sessions } = known;
  for (const day of checkedInDays(sessions)) {
    // Not by the session that a result names: a check that was asked for last week is done under that one.
    const ofDay = results.filter(({ assessed_on }) => assessed_on === day.session_date);
    const assessed = new Set(ofDay.map(({ student_id }) => student_id));
    const isOvertaken = (mark: AttendanceRecord) =>
      isBulkMark({ ...mark, updated_at: markedAt(mark) }, day) ||
      ofDay.some(
        ({ student_id, completed_at }) =>
          student_id === mark.student_id && (completed_at ?? '') > markedAt(mark),
      );
    const marked = day.attendance_records.filter(mark => mark.status === 'P' || !isOvertaken(mark));
    const late = unmarkedActiveChildren({ ...day, attendance_records: marked }, known.students)
      .map(({ student_id }) => student_id)
      .filter(id => assessed.has(id));
    if (late.length === 0) continue;
    const context = { sessions, now: store.nowIso(), device_id: await store.deviceId() };
    // The absence from before has to go; a newer mark stays.
    const marks = markUnmarked(day, late, 'P', context).map(
      ({ onlyIfUnmarked: _, ...mark }) => mark,
    );
    known = (await saveAttendance(day.class_session_id, marks, known, store)) ?? known;
  }
}
