/*
 * Turns the raw state of a transport into the one state a phone shows, with its text and tone.
 * linkState weighs the target, the transport state, the reason for closing and the number of
 * attempts; its result is a key of LINK_STATE_TEXTS, and the tone and the connected check work
 * from that key alone.
 */
import type { RoomTarget } from '../helper/phone-links.ts';
import type { CloseReason, TransportState } from './socket-link.ts';

const STUCK_ATTEMPTS = 3;

/**
 * The keys also define RemoteLinkState, so adding or renaming one changes the states themselves.
 */
export const LINK_STATE_TEXTS = {
  BAD_LINK: 'This link is not complete. Scan the code on the big screen again.',
  CONNECTING: 'Connecting…',
  NO_SCREEN: 'The big screen is not connected yet. Open Pair a phone on the laptop.',
  CONNECTED: 'Connected to the Lumbrel big screen.',
  RECONNECTING: 'Reconnecting…',
  STUCK:
    "Still can't reach the big screen. Check this phone is on the same Wi-Fi or hotspot as the laptop. If the big screen shows a new code, scan that one.",
  REPLACED: 'Another phone took over.',
  ROOM_GONE: 'Scan the new code on the big screen.',
  CLOSED: 'Disconnected. Scan the code on the big screen again.',
} as const;

export const NO_ROOM_TEXT = 'Scan the code on the big screen first (Pair a phone).';
export const NO_ROOM_HOW =
  'To get the code, press the phone button at the bottom right of the big screen.';
export const BACK_TO_APP_TEXT = 'Back to Lumbrel app';

/** What a phone says of its way to the big screen. */
export type RemoteLinkState = keyof typeof LINK_STATE_TEXTS;

export function linkState(
  target: RoomTarget | null,
  state: TransportState | null,
  reason: CloseReason | null,
  attempts = 0,
): RemoteLinkState {
  if (!target) return 'BAD_LINK';
  // From the third attempt on, both connecting and retrying read as STUCK; a missing peer stays
  // NO_SCREEN however many attempts there were.
  const isStuck = attempts >= STUCK_ATTEMPTS;
  switch (state) {
    case null:
      return 'CONNECTING';
    case 'connecting':
      return isStuck ? 'STUCK' : 'CONNECTING';
    case 'open':
      return 'CONNECTED';
    case 'no-peer':
      return 'NO_SCREEN';
    case 'retrying':
      return isStuck ? 'STUCK' : 'RECONNECTING';
    case 'closed':
      // Only these two reasons have a text of their own; any other, or none, reads as CLOSED.
      return reason === 'REPLACED' || reason === 'ROOM_GONE' ? reason : 'CLOSED';
  }
}

export function isLinkConnected(state: RemoteLinkState): boolean {
  return state === 'CONNECTED';
}

/** `careful` may still come right by itself; `alert` needs the adult. */
export function linkStateTone(state: RemoteLinkState): 'good' | 'careful' | 'alert' {
  if (state === 'CONNECTED') return 'good';
  // Whatever isn't listed is an alert, including STUCK, so a new state starts as an alert until it
  // is added here.
  return ['CONNECTING', 'NO_SCREEN', 'RECONNECTING'].includes(state) ? 'careful' : 'alert';
}
