import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { isTouchDevice } from '../../shell/device.ts';
import { onClubView, postClubView, type ShownView } from '../../shell/windows/club-view-channel.ts';

/** An old laptop that is busy takes a while to answer. */
const ANSWER_MS = 2000;

/** The club screen of a session, as it has told this window. */
export interface ClubScreenNews {
  readonly onScreen: ShownView | null;
  /** No window shows the session. */
  readonly isMissing: boolean;
}

export function useClubScreen(class_session_id: string): ClubScreenNews {
  const latest = useSignal<ShownView | 'MISSING' | null>(null);
  useEffect(() => {
    latest.value = null;
    let timer: ReturnType<typeof setTimeout>;
    const ask = () => {
      clearTimeout(timer);
      timer = setTimeout(() => {
        latest.value = 'MISSING';
      }, ANSWER_MS);
      postClubView({ kind: 'hello', class_session_id });
    };
    const stopListening = onClubView(message => {
      if (message.kind === 'hello') return;
      const isOwn = message.class_session_id === class_session_id;
      const isShown = isOwn && message.kind === 'view';
      if (isOwn) latest.value = isShown ? message : 'MISSING';
      if (isShown) clearTimeout(timer);
      // The big screen may have gone on to another session, or be one of two.
      else ask();
    });
    ask();
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, [class_session_id]);
  const news = latest.value;
  if (news !== 'MISSING') return { onScreen: news, isMissing: false };
  // A phone has one page awake at a time, so the other can't answer.
  return { onScreen: null, isMissing: !isTouchDevice() };
}
