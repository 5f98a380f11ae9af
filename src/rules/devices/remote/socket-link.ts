/*
 * Decides when a socket to the relay is opened, retried or given up, without touching a socket or
 * a timer itself. The caller feeds events to stepSocketLink, keeps the returned link and carries
 * out the effect, if there is one. After a WAIT it has to send RETRY, or the link stays in
 * retrying. An event that does not fit the state returns the same link and no effect.
 */
import { clamp } from '../../../base/clamp.ts';

export const RECONNECT_BACKOFF_MS = [1000, 2000, 4000] as const;

/** The two close codes of the relay after which trying again is of no use. */
export const CLOSE_REPLACED = 4001;
export const CLOSE_ROOM_GONE = 4003;

export type TransportState = 'connecting' | 'open' | 'no-peer' | 'retrying' | 'closed';
export type CloseReason = 'REPLACED' | 'ROOM_GONE' | 'CLOSED_BY_US';

export interface SocketLink {
  readonly state: 'idle' | TransportState;
  /** Tries since the socket was last open. */
  readonly attempt: number;
  readonly reason: CloseReason | null;
}

export type SocketEvent =
  | { readonly type: 'OPEN' | 'SOCKET_OPEN' | 'RETRY' | 'NO_PEER' | 'FRAME' | 'CLOSE' }
  | { readonly type: 'SOCKET_CLOSED'; readonly code: number };

export type SocketEffect =
  { readonly type: 'CONNECT' | 'DISCONNECT' } | { readonly type: 'WAIT'; readonly ms: number };

export interface SocketStep {
  readonly link: SocketLink;
  readonly effect: SocketEffect | null;
}

export const SOCKET_IDLE: SocketLink = { state: 'idle', attempt: 0, reason: null };

export function backoffMs(attempt: number): number {
  // Attempts past the end of the list keep the last wait, so the tries are 1000, 2000, 4000 and
  // then again 4000 ms apart.
  return RECONNECT_BACKOFF_MS[clamp(Math.floor(attempt), 0, RECONNECT_BACKOFF_MS.length - 1)]!;
}

export function stepSocketLink(link: SocketLink, event: SocketEvent): SocketStep {
  const { state, attempt } = link;
  const unchanged = { link, effect: null };
  const to = (change: Partial<SocketLink>, effect: SocketEffect | null = null) => ({
    link: { ...link, ...change },
    effect,
  });
  // Closed is final, whatever the reason; connecting again needs a fresh link from SOCKET_IDLE.
  if (state === 'closed') return unchanged;
  switch (event.type) {
    case 'OPEN':
      return state === 'idle' ? to({ state: 'connecting' }, { type: 'CONNECT' }) : unchanged;
    case 'SOCKET_OPEN':
      return state === 'connecting' ? to({ state: 'open', attempt: 0 }) : unchanged;
    case 'SOCKET_CLOSED':
      // A second close during the wait must not start another one.
      if (state === 'idle' || state === 'retrying') return unchanged;
      if (event.code === CLOSE_REPLACED) return to({ state: 'closed', reason: 'REPLACED' });
      if (event.code === CLOSE_ROOM_GONE) return to({ state: 'closed', reason: 'ROOM_GONE' });
      return to({ state: 'retrying' }, { type: 'WAIT', ms: backoffMs(attempt) });
    case 'RETRY':
      if (state !== 'retrying') return unchanged;
      // The count rises here and not at the close, so the first wait uses attempt 0.
      return to({ state: 'connecting', attempt: attempt + 1 }, { type: 'CONNECT' });
    case 'NO_PEER':
      // The socket itself is still open in no-peer; the next frame shows that the other end is
      // back.
      return state === 'open' ? to({ state: 'no-peer' }) : unchanged;
    case 'FRAME':
      return state === 'no-peer' ? to({ state: 'open' }) : unchanged;
    case 'CLOSE':
      return to(
        { state: 'closed', reason: 'CLOSED_BY_US' },
        state === 'idle' ? null : { type: 'DISCONNECT' },
      );
  }
}
