import type { TransportState } from '../../../rules/devices/remote/socket-link.ts';

export type TransportKind = 'ws' | 'broadcast' | 'webrtc';

/** Carries frames between one phone and one big screen. Once closed it is thrown away. */
export abstract class LinkTransport {
  abstract readonly kind: TransportKind;
  /** In UTF-8 bytes; null without a limit. */
  abstract readonly maxFrameBytes: number | null;
  readonly #frameListeners = new Set<(frame: string) => void>();
  readonly #stateListeners = new Set<(state: TransportState) => void>();
  #state: TransportState | null = null;

  abstract open(): void;
  /** Whether the frame was handed on. */
  abstract send(frame: string): boolean;
  abstract close(): void;

  /** Null until the first change. */
  get state(): TransportState | null {
    return this.#state;
  }

  onFrame(listener: (frame: string) => void): () => void {
    this.#frameListeners.add(listener);
    return () => void this.#frameListeners.delete(listener);
  }

  onState(listener: (state: TransportState) => void): () => void {
    this.#stateListeners.add(listener);
    return () => void this.#stateListeners.delete(listener);
  }

  protected emitFrame(frame: string): void {
    for (const listener of [...this.#frameListeners]) listener(frame);
  }

  protected emitState(state: TransportState): void {
    if (state === this.#state) return;
    this.#state = state;
    for (const listener of [...this.#stateListeners]) listener(state);
  }
}
