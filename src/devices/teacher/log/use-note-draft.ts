import { type Signal, signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { session } from '../../../shell/session/session.ts';
import { EMPTY_DRAFT, type NoteDraft } from './note-draft.ts';

/** What a lock broke off. It waits in memory for the adult who wrote it. */
let brokenOff: { readonly owner: string; readonly draft: NoteDraft } | null = null;

/** The session's note that is not saved yet. A phone locks itself in a pocket, and the note outlasts that. */
export function useNoteDraft(sessionId: string): Signal<NoteDraft> {
  const { owner, draft } = useMemo(() => {
    const owner = `${session.teacher?.teacher_id} ${sessionId}`;
    const isBack = brokenOff?.owner === owner;
    const draft = signal(isBack ? brokenOff!.draft : EMPTY_DRAFT);
    if (isBack) brokenOff = null;
    return { owner, draft };
  }, [sessionId]);
  useEffect(
    () => () => {
      if (session.status === 'locked') brokenOff = { owner, draft: draft.peek() };
    },
    [draft],
  );
  return draft;
}
