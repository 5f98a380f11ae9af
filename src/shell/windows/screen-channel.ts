import { parseScreenMessage, type ScreenMessage } from '../../rules/screen/screen-message.ts';

/** The channel between the application's windows on one device. */
export const SCREEN_CHANNEL = 'quorvel-screen';

let shared: BroadcastChannel | null = null;

/** One channel object for sending and hearing: a window never hears itself. Null where there are none. */
function channel(): BroadcastChannel | null {
  if (typeof BroadcastChannel === 'undefined') return null;
  shared ??= new BroadcastChannel(SCREEN_CHANNEL);
  return shared;
}

export function postScreenMessage(message: ScreenMessage): void {
  // Records from a screen's state may carry what can't be cloned; only their JSON values travel.
  channel()?.postMessage(JSON.parse(JSON.stringify(message)));
}

/** Hears the other windows; gives the function that stops it. */
export function onScreenMessage(handler: (message: ScreenMessage) => void): () => void {
  const listened = channel();
  const hear = (event: MessageEvent): void => {
    const message = parseScreenMessage(event.data);
    if (message) handler(message);
  };
  listened?.addEventListener('message', hear);
  return () => listened?.removeEventListener('message', hear);
}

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
