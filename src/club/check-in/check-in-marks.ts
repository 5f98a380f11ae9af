import { computed } from '@preact/signals';
import { nowIso } from '../../base/dates.ts';
import type { ClubDayRecords } from '../../data/club/club-days.ts';
import { saveAttendance } from '../../data/club/save-attendance.ts';
import {
  type CheckInMark,
  layMarksOver,
  markAttendance,
  markUnmarked,
  newMarks,
  othersThan,
} from '../../rules/club/sessions/attendance.ts';
import { isHomePractised, setHomePractised } from '../../rules/club/sessions/home-ticks.ts';
import type { AttendanceStatus } from '../../rules/model/attendance-weeks.ts';
import type { AttendanceRecord, ClassSession } from '../../rules/model/class-session.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import { type UnsavedMarks, unsavedMarksOf } from './unsaved-marks.ts';
import type { ClubDays } from './use-club-days.ts';

type Context = ClubDayRecords & { now: string };

/**
 * One session's check-in. A tap counts at once and is stored in the background; whatever is not
 * known to be stored stays laid over the session, also when that is read again meanwhile.
 */
export class CheckInMarks {
  readonly unsaved: UnsavedMarks;
  readonly #days: ClubDays;
  readonly #opened: ClassSession;

  readonly #session = computed<ClassSession | null>(() => {
    const stored = this.#days.value?.sessions.find(
      session => session.class_session_id === this.#opened.class_session_id,
    );
    return stored ? layMarksOver(stored, this.unsaved.all) : null;
  });

  readonly #byChild = computed(
    () => new Map(this.#session.value?.attendance_records.map(mark => [mark.student_id, mark])),
  );

  constructor(days: ClubDays, session: ClassSession) {
    this.#days = days;
    this.#opened = session;
    this.unsaved = unsavedMarksOf(session);
  }

  /** The session with every tap so far; null once it is deleted. */
  get session(): ClassSession | null {
    return this.#session.value;
  }

  markOf(studentId: string): AttendanceRecord | undefined {
    return this.#byChild.value.get(studentId);
  }

  mark(studentId: string, status: AttendanceStatus): void {
    this.unsaved.add(
      this.#marksOf((session, context) =>
        newMarks(session, markAttendance(session, [studentId], status, context)),
      ),
    );
    void this.save();
  }

  markUnmarked(studentIds: readonly string[], status: AttendanceStatus): void {
    this.unsaved.add(
      this.#marksOf((session, context) => markUnmarked(session, studentIds, status, context)),
    );
    void this.save();
  }

  toggleHome(studentId: string): void {
    const ticked = !isHomePractised(this.markOf(studentId));
    const marks = this.#marksOf((session, context) =>
      newMarks(session, setHomePractised(session, studentId, ticked, context)),
    );
    if (marks.length === 0) return;
    this.unsaved.add(marks);
    void this.save();
  }

  /** Saves wait for each other; each takes all marks that are made by then. */
  save(): Promise<void> {
    let marks: readonly CheckInMark[] = [];
    const saved = this.#days.change(async known => {
      await afterPaint();
      marks = this.unsaved.all;
      return storeMarks(known, this.#opened, marks);
    });
    return this.unsaved.track(saved.then(() => marks));
  }

  /**
   * Called when the panel opens; gives what to call when it closes. After the last child there is no
   * next tap, so unsaved marks are tried again at both moments and before a lock.
   */
  open(): () => void {
    const saveRest = () =>
      this.unsaved.all.length > 0 && signedIn.status === 'unlocked' && this.save();
    const hide = this.unsaved.showInPanel();
    const stopTrying = signedIn.beforeLock(saveRest);
    void saveRest();
    return () => {
      stopTrying();
      void saveRest();
      hide();
    };
  }

  #marksOf(make: (session: ClassSession, context: Context) => CheckInMark[]): CheckInMark[] {
    const { session } = this;
    const records = this.#days.value;
    return session && records ? make(session, { ...records, now: nowIso() }) : [];
  }
}

/** Gives the club's records as the save leaves them. */
async function storeMarks(
  known: ClubDayRecords,
  session: ClassSession,
  marks: readonly CheckInMark[],
): Promise<ClubDayRecords> {
  const saved = await saveAttendance(session.class_session_id, marks, known);
  if (!saved) return { ...known, sessions: othersThan(session, known.sessions) };
  const stored = new Set(saved.session.attendance_records.map(mark => mark.student_id));
  // A mark that was not taken belongs to a child that was deleted meanwhile.
  const deleted = new Set(marks.map(mark => mark.student_id).filter(id => !stored.has(id)));
  // The same list where no child changed: a new one would be sorted and drawn again.
  const students =
    saved.changedStudents.size + deleted.size === 0
      ? known.students
      : saved.students.filter(child => !deleted.has(child.student_id));
  return { ...known, sessions: saved.sessions, students };
}
