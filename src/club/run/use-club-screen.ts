/*
 * Follows the club screen of one session over a window channel, dropping the last view when that
 * screen reports anything else.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { onClubView, postClubView, type ShownView } from '../../shell/windows/club-view-channel.ts';

/** What the club screen of a session shows, as it has told this window. */
export function useClubScreen(class_session_id: string): ShownView | null {
  const shown = useSignal<ShownView | null>(null);
  useEffect(() => {
    shown.value = null;
    const stopListening = onClubView(message => {
      if (message.kind === 'hello' || message.class_session_id !== class_session_id) return;
      shown.value = message.kind === 'view' ? message : null;
    });
    // The listener must be in place before this question goes out, or a prompt answer could be
    // missed.
    postClubView({ kind: 'hello', class_session_id });
    return stopListening;
  }, [class_session_id]);
  return shown.value;
}
