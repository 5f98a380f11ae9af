import { type Signal, signal } from '@preact/signals';
import { preference } from '../../../shell/preference.ts';
import { session } from '../../../shell/session/session.ts';
import { openSecret, sealSecret } from '../../../store/secrets.ts';
import { getStore } from '../../../store/store.ts';
import { EMPTY_DRAFT, type NoteDraft } from './note-draft.ts';

const drafts = new Map<string, Signal<NoteDraft>>();

/** Encrypted, as a note may name a child. The next one that is begun on this device takes its place. */
const stored = preference('qv-note-draft', text => text);
let writes = 0;

/**
 * The note that the adult has begun for a session, until it is saved. A phone that is short of memory ends the
 * page while its owner looks at another app, so the page alone can't hold it.
 */
export function keptDraft(sessionId: string): Signal<NoteDraft> {
  const owner = `note ${session.teacher?.teacher_id} ${sessionId}`;
  const known = drafts.get(owner);
  if (known) return known;
  const draft = signal(EMPTY_DRAFT);
  drafts.set(owner, draft);
  void readDraft(owner).then(before => {
    if (before && draft.peek() === EMPTY_DRAFT) draft.value = before;
  });
  let isBegun = false;
  draft.subscribe(now => {
    if (isBegun) void storeDraft(owner, now);
    isBegun = true;
  });
  return draft;
}

/** Null for another adult's or another session's. */
async function readDraft(owner: string): Promise<NoteDraft | null> {
  const sealed = stored.read();
  if (sealed === null) return null;
  return openSecret(getStore(), owner, sealed).then(JSON.parse, () => null);
}

async function storeDraft(owner: string, draft: NoteDraft): Promise<void> {
  const write = ++writes;
  const text = JSON.stringify(draft);
  const isEmpty = text === JSON.stringify(EMPTY_DRAFT);
  // Once the device is locked nothing can be encrypted: what was stored before stays.
  const sealed = isEmpty ? null : await sealSecret(getStore(), owner, text).catch(() => undefined);
  if (sealed !== undefined && write === writes) stored.write(sealed);
}
