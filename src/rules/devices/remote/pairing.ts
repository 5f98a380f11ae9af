/** For this long after a loss, no other phone can take the place of the lost one. */
const RECONNECT_WINDOW_MS = 300_000;
/**
 * When a 21st nonce is answered the oldest is forgotten, and from then on it is no longer refused
 * as USED.
 */
const MAX_USED_NONCES = 20;

export type PairingPhase = 'IDLE' | 'PAIRING' | 'CONNECTING' | 'CONNECTED' | 'LOST';

/** Each end of a remote link keeps one. */
export interface PairingState {
  readonly phase: PairingPhase;
  /** Of the open offer. */
  readonly nonce: string | null;
  /** The nonces already answered, oldest first. */
  readonly used: readonly string[];
  readonly phone: string | null;
  /**
   * Stays as it is through an offer or a cancel inside the window, so a new code does not start
   * the five minutes again. An accepted answer or an open channel clears it.
   */
  readonly lost_at_ms: number | null;
}

export type PairingEvent =
  | { readonly type: 'OFFER'; readonly nonce: string; readonly now_ms: number }
  /** The big screen has got a phone's answer. */
  | {
      readonly type: 'ANSWER';
      readonly nonce: string;
      readonly phone: string;
      readonly now_ms: number;
    }
  /** The phone has answered an offer, or joins a room. */
  | { readonly type: 'ANSWERED'; readonly nonce: string }
  | { readonly type: 'CLOSED' | 'CANCEL'; readonly now_ms: number }
  | { readonly type: 'OPEN' | 'FORGET' };

export type PairingRefusal = 'NOT_PAIRING' | 'USED' | 'WRONG_CODE' | 'OTHER_PHONE';

export interface PairingStep {
  readonly link: PairingState;
  readonly refusal: PairingRefusal | null;
}

export const PAIRING_IDLE: PairingState = {
  phase: 'IDLE',
  nonce: null,
  used: [],
  phone: null,
  lost_at_ms: null,
};

export function stepPairing(link: PairingState, event: PairingEvent): PairingStep {
  const next = nextOf(link, event);
  return typeof next === 'string' ? { link, refusal: next } : { link: next, refusal: null };
}

export function hasLostPhone({ phone, lost_at_ms }: PairingState): boolean {
  return phone !== null && lost_at_ms !== null;
}

function nextOf(link: PairingState, event: PairingEvent): PairingState | PairingRefusal {
  const { phase, used } = link;
  // Forgets the phone and the offer but keeps the used nonces, so an old answer is still known
  // after a reset.
  const idle = { ...PAIRING_IDLE, used };
  switch (event.type) {
    case 'OFFER': {
      // Inside the window the phone and the time of loss are kept, so that ANSWER can tell the
      // lost phone from another. Otherwise the offer is open to whichever phone answers first.
      const keepsPhone = phase !== 'CONNECTED' && isInWindow(link, event.now_ms);
      return { ...(keepsPhone ? link : idle), phase: 'PAIRING', nonce: event.nonce };
    }
    case 'ANSWER':
      if (phase !== 'PAIRING') return 'NOT_PAIRING';
      // Comes before the comparison with the open offer: with n1 used and n2 open, an answer to n1
      // is USED, not WRONG_CODE.
      if (used.includes(event.nonce)) return 'USED';
      if (event.nonce !== link.nonce) return 'WRONG_CODE';
      if (isInWindow(link, event.now_ms) && event.phone !== link.phone) return 'OTHER_PHONE';
      return connecting(link, event.nonce, event.phone);
    case 'ANSWERED':
      return used.includes(event.nonce) ? 'USED' : connecting(link, event.nonce, link.phone);
    case 'OPEN':
      // From LOST a channel may recover without a new code. While PAIRING no phone has answered,
      // so an open channel means nothing.
      if (phase !== 'CONNECTING' && phase !== 'LOST') return link;
      return { ...link, phase: 'CONNECTED', lost_at_ms: null };
    case 'CLOSED':
      if (phase !== 'CONNECTING' && phase !== 'CONNECTED') return link;
      return { ...link, phase: 'LOST', lost_at_ms: event.now_ms };
    case 'CANCEL':
      if (phase !== 'PAIRING' && phase !== 'CONNECTING') return link;
      // Cancelling 120_000 ms after the loss goes back to LOST with 180_000 ms left. An accepted
      // answer has cleared the time of loss, so a cancel while CONNECTING goes to idle.
      return isInWindow(link, event.now_ms) ? { ...link, phase: 'LOST', nonce: null } : idle;
    default:
      // With nothing to forget, the same object is handed back.
      return phase === 'IDLE' && link.phone === null ? link : idle;
  }
}

function connecting({ used }: PairingState, nonce: string, phone: string | null): PairingState {
  const newest = [...used, nonce].slice(-MAX_USED_NONCES);
  return { phase: 'CONNECTING', nonce: null, used: newest, phone, lost_at_ms: null };
}

function isInWindow({ phone, lost_at_ms }: PairingState, now_ms: number): boolean {
  return phone !== null && lost_at_ms !== null && now_ms - lost_at_ms <= RECONNECT_WINDOW_MS;
}
