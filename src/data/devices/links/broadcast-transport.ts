/*
 * Passes frames between windows over one shared `BroadcastChannel`. Each frame leaves in an
 * envelope made from the room and the sender's role, and on arrival `openDemoEnvelope` gets this
 * end's own room and role and gives null for what is not meant for it. The channel field tells
 * whether the link is usable: `open` sets it, `close` clears it.
 */
import {
  DEMO_CHANNEL,
  demoEnvelope,
  openDemoEnvelope,
} from '../../../rules/devices/remote/demo-link.ts';
import { fitsFrame, type LinkRole, MAX_FRAME_BYTES } from '../../../rules/devices/remote/relay.ts';
import { LinkTransport } from './link-transport.ts';

export interface BroadcastTransportOptions {
  readonly role: LinkRole;
  readonly room?: string;
  readonly openChannel?: (name: string) => BroadcastChannel;
}

/** Between two windows of one device. It keeps the relay's limit, so that the demo behaves like it. */
export class BroadcastTransport extends LinkTransport {
  readonly kind = 'broadcast';
  readonly maxFrameBytes = MAX_FRAME_BYTES;
  readonly role: LinkRole;
  readonly room: string;
  readonly #openChannel: (name: string) => BroadcastChannel;
  #channel: BroadcastChannel | null = null;

  constructor({ role, room = 'demo', openChannel }: BroadcastTransportOptions) {
    super();
    this.role = role;
    this.room = room;
    this.#openChannel = openChannel ?? (name => new BroadcastChannel(name));
  }

  open(): void {
    // A closed transport keeps its state 'closed', so it can't be opened again.
    if (this.state !== null) return;
    this.#channel = this.#openChannel(DEMO_CHANNEL);
    this.#channel.onmessage = ({ data }) => {
      const frame = openDemoEnvelope(data, this.room, this.role);
      if (frame !== null) this.emitFrame(frame);
    };
    this.emitState('open');
  }

  send(frame: string): boolean {
    if (!this.#channel || !fitsFrame(frame)) return false;
    this.#channel.postMessage(demoEnvelope(this.room, this.role, frame));
    return true;
  }

  close(): void {
    if (!this.#channel) return;
    this.#channel.onmessage = null;
    this.#channel.close();
    // Cleared before the state goes out, so a listener that calls `send` gets false.
    this.#channel = null;
    this.emitState('closed');
  }
}
