import { computed, signal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import { type SavedSession, saveAttendance } from '../../data/club/sessions.ts';
import { layMarksOver, markAttendance } from '../../rules/club/sessions/attendance.ts';
import { isHomePractised, setHomePractised } from '../../rules/club/sessions/home-ticks.ts';
import type { AttendanceStatus } from '../../rules/model/attendance-weeks.ts';
import type { AttendanceRecord, ClassSession } from '../../rules/model/class-session.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import type { ClubDayRecords, ClubDays } from './club-days.ts';

/**
 * One session's check-in. A tap counts at once and is stored behind the adult's back; whatever is not
 * known to be stored stays laid over the session, also when that is read again meanwhile.
 */
export class CheckInMarks {
  readonly #club: ClubDays;
  readonly #sessionId: string;
  readonly #unsaved = signal<ReadonlyMap<string, AttendanceRecord>>(new Map());
  readonly #waitingSaves = signal(0);
  readonly #failure = signal<string | null>(null);

  readonly #session = computed<ClassSession | null>(() => {
    const stored = this.#club.records?.sessions.find(
      session => session.class_session_id === this.#sessionId,
    );
    return stored ? layMarksOver(stored, [...this.#unsaved.value.values()]) : null;
  });

  readonly #byChild = computed(
    () => new Map(this.#session.value?.attendance_records.map(mark => [mark.student_id, mark])),
  );

  constructor(club: ClubDays, sessionId: string) {
    this.#club = club;
    this.#sessionId = sessionId;
  }

  /** The session with every tap so far; null when this device doesn't have it. */
  get session(): ClassSession | null {
    return this.#session.value;
  }

  get isSaving(): boolean {
    return this.#waitingSaves.value > 0;
  }

  /** Why the last save failed. Its marks are kept and go with the next one. */
  get failure(): string | null {
    return this.#failure.value;
  }

  markOf(studentId: string): AttendanceRecord | undefined {
    return this.#byChild.value.get(studentId);
  }

  mark(studentIds: readonly string[], status: AttendanceStatus): void {
    if (studentIds.length === 0) return;
    this.#change((session, context) => markAttendance(session, studentIds, status, context));
    this.#save();
  }

  toggleHome(studentId: string): void {
    const ticked = !isHomePractised(this.markOf(studentId));
    const hasChanged = this.#change((session, context) =>
      setHomePractised(session, studentId, ticked, context),
    );
    if (hasChanged) this.#save();
  }

  #change(
    change: (session: ClassSession, context: ClubDayRecords & { now: string }) => ClassSession,
  ): boolean {
    const { session } = this;
    const { records } = this.#club;
    if (!session || !records) return false;
    const changed = change(session, { ...records, now: getStore().nowIso() });
    if (changed === session) return false;
    const before = new Set(session.attendance_records);
    const unsaved = new Map(this.#unsaved.value);
    for (const mark of changed.attendance_records) {
      if (!before.has(mark)) unsaved.set(mark.student_id, mark);
    }
    this.#unsaved.value = unsaved;
    return true;
  }

  /** Saves wait for each other; each takes all marks that are made by then. */
  #save(): void {
    this.#waitingSaves.value += 1;
    const saved = this.#club.inTurn(async () => {
      await afterPaint();
      try {
        await this.#store([...this.#unsaved.value.values()]);
        this.#failure.value = null;
      } catch (error) {
        this.#failure.value = messageOf(error);
      }
      this.#waitingSaves.value -= 1;
    });
    // Whoever locks the device right after the last tap must not lose it.
    void saved.then(signedIn.beforeLock(() => saved));
  }

  async #store(marks: readonly AttendanceRecord[]): Promise<void> {
    const known = this.#club.records;
    if (!known) return;
    const saved = await saveAttendance(this.#sessionId, marks, known);
    if (saved) this.#take(saved, marks);
    else this.#club.forgetSession(this.#sessionId);
    this.#forget(marks);
  }

  #take(saved: SavedSession, marks: readonly AttendanceRecord[]): void {
    const stored = new Set(saved.session.attendance_records.map(mark => mark.student_id));
    // A mark that was not taken belongs to a child that was deleted meanwhile.
    const refused = marks.map(mark => mark.student_id).filter(id => !stored.has(id));
    this.#club.replaceSession(saved.session);
    this.#club.replaceStudents(saved.changedStudents, new Set(refused));
  }

  /** Only the very marks that were stored: a child tapped again meanwhile waits for the next save. */
  #forget(stored: readonly AttendanceRecord[]): void {
    const left = new Map(this.#unsaved.value);
    for (const mark of stored) {
      if (left.get(mark.student_id) === mark) left.delete(mark.student_id);
    }
    this.#unsaved.value = left;
  }
}
