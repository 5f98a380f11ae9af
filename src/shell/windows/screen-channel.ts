import { parseScreenMessage } from '../../rules/screen/screen-message.ts';
import { windowChannel } from './window-channel.ts';

/** The channel between the application's windows on one device. */
export const SCREEN_CHANNEL = 'quorvel-screen';

export const { post: postScreenMessage, listen: onScreenMessage } = windowChannel(
  SCREEN_CHANNEL,
  parseScreenMessage,
);

/**
 * Hears that a running class has moved on, in this window, too. The callback gets the session's id,
 * so that it can read that one record again.
 */
export function onTimelineMessage(callback: (sessionId: string | null) => void): () => void {
  if (typeof BroadcastChannel === 'undefined') return () => {};
  const own = new BroadcastChannel(SCREEN_CHANNEL);
  own.onmessage = ({ data }) => {
    if (data?.kind !== 'timeline') return;
    callback(typeof data.class_session_id === 'string' ? data.class_session_id : null);
  };
  return () => own.close();
}
