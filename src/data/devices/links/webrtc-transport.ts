import { LinkTransport } from './link-transport.ts';

const CHANNEL_LABEL = 'qv-remote';
const ICE_WAIT_MS = 4000;

/** Straight between two devices of one network. No server helps: all candidates travel in the codes. */
export class WebRtcTransport extends LinkTransport {
  readonly kind = 'webrtc';
  readonly maxFrameBytes = null;
  protected readonly connection = new RTCPeerConnection({ iceServers: [] });
  readonly #listening = new AbortController();
  readonly #iceListeners = new Set<() => void>();
  #channel: RTCDataChannel | null = null;

  constructor() {
    super();
    this.listen(this.connection, 'iceconnectionstatechange', () => {
      if (this.connection.iceConnectionState !== 'failed') return;
      for (const listener of [...this.#iceListeners]) listener();
    });
    // Also before there is a channel: a phone that is never reached gets none.
    this.listen(this.connection, 'connectionstatechange', () => this.#followConnection());
  }

  get hasChannel(): boolean {
    return this.#channel !== null;
  }

  open(): void {
    if (this.state === null) this.emitState('connecting');
  }

  onIceFailed(listener: () => void): () => void {
    this.#iceListeners.add(listener);
    return () => void this.#iceListeners.delete(listener);
  }

  attach(channel: RTCDataChannel): void {
    this.#channel = channel;
    this.listen(channel, 'open', () => this.#announceIfOpen());
    this.listen(channel, 'close', () => this.emitState('closed'));
    this.listen<MessageEvent>(channel, 'message', ({ data }) => {
      if (typeof data === 'string') this.emitFrame(data);
    });
    queueMicrotask(() => this.#announceIfOpen());
  }

  send(frame: string): boolean {
    try {
      if (this.#channel?.readyState !== 'open') return false;
      this.#channel.send(frame);
      return true;
    } catch {
      return false;
    }
  }

  close(): void {
    this.#listening.abort();
    this.#iceListeners.clear();
    this.#channel?.close();
    this.connection.close();
    this.emitState('closed');
  }

  /** Until the transport is closed. */
  protected listen<Heard extends Event>(
    target: EventTarget,
    type: string,
    listener: (event: Heard) => void,
  ): void {
    target.addEventListener(type, listener as EventListener, { signal: this.#listening.signal });
  }

  #followConnection(): void {
    const now = this.connection.connectionState;
    if (now === 'connected') this.#announceIfOpen();
    if (now === 'disconnected') this.emitState('retrying');
    if (now === 'failed' || now === 'closed') this.emitState('closed');
  }

  #announceIfOpen(): void {
    if (this.#channel?.readyState === 'open') this.emitState('open');
  }
}

/** The big screen's end. */
export class RtcOfferer extends WebRtcTransport {
  constructor() {
    super();
    this.attach(this.connection.createDataChannel(CHANNEL_LABEL));
  }

  /**
   * Any phone may have read the code before the one that pairs. If phones began the handshake, this end would
   * keep the first one's greeting, and then refuse the right phone for it. So this end begins.
   */
  async offer(): Promise<string> {
    await this.connection.setLocalDescription(await this.connection.createOffer());
    const sdp = await waitForIce(this.connection);
    return sdp.replace('a=setup:actpass', 'a=setup:active');
  }

  accept(sdp: string): Promise<void> {
    return this.connection.setRemoteDescription({ type: 'answer', sdp });
  }
}

/** The phone's end. */
export class RtcAnswerer extends WebRtcTransport {
  constructor() {
    super();
    this.listen<RTCDataChannelEvent>(this.connection, 'datachannel', ({ channel }) => {
      if (!this.hasChannel) this.attach(channel);
    });
  }

  async answer(sdp: string): Promise<string> {
    await this.connection.setRemoteDescription({ type: 'offer', sdp });
    await this.connection.setLocalDescription(await this.connection.createAnswer());
    return waitForIce(this.connection);
  }
}

/** The local description with the candidates found in time: on some networks gathering never ends. */
export function waitForIce(
  connection: RTCPeerConnection,
  timeoutMs = ICE_WAIT_MS,
): Promise<string> {
  return new Promise(resolve => {
    const timer = setTimeout(finish, timeoutMs);
    function finish(): void {
      clearTimeout(timer);
      connection.removeEventListener('icegatheringstatechange', finishIfComplete);
      resolve(connection.localDescription?.sdp ?? '');
    }
    function finishIfComplete(): void {
      if (connection.iceGatheringState === 'complete') finish();
    }
    connection.addEventListener('icegatheringstatechange', finishIfComplete);
    finishIfComplete();
  });
}
