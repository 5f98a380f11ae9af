import { batch, signal } from '@preact/signals';
import { localDate } from '../base/dates.ts';
import { currentSession, nextOpenSession } from '../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { getStore } from '../store/store.ts';
import { onTimelineMessage } from './windows/screen-channel.ts';

const current = signal<ClassSession | null>(null);
const next = signal<ClassSession | null>(null);
const newestChange = signal('');

let club: string | null = null;
let sessions: readonly ClassSession[] = [];
/** How many changes the device had stored when the sessions were read; null until they are. */
let changesRead: number | null = null;
/** Raised by every refresh, so that a slow answer never replaces a newer one. */
let generation = 0;
let isListening = false;

/** The club's current and next session, at hand for navigation and links. */
export const sessionAnchors = {
  get current(): ClassSession | null {
    return current.value;
  },
  get next(): ClassSession | null {
    return next.value;
  },
  get id(): string | null {
    return current.value?.class_session_id ?? null;
  },
  get nextId(): string | null {
    return next.value?.class_session_id ?? null;
  },
  /** When any of the club's sessions was last changed, on whichever device. */
  get newestChange(): string {
    return newestChange.value;
  },
  get anchors(): Anchors {
    return { current: sessionAnchors.id, next: sessionAnchors.nextId };
  },

  /** As it was read last. */
  find(id: string): ClassSession | undefined {
    return sessions.find(session => session.class_session_id === id);
  },

  /** Reads the sessions of a club; with none, forgets the anchors at once. */
  async refresh(clubId: string | null): Promise<void> {
    if (!isListening) onTimelineMessage(readAgain);
    isListening = true;
    club = clubId;
    generation += 1;
    changesRead = null;
    if (clubId === null) return show([]);
    const asked = generation;
    try {
      const changes = await getStore().changeCount();
      const answer = await getStore().classSessions.query({ cohort_id: clubId });
      if (asked !== generation) return;
      changesRead = changes;
      show(answer);
    } catch {
      // Locked meanwhile: the anchors stay as they were until the next refresh.
    }
  },

  /** Reads them again if anything was stored since: a large club's sessions take long to read. */
  async reload(): Promise<void> {
    const changes = await getStore()
      .changeCount()
      .catch(() => null);
    if (club === null) return;
    if (changes === null || changes !== changesRead) return sessionAnchors.refresh(club);
    // Another day may have begun.
    show(sessions);
  },
};

/** The ids of the current and the next session. */
export interface Anchors {
  current: string | null;
  next: string | null;
}

function show(answer: readonly ClassSession[]): void {
  sessions = answer;
  const today = localDate();
  batch(() => {
    current.value = currentSession(answer, today);
    next.value = nextOpenSession(answer, today);
    newestChange.value =
      answer
        .map(({ updated_at }) => updated_at)
        .sort()
        .at(-1) ?? '';
  });
}

/** A running class moves every few minutes: only its own record is read, not the whole club. */
async function readAgain(sessionId: string | null): Promise<void> {
  const known = sessions.some(session => session.class_session_id === sessionId);
  if (sessionId === null || !known) return sessionAnchors.reload();
  const asked = generation;
  const changed = await getStore()
    .classSessions.get(sessionId)
    .catch(() => null);
  if (!changed || asked !== generation) return;
  show(sessions.map(session => (session.class_session_id === sessionId ? changed : session)));
}
