/*
 * Holds the wording for pairing a phone and turns a pairing phase into the short line about that
 * phone. A phase goes through phoneLineState, which folds it into one of three line states, and
 * PHONE_LINE_TEXTS then gives the words, taken from PAIR_TEXTS so that both say the same. Refusals
 * go a separate way, straight from their code to a sentence. Both records are typed by their key
 * unions, so a new refusal or line state without a text does not compile.
 */
import type { PairingPhase, PairingRefusal } from './pairing.ts';

/** The pairing dialog stays this long after a phone has connected, so that the adult sees it. */
export const PAIR_CLOSE_DELAY_MS = 1500;

/**
 * Used alone and as the start of noPermissionHow, so the menu path is changed in one place.
 */
const ALLOW_NETWORK =
  'Click the icon on the left of the address bar › Site settings › Local network access › Allow.';

export const PAIR_TEXTS = {
  looking: 'Looking for the connection helper on this laptop…',
  askAllow: 'If Chrome asks about the local network, press Allow.',
  notStarted: 'Start the connection helper on the laptop first.',
  notStartedHow:
    'Open the QuorvelHelper folder (from the USB stick) and double-click quorvel-helper. Leave it running, then press Try again.',
  withoutStick:
    'No stick? Open a second terminal in the folder of “npm start” and type “npm run helper”.',
  noPermission: "Allow 'Local network access' for this site.",
  allowNetwork: ALLOW_NETWORK,
  untilAllowed:
    'Until then, open Data › Import › From phones each time the app has started, or nothing from phones arrives.',
  noPermissionHow: `${ALLOW_NETWORK} Then press Try again.`,
  version:
    'The connection helper and the app are different versions. Update the helper from the USB stick.',
  noLan:
    "This laptop is not on a Wi-Fi or hotspot. Join the same Wi-Fi as the phone (or the phone's hotspot), then press Try again.",
  roomFailed: 'The connection helper did not make a code. Press Try again.',
  roomGone:
    'This code no longer works (a new one was made, or the helper restarted). Press Try again.',
  scan: 'Scan this code with the phone camera',
  sameNetwork: 'The phone must be on the same Wi-Fi or hotspot as this laptop.',
  waiting: 'Waiting for the phone…',
  connected: 'Phone connected',
  disconnected: 'Phone disconnected',
  demoNote:
    'Without the helper you can still try it: a small phone-sized view of this browser acts as the phone.',
  oldScreen:
    'The connection helper works with the Lumbrel big screen. This older lesson screen pairs the old way: two codes.',
} as const;

/**
 * The 5 minutes under OTHER_PHONE repeat the reconnect window of pairing.ts (300_000 ms); change
 * the two together.
 */
export const PAIRING_REFUSAL_TEXTS: Readonly<Record<PairingRefusal, string>> = {
  NOT_PAIRING: 'Press "Pair a phone" first.',
  USED: 'That phone code was already used. On the phone, press "Start again" and scan the new code.',
  WRONG_CODE:
    'That phone code is for an older pairing code. On the phone, press "Start again" and scan the code on this screen.',
  OTHER_PHONE:
    'Only the phone that was connected can reconnect for 5 minutes. Use that phone, or wait and pair again.',
};

export type PhoneLineState = 'WAITING' | 'CONNECTED' | 'DISCONNECTED';

export const PHONE_LINE_TEXTS: Readonly<Record<PhoneLineState, string>> = {
  WAITING: PAIR_TEXTS.waiting,
  CONNECTED: PAIR_TEXTS.connected,
  DISCONNECTED: PAIR_TEXTS.disconnected,
};

export function phoneLineState(phase: PairingPhase): PhoneLineState {
  if (phase === 'CONNECTED') return 'CONNECTED';
  // IDLE, PAIRING and CONNECTING all read as WAITING, so a phone that has answered is still waited
  // for until its channel opens. A new phase would land here too, without a compile error.
  return phase === 'LOST' ? 'DISCONNECTED' : 'WAITING';
}
