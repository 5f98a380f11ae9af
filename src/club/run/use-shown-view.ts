import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { onClubView, postClubView, type ShownView } from '../../shell/windows/club-view-channel.ts';

/** What the club screen shows of the session in another window; null until it has said so. */
export function useShownView(class_session_id: string): ShownView | null {
  const latest = useSignal<ShownView | null>(null);
  useEffect(() => {
    latest.value = null;
    const stopListening = onClubView(message => {
      if (message.kind === 'view' && message.class_session_id === class_session_id) {
        latest.value = message;
      }
    });
    postClubView({ kind: 'hello', class_session_id });
    return stopListening;
  }, [class_session_id]);
  return latest.value;
}
