import { signal } from '@preact/signals';
import type { LinkTransport, TransportKind } from '../../data/devices/links/link-transport.ts';
import {
  PAIRING_IDLE,
  type PairingEvent,
  type PairingRefusal,
  stepPairing,
} from '../../rules/devices/remote/pairing.ts';
import type { RemoteScreen } from '../../rules/devices/remote/remote-frame.ts';
import type { TransportState } from '../../rules/devices/remote/socket-link.ts';

/** What the big screen and the phone both keep of their link: its state, and one transport at a time. */
export abstract class LinkEnd {
  readonly link = signal(PAIRING_IDLE);
  readonly screen = signal<RemoteScreen>('lesson');
  readonly transport = signal<TransportKind | null>(null);
  protected wired: LinkTransport | null = null;
  #stopListening: (() => void)[] = [];

  protected abstract onState(state: TransportState): void;
  protected abstract onFrame(text: string): void;

  /** The helper or the demo channel: there, the other end can change while the transport stays. */
  protected get isRelay(): boolean {
    return this.wired !== null && this.wired.kind !== 'webrtc';
  }

  protected step(event: PairingEvent): PairingRefusal | null {
    const { link, refusal } = stepPairing(this.link.peek(), event);
    this.link.value = link;
    return refusal;
  }

  protected wire(transport: LinkTransport): void {
    this.wired = transport;
    this.transport.value = transport.kind;
    this.#stopListening = [
      transport.onState(state => this.onState(state)),
      transport.onFrame(text => this.onFrame(text)),
    ];
  }

  /** Stops listening first: a close of our own is no loss. */
  protected closeTransport(): void {
    for (const stop of this.#stopListening.splice(0)) stop();
    this.wired?.close();
    this.wired = null;
    this.transport.value = null;
  }
}
