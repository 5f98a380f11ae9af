import { messageOf } from '../../../base/message-of.ts';

export const WAIT_MS = 60_000;

/** The part of `window` that a pop-up is opened and heard through. */
export type PopupHost = Pick<Window, 'open' | 'addEventListener' | 'removeEventListener'>;

/**
 * A page of the connection helper, opened beside the application. A hosted application may not call
 * a plain address on the local network, but it may talk to a window that comes from there.
 */
export class HelperPopup {
  readonly base: string;
  readonly #host: PopupHost;
  #window: Window | null = null;
  #onMessage: (data: unknown) => void = () => {};
  #foreignOrigin: string | null = null;
  #greeting: ReturnType<typeof setInterval> | undefined;
  #wait: ReturnType<typeof setTimeout> | undefined;

  constructor(base: string, host: PopupHost = window) {
    this.base = base;
    this.#host = host;
  }

  /** False when the browser blocked it, as phones do unless it is called within the tap itself. */
  open(url: string, name: string, onMessage: (data: unknown) => void): boolean {
    this.#window = this.#host.open(url, name);
    if (!this.#window) return false;
    this.#onMessage = onMessage;
    this.#host.addEventListener('message', this.#listener);
    return true;
  }

  /** Gives the failure's text, or null. */
  post(message: object): string | null {
    try {
      this.#window?.postMessage(message, this.base);
      return null;
    } catch (error) {
      return messageOf(error);
    }
  }

  /** At once and then again and again: nothing tells when the page has loaded. */
  greet(send: () => void, everyMs: number): void {
    this.#greeting = setInterval(send, everyMs);
    send();
  }

  stopGreeting(): void {
    clearInterval(this.#greeting);
  }

  /** Replaces the wait before it. `onTimeout` gets what is known of the cause, to end its text with. */
  wait(onTimeout: (notes: string) => void): void {
    clearTimeout(this.#wait);
    this.#wait = setTimeout(() => {
      const closed = this.#window?.closed ? ' The helper page window was closed.' : '';
      const ignored = this.#foreignOrigin ? ` Ignored a message from ${this.#foreignOrigin}.` : '';
      onTimeout(closed + ignored);
    }, WAIT_MS);
  }

  stopTimers(): void {
    this.stopGreeting();
    clearTimeout(this.#wait);
  }

  stopListening(): void {
    this.#host.removeEventListener('message', this.#listener);
  }

  close(): void {
    this.#window?.close();
  }

  readonly #listener = ({ source, origin, data }: MessageEvent): void => {
    if (source !== this.#window) return;
    if (origin === this.base) this.#onMessage(data);
    else this.#foreignOrigin = origin;
  };
}
