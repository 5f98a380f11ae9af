import { computed } from '@preact/signals';
import { nowIso } from '../../base/dates.ts';
import type { ClubDayRecords } from '../../data/club/club-days.ts';
import { saveAttendance } from '../../data/club/sessions.ts';
import {
  type CheckInMark,
  layMarksOver,
  markAttendance,
  othersThan,
} from '../../rules/club/sessions/attendance.ts';
import { isHomePractised, setHomePractised } from '../../rules/club/sessions/home-ticks.ts';
import type { AttendanceStatus } from '../../rules/model/attendance-weeks.ts';
import type { AttendanceRecord, ClassSession } from '../../rules/model/class-session.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import { type UnsavedMarks, unsavedMarksOf } from './unsaved-marks.ts';
import type { ClubDays } from './use-club-days.ts';

const YEAR_MS = 365 * 24 * 60 * 60 * 1000;

type Change = (session: ClassSession, context: ClubDayRecords & { now: string }) => ClassSession;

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
      this.#marksOf((session, context) => markAttendance(session, [studentId], status, context)),
    );
    void this.save();
  }

  /**
   * Leaves out whoever has a mark by the time of the save: another window may have made one. Another
   * device's marks come later still, so these are stamped a year back and give way to them; of two
   * devices that marked everyone the later one counts.
   */
  markUnmarked(studentIds: readonly string[], status: AttendanceStatus): void {
    const now = new Date(Date.now() - YEAR_MS).toISOString();
    const marks = this.#marksOf((session, context) =>
      markAttendance(session, studentIds, status, { ...context, now }),
    );
    this.unsaved.add(marks.map(mark => ({ ...mark, onlyIfUnmarked: true })));
    void this.save();
  }

  toggleHome(studentId: string): void {
    const ticked = !isHomePractised(this.markOf(studentId));
    const marks = this.#marksOf((session, context) =>
      setHomePractised(session, studentId, ticked, context),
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

  /** The marks that a change makes. */
  #marksOf(change: Change): AttendanceRecord[] {
    const { session } = this;
    const records = this.#days.value;
    if (!session || !records) return [];
    const before = new Set(session.attendance_records);
    const changed = change(session, { ...records, now: nowIso() });
    return changed.attendance_records.filter(mark => !before.has(mark));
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
