import { signal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import { serialQueue } from '../../base/serial-queue.ts';
import { loadSessionsAndStudents } from '../../data/club/club-records.ts';
import type { SessionsAndStudents } from '../../data/club/sessions.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { getStore } from '../../store/store.ts';

export interface ClubDayRecords extends SessionsAndStudents {
  teams: readonly Team[];
  /** This device's id, for the stamps of the marks that are made here. */
  device_id: string;
}

/**
 * A club's sessions and children as a screen holds them. The screen's reads and saves take turns:
 * else a slow read that began before a save would bring the old marks back into view.
 */
export class ClubDays {
  readonly clubId: string;
  readonly inTurn = serialQueue();
  readonly #records = signal<ClubDayRecords | null>(null);
  readonly #failure = signal<string | null>(null);

  constructor(clubId: string) {
    this.clubId = clubId;
  }

  /** Null until they are read. A component that reads them is drawn again when they change. */
  get records(): ClubDayRecords | null {
    return this.#records.value;
  }

  /** Why the last read failed. */
  get failure(): string | null {
    return this.#failure.value;
  }

  replaceSession(session: ClassSession): void {
    this.#change(({ sessions }) => ({
      sessions: sessions.map(held =>
        held.class_session_id === session.class_session_id ? session : held,
      ),
    }));
  }

  /** It was deleted in another window. */
  forgetSession(sessionId: string): void {
    this.#change(({ sessions }) => ({
      sessions: sessions.filter(session => session.class_session_id !== sessionId),
    }));
  }

  /** In turn: a read under way would show the club without the new child. */
  addStudent(store: () => Promise<Student>): Promise<Student> {
    return this.inTurn(async () => {
      const child = await store();
      this.#change(({ students }) => ({ students: [...students, child] }));
      return child;
    });
  }

  replaceStudents(changed: ReadonlyMap<string, Student>, deletedIds: ReadonlySet<string>): void {
    if (changed.size + deletedIds.size === 0) return;
    this.#change(({ students }) => ({
      students: students
        .filter(({ student_id }) => !deletedIds.has(student_id))
        .map(child => changed.get(child.student_id) ?? child),
    }));
  }

  #change(change: (records: ClubDayRecords) => Partial<ClubDayRecords>): void {
    const held = this.#records.peek();
    if (held) this.#records.value = { ...held, ...change(held) };
  }

  read(): Promise<void> {
    return this.inTurn(() => this.#readAll());
  }

  /** Reads one session again: a running class moves every few minutes, the year behind it doesn't. */
  readSession(sessionId: string | null): Promise<void> {
    return this.inTurn(async () => {
      const isKnown = this.#records
        .peek()
        ?.sessions.some(session => session.class_session_id === sessionId);
      if (!isKnown) return this.#readAll();
      const stored = await getStore()
        .classSessions.get(sessionId ?? '')
        .catch(() => undefined);
      if (stored) this.replaceSession(stored);
    });
  }

  async #readAll(): Promise<void> {
    try {
      const store = getStore();
      const [club, teams, device_id] = await Promise.all([
        loadSessionsAndStudents(this.clubId),
        store.teams.query({ cohort_id: this.clubId }),
        store.deviceId(),
      ]);
      this.#records.value = { ...club, teams, device_id };
      this.#failure.value = null;
    } catch (error) {
      this.#failure.value = messageOf(error);
    }
  }
}
