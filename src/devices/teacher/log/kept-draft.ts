import { type Signal, signal } from '@preact/signals';
import { newId } from '../../../base/ids.ts';
import { preference } from '../../../shell/preference.ts';
import { session } from '../../../shell/session/session.ts';
import { openSecret, sealSecret } from '../../../store/secrets.ts';
import { getStore } from '../../../store/store.ts';
import { EMPTY_DRAFT, type NoteDraft } from './note-draft.ts';

interface StoredDraft {
  readonly id: string;
  readonly draft: NoteDraft;
}

const drafts = new Map<string, Signal<NoteDraft>>();

const KEY = 'qv-note-draft';
/**
 * The note's id and, until it is finished, the note: encrypted, as it may name a child. The next one that is begun
 * on this device takes its place.
 */
const stored = preference(KEY, text => text);
/** Its adult and its session, once there is something to lose. */
const place = preference('qv-note-place', text => text);
let writes = 0;

/**
 * The note that the adult has begun for a session, until it is saved. A phone that is short of memory ends the
 * page while its owner looks at another app, so the page alone can't hold it.
 */
export function keptDraft(sessionId: string): Signal<NoteDraft> {
  const owner = ownerOf(sessionId);
  const known = drafts.get(owner);
  if (known) return known;
  const draft = signal(EMPTY_DRAFT);
  drafts.set(owner, draft);
  let id = '';
  void readDraft(owner).then(async before => {
    if (!before) return;
    const isDone = await isSaved(before, sessionId).catch(() => false);
    if (draft.peek() !== EMPTY_DRAFT) return;
    // Else the next club day would still point it out.
    if (isDone) return storeDraft(owner, before.id, EMPTY_DRAFT);
    id = before.id;
    draft.value = before.draft;
  });
  let isBegun = false;
  draft.subscribe(now => {
    if (isBegun) void storeDraft(owner, id, now);
    isBegun = true;
    if (isEmpty(now)) id = newId();
  });
  // Left in another window, a finished note would be saved twice.
  addEventListener('storage', ({ key, newValue }) => {
    if (key === KEY && newValue === id) draft.value = EMPTY_DRAFT;
  });
  return draft;
}

const ownerOf = (sessionId: string) => `note ${session.teacher?.teacher_id} ${sessionId}`;

/** Whether this adult has left a note of the session unfinished. */
export const hasBegunNote = (sessionId: string) => place.read() === ownerOf(sessionId);

/**
 * What is kept here reaches the disk up to a minute late. After a dead battery a note may stand here as begun that the
 * club's records have already, and would be saved twice.
 */
async function isSaved({ id, draft }: StoredDraft, session_id: string): Promise<boolean> {
  const { classSessions, liveObservations } = getStore();
  const week_number = (await classSessions.get(session_id))?.week_number;
  const notes = await liveObservations.query({ week_number, session_id });
  return notes.some(
    // Ids sort by the time they were made. Another adult may have seen the same, and notes from phones are merged.
    note =>
      note.id > id &&
      note.observer_teacher_id === session.teacher?.teacher_id &&
      draft.childIds.includes(note.student_id) &&
      note.signal_type === draft.signal,
  );
}

const isEmpty = (draft: NoteDraft) => JSON.stringify(draft) === JSON.stringify(EMPTY_DRAFT);

/** Null for a finished one, and for another adult's or another session's. */
async function readDraft(owner: string): Promise<StoredDraft | null> {
  const [id, ...rest] = stored.read()?.split(' ') ?? [];
  if (!id) return null;
  // An older version stored the note alone.
  return openSecret(getStore(), owner, rest.join(' ') || id).then(
    text => ({ id, draft: JSON.parse(text) }),
    () => null,
  );
}

async function storeDraft(owner: string, id: string, draft: NoteDraft): Promise<void> {
  const begun = place.read();
  // A child that is only picked is no note yet, and takes no other one's place.
  if (!draft.signal && begun !== null && begun !== owner) return;
  const write = ++writes;
  if (isEmpty(draft)) {
    place.write(null);
    return stored.write(id);
  }
  // Once the device is locked nothing can be encrypted: what was stored before stays.
  const sealed = await sealSecret(getStore(), owner, JSON.stringify(draft)).catch(() => null);
  if (sealed === null || write !== writes) return;
  stored.write(`${id} ${sealed}`);
  place.write(draft.signal && owner);
}
