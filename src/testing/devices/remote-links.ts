/*
 * Stands in for both kinds of link between devices: a relay that passes frames to its peer on a
 * timer, and WebRTC connections that a test moves from state to state by hand. Both keep what was
 * sent, so a test can inspect it.
 */
import { onTestFinished, vi } from 'vitest';
import { LinkTransport } from '../../data/devices/links/link-transport.ts';
import type { TransportState } from '../../rules/devices/remote/socket-link.ts';
import type { ClubStatus } from '../../rules/screen/club/club-status.ts';

export const aClubStatus = (fields: Partial<ClubStatus> = {}): ClubStatus => ({
  block: 'Storytelling',
  block_no: 2,
  blocks: 6,
  layout: 'SPLIT_STATION',
  step: 0,
  steps: 4,
  action: 'Next',
  dots: true,
  mask: 'SHOWN',
  quiet: false,
  black: false,
  next: 'Break',
  prompt: { lines: [{ adult: 'A1', text: 'Point to the word.' }], hidden: 0, two_adults: false },
  ...fields,
});

/** As Chromium describes a data channel. */
export const A_DESCRIPTION = [
  'v=0',
  'o=- 4611731400430051336 2 IN IP4 127.0.0.1',
  's=-',
  't=0 0',
  'a=group:BUNDLE 0',
  'm=application 9 UDP/DTLS/SCTP webrtc-datachannel',
  'c=IN IP4 0.0.0.0',
  'a=candidate:1467250027 1 udp 2122260223 192.168.43.7 46243 typ host generation 0 network-cost 10',
  'a=candidate:435653019 1 tcp 1518280447 192.168.43.7 9 typ host tcptype active',
  'a=ice-ufrag:Oyef',
  'a=ice-pwd:7jo/6JNxbOTuHnnqAIgXT+Bz',
  'a=ice-options:trickle',
  `a=fingerprint:sha-256 ${Array(32).fill('a7').join(':')}`,
  'a=setup:actpass',
  'a=mid:0',
  'a=sctp-port:5000',
  '',
].join('\r\n');

/** One end of a relay; a frame takes 10 ms to its `peer`. */
export class FakeRelay extends LinkTransport {
  readonly kind = 'ws';
  readonly maxFrameBytes = 4096;
  readonly sent: string[] = [];
  peer: FakeRelay | null = null;
  reason: string | null = null;

  readonly become = (state: TransportState) => this.emitState(state);
  readonly hear = (frame: string) => this.emitFrame(frame);

  open(): void {
    this.become('open');
  }

  close(): void {
    this.become('closed');
  }

  send(frame: string): boolean {
    // A relay without a peer still accepts frames; in other states nothing is noted or delivered.
    if (this.state !== 'open' && this.state !== 'no-peer') return false;
    this.sent.push(frame);
    // The receiver is fixed at sending, but its state is read on arrival. A peer that closes
    // within the 10 ms loses the frame, although `send` returned true.
    const { peer } = this;
    setTimeout(() => {
      // An arriving frame proves that somebody is at the other end, so the waiting peer opens
      // first. The next line reads the state again and delivers that same frame.
      if (peer?.state === 'no-peer') peer.become('open');
      if (peer?.state === 'open') peer.hear(frame);
    }, 10);
    return true;
  }
}

class FakeChannel extends EventTarget {
  readyState = 'connecting';
  readonly sent: string[] = [];

  send(frame: string): void {
    this.sent.push(frame);
  }

  close(): void {
    this.readyState = 'closed';
  }

  hear(data: string): void {
    this.dispatchEvent(new MessageEvent('message', { data }));
  }
}

/** Takes every description but "v=0", and connects when the test says so. */
export class FakePeerConnection extends EventTarget {
  readonly channel = new FakeChannel();
  /**
   * Gathering is finished and the description present from the start, so nothing has to wait for
   * candidates.
   */
  readonly iceGatheringState = 'complete';
  readonly localDescription = { sdp: A_DESCRIPTION };
  connectionState = 'new';

  readonly createDataChannel = () => this.channel;
  readonly createOffer = async () => ({});
  readonly createAnswer = async () => ({});
  readonly setLocalDescription = async () => undefined;

  async setRemoteDescription({ sdp }: { sdp: string }): Promise<void> {
    if (sdp === 'v=0') throw new Error('Failed to parse');
  }

  become(state: 'connected' | 'disconnected' | 'failed'): void {
    // The channel opens before the event goes out, so a listener that sends at once finds it
    // ready. Other states leave the channel as it is.
    if (state === 'connected') this.channel.readyState = 'open';
    this.connectionState = state;
    this.dispatchEvent(new Event('connectionstatechange'));
  }

  close(): void {
    // As in a browser, closing a connection oneself fires no state event.
    this.connectionState = 'closed';
  }
}

/** The connections made until the test ends, oldest first. */
export function fakeWebRtc(): FakePeerConnection[] {
  const made: FakePeerConnection[] = [];
  // Declared inside the function so that each call collects its connections in its own list.
  class Noted extends FakePeerConnection {
    constructor() {
      super();
      made.push(this);
    }
  }
  vi.stubGlobal('RTCPeerConnection', Noted);
  onTestFinished(() => void vi.unstubAllGlobals());
  return made;
}
