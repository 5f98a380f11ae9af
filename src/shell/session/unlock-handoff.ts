/**
 * The big-screen window starts unlocked: it asks the window that opened it for the data key.
 * That window answers only the one it opened, and only within the application's own origin.
 */
export const UNLOCK_WAIT_MS = 1500;

/** The name that the window keeps when its opener is closed. */
export const BIG_SCREEN_WINDOW = 'quorvel-big-screen';

const REQUEST = 'qv-unlock-request';
const GRANT = 'qv-unlock-grant';
const OFFER = 'qv-unlock-offer';

export interface UnlockGrant<Teacher = unknown> {
  /** Travels as a key object, never as bytes. */
  dek: CryptoKey;
  teacher: Teacher;
}

export function isScreenHash(hash: string): boolean {
  return hash.startsWith('#/screen/');
}

/** The grant of the window that opened this one, or null: no opener, another origin, locked. */
export function requestUnlockFromOpener(
  target: Window,
  waitMs = UNLOCK_WAIT_MS,
): Promise<UnlockGrant<{ teacher_id: string }> | null> {
  const opener: Window | null = target.opener;
  const { origin } = target;
  if (!opener || originOf(opener) !== origin) return Promise.resolve(null);
  return new Promise(resolve => {
    const answer = (grant: UnlockGrant<{ teacher_id: string }> | null) => {
      target.removeEventListener('message', onMessage);
      clearTimeout(timer);
      resolve(grant);
    };
    const onMessage = (event: MessageEvent) => {
      if (event.origin !== origin || event.source !== opener || !isGrant(event.data)) return;
      answer({ dek: event.data.dek, teacher: event.data.teacher });
    };
    const timer = setTimeout(() => answer(null), waitMs);
    target.addEventListener('message', onMessage);
    opener.postMessage({ type: REQUEST }, origin);
  });
}

let screenWindow: Window | null = null;

/** The latest big-screen window that this window opened: the only one that gets an answer. */
export function rememberScreenWindow(opened: Window | null): void {
  if (opened) screenWindow = opened;
}

/**
 * Opening the big screen again only brings its window to the front, locked as it may be by now: this
 * makes it ask again. A window that is just opening asks by itself.
 */
export function offerUnlock(opened: Window): void {
  opened.postMessage({ type: OFFER }, window.origin);
}

export function isUnlockOffer({ origin, data }: MessageEvent): boolean {
  return origin === window.origin && data?.type === OFFER;
}

/** Answers from now on; gives the function that stops it. */
export function answerUnlockRequests(
  currentUnlock: () => UnlockGrant | null,
  target: Window,
): () => void {
  const { origin } = target;
  const onMessage = (event: MessageEvent) => {
    if (event.origin !== origin || event.data?.type !== REQUEST) return;
    if (!screenWindow || event.source !== screenWindow) return;
    const grant = currentUnlock();
    if (grant) screenWindow.postMessage({ type: GRANT, ...grant }, origin);
  };
  target.addEventListener('message', onMessage);
  return () => target.removeEventListener('message', onMessage);
}

function originOf(other: Window): string | null {
  try {
    return other.origin;
  } catch {
    return null;
  }
}

function isGrant(data: unknown): data is UnlockGrant<{ teacher_id: string }> {
  if (typeof data !== 'object' || data === null) return false;
  const { type, dek, teacher } = data as { type?: unknown; dek?: unknown; teacher?: unknown };
  return (
    type === GRANT &&
    // A key object of another window is no instance of this window's class.
    Object.prototype.toString.call(dek) === '[object CryptoKey]' &&
    typeof teacher === 'object' &&
    teacher !== null
  );
}
