/*
 * Keeps one relay connection going over a chain of sockets. Calls, socket events and the retry
 * timer all become events for `#feed`, where `stepSocketLink` gives the next link state and at
 * most one effect, such as connecting or waiting to retry. One socket and one retry timer at most
 * are held at a time, and `#letGo` drops both before an effect is carried out. Incoming text is
 * split in `#receive` into the helper's control messages and frames for the listeners.
 */
import {
  fitsFrame,
  MAX_FRAME_BYTES,
  parseHelperControl,
} from '../../../rules/devices/remote/relay.ts';
import {
  type CloseReason,
  SOCKET_IDLE,
  type SocketEvent,
  stepSocketLink,
} from '../../../rules/devices/remote/socket-link.ts';
import { LinkTransport } from './link-transport.ts';

const SOCKET_OPEN = 1;
const SOCKET_CLOSED = 3;
const CLOSE_NORMAL = 1000;
/**
 * 1006 is the code browsers report for a connection lost without a close handshake. An error event
 * and a socket that could not be made carry no code, so they count as this.
 */
const BROKEN: SocketEvent = { type: 'SOCKET_CLOSED', code: 1006 };

export interface WsTransportOptions {
  readonly url: string;
  readonly openSocket?: (url: string) => WebSocket;
}

/** Through the connection helper's relay. It connects again by itself until the helper says no. */
export class WsTransport extends LinkTransport {
  readonly kind = 'ws';
  readonly maxFrameBytes = MAX_FRAME_BYTES;
  readonly #openSocket: () => WebSocket;
  #link = SOCKET_IDLE;
  #socket: WebSocket | null = null;
  #retryTimer: ReturnType<typeof setTimeout> | undefined;

  constructor({ url, openSocket = address => new WebSocket(address) }: WsTransportOptions) {
    super();
    this.#openSocket = () => openSocket(url);
  }

  get attempt(): number {
    return this.#link.attempt;
  }

  get reason(): CloseReason | null {
    return this.#link.reason;
  }

  open(): void {
    this.#feed({ type: 'OPEN' });
  }

  close(): void {
    this.#feed({ type: 'CLOSE' });
  }

  send(frame: string): boolean {
    try {
      if (this.#socket?.readyState !== SOCKET_OPEN || !fitsFrame(frame)) return false;
      this.#socket.send(frame);
      return true;
    } catch {
      return false;
    }
  }

  #feed(event: SocketEvent): void {
    const { link, effect } = stepSocketLink(this.#link, event);
    this.#link = link;
    if (effect) this.#letGo();
    if (effect?.type === 'CONNECT') this.#connect();
    if (effect?.type === 'WAIT') {
      this.#retryTimer = setTimeout(() => this.#feed({ type: 'RETRY' }), effect.ms);
    }
    // 'idle' is not announced, so `state` stays null on a link that was not used yet.
    if (link.state !== 'idle') this.emitState(link.state);
  }

  #connect(): void {
    try {
      const socket = this.#openSocket();
      socket.onopen = () => this.#feed({ type: 'SOCKET_OPEN' });
      socket.onclose = ({ code }) => this.#feed({ type: 'SOCKET_CLOSED', code });
      socket.onerror = () => this.#feed(BROKEN);
      socket.onmessage = ({ data }) => this.#receive(data);
      this.#socket = socket;
    } catch {
      // Later, so that listeners hear "connecting" before "retrying".
      void Promise.resolve().then(() => this.#feed(BROKEN));
    }
  }

  #receive(data: unknown): void {
    if (typeof data !== 'string') return;
    const control = parseHelperControl(data);
    if (control === 'no-screen') this.#feed({ type: 'NO_PEER' });
    if (control) return;
    // Fed first, so that the state is up to date (a frame ends 'no screen') when the frame
    // listeners run.
    this.#feed({ type: 'FRAME' });
    this.emitFrame(data);
  }

  /** The handlers come off first: a late event of this socket must not count against the next one. */
  #letGo(): void {
    clearTimeout(this.#retryTimer);
    const socket = this.#socket;
    this.#socket = null;
    if (!socket) return;
    socket.onopen = null;
    socket.onclose = null;
    socket.onerror = null;
    socket.onmessage = null;
    if (socket.readyState !== SOCKET_CLOSED) socket.close(CLOSE_NORMAL);
  }
}
