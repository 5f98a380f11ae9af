import { HelperPopup, type PopupHost } from '../../data/devices/popups/helper-popup.ts';

export const HELPER_BASE = 'http://192.168.1.20:8765';

export type Posted = { t: string } & Record<string, unknown>;

/** Stands in for the browser between the application and a page of the helper. */
export class FakePopup {
  isBlocked = false;
  /** What the application has posted to the page. */
  readonly posted: Posted[] = [];
  onPost: (message: Posted) => void = () => {};
  readonly #listeners = new Set<(event: object) => void>();

  readonly window = {
    closed: false,
    close: () => {
      this.window.closed = true;
    },
    postMessage: (message: Posted, origin: string) => {
      if (origin !== HELPER_BASE) throw new Error(`Posted to ${origin}`);
      this.posted.push(message);
      this.onPost(message);
    },
  };

  readonly popup = new HelperPopup(HELPER_BASE, {
    open: () => (this.isBlocked ? null : this.window),
    addEventListener: (_: string, listener: () => void) => this.#listeners.add(listener),
    removeEventListener: (_: string, listener: () => void) => this.#listeners.delete(listener),
  } as unknown as PopupHost);

  /** A message to the application. */
  answer(data: object, origin = HELPER_BASE, source: object = this.window): void {
    for (const listener of [...this.#listeners]) listener({ data, origin, source });
  }
}
