import { batch, effect, signal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import { loadClubDays } from '../../data/club/club-days.ts';
import { saveAttendance } from '../../data/club/save-attendance.ts';
import type { CheckInMark } from '../../rules/club/sessions/attendance.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { formatSessionDate } from '../../rules/model/session-label.ts';
import { showSaveFailure } from '../../shell/frame/save-failures.ts';
import { router } from '../../shell/routing/router.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { announceMerge } from '../../shell/windows/merges.ts';
import { askBeforeClosing } from '../../ui/ask-before-closing.ts';
import { finishBeforeLock } from '../../ui/finish-before-lock.ts';

type SessionKeys = Pick<ClassSession, 'class_session_id' | 'cohort_id' | 'session_date'>;

const bySession = new Map<string, UnsavedMarks>();

export function unsavedMarksOf(session: SessionKeys): UnsavedMarks {
  const unsaved = bySession.get(session.class_session_id) ?? new UnsavedMarks(session);
  bySession.set(session.class_session_id, unsaved);
  return unsaved;
}

/**
 * The marks of one session that are not known to be stored. They outlast the panel and a lock, and
 * while no panel shows why they could not be stored, a banner does. They hold ids, no names.
 */
export class UnsavedMarks {
  readonly #session: SessionKeys;
  readonly #byChild = signal<ReadonlyMap<string, CheckInMark>>(new Map());
  readonly #runningSaves = signal(0);
  readonly #failure = signal<string | null>(null);
  readonly #panels = signal(0);

  constructor({ class_session_id, cohort_id, session_date }: SessionKeys) {
    this.#session = { class_session_id, cohort_id, session_date };
    effect(() => (this.all.length > 0 ? askBeforeClosing() : undefined));
    effect(() => this.#report());
  }

  get all(): CheckInMark[] {
    return [...this.#byChild.value.values()];
  }

  get isSaving(): boolean {
    return this.#runningSaves.value > 0;
  }

  /** Why the last save failed. Its marks are kept and go with the next one. */
  get failure(): string | null {
    return this.#failure.value;
  }

  add(marks: readonly CheckInMark[]): void {
    const added = marks.map(mark => [mark.student_id, mark] as const);
    this.#byChild.value = new Map([...this.#byChild.value, ...added]);
  }

  /** Follows a save, which gives the marks that it stored. Never fails. */
  track(save: Promise<readonly CheckInMark[]>): Promise<void> {
    this.#runningSaves.value += 1;
    return finishBeforeLock(
      save.then(
        stored => this.#settle(stored, null),
        error => this.#settle([], messageOf(error)),
      ),
    );
  }

  /** A panel shows these marks until the returned function is called. */
  showInPanel(): () => void {
    this.#panels.value += 1;
    return () => {
      this.#panels.value -= 1;
    };
  }

  /** Drops only the very marks that were stored: a child tapped again meanwhile waits for the next save. */
  #settle(stored: readonly CheckInMark[], failure: string | null): void {
    const done = new Set(stored);
    batch(() => {
      this.#byChild.value = new Map([...this.#byChild.value].filter(([, mark]) => !done.has(mark)));
      this.#failure.value = failure;
      this.#runningSaves.value -= 1;
    });
  }

  #report(): (() => void) | undefined {
    const { failure, all, isSaving } = this;
    if (!failure || all.length === 0 || isSaving || this.#panels.value > 0) return;
    if (signedIn.status === 'setup') {
      // The device was erased, and the session with it.
      bySession.delete(this.#session.class_session_id);
      this.#byChild.value = new Map();
      return;
    }
    const day = formatSessionDate(this.#session.session_date);
    const tryAgain = () => this.track(this.#storeWithoutPanel());
    const hide = showSaveFailure({
      text: `Could not save the check-in of ${day}: ${failure}`,
      tryAgain,
    });
    const stopTrying = signedIn.beforeLock(tryAgain);
    return () => {
      hide();
      stopTrying();
    };
  }

  async #storeWithoutPanel(): Promise<readonly CheckInMark[]> {
    const { class_session_id, cohort_id } = this.#session;
    const marks = this.all;
    await saveAttendance(class_session_id, marks, await loadClubDays(cohort_id));
    // The page that is open now has read the session without these marks.
    announceMerge(() => router.path);
    return marks;
  }
}
