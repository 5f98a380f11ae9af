/*
 * Tests the big screen's end of the link together with the phone's, without a network. The first
 * group joins both ends through fake relays, where a hello decides who is obeyed; the second uses
 * fake WebRTC peers and carries real encoded codes between the ends. Time is faked, so timeouts
 * and delayed frames happen just when `pass` moves the clock.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { deflateCodec } from '../../base/deflate.ts';
import { decodeLessonFrame, encodeLessonFrame } from '../../rules/devices/remote/lesson-frame.ts';
import { type PairingCode, readPairingCodeText } from '../../rules/devices/remote/pairing-code.ts';
import type { ClubStatus } from '../../rules/screen/club/club-status.ts';
import {
  A_DESCRIPTION,
  aClubStatus,
  FakeRelay,
  fakeWebRtc,
} from '../../testing/devices/remote-links.ts';
import { PhoneRemoteLink } from '../remote/phone-remote-link.ts';
import { RemotePhoneLink } from '../remote/remote-phone-link.ts';
import { PAIRING_STUCK_MS, ScreenLink } from './screen-link.ts';

const [MINE, OTHER] = ['aaaaaaaa', 'bbbbbbbb'];
const ACTION = encodeLessonFrame({ kind: 'club-cmd', cmd: { type: 'ACTION' } });
const hello = (phone: string) => encodeLessonFrame({ kind: 'hello', phone, screen: 'club' });
const pass = (ms: number) => vi.advanceTimersByTime(ms);

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * `status` reads `shown` at each call, so a test changes what the projector shows by assigning
 * `shown.status`. Null stands for a page that no phone steers.
 */
function aClubScreen() {
  const link = new ScreenLink();
  const shown = { status: aClubStatus() as ClubStatus | null };
  const command = vi.fn();
  link.attach({ kind: 'club', command, status: () => shown.status });
  return { link, shown, command, phase: () => link.link.value.phase };
}

describe('through a relay', () => {
  function aRoom() {
    const screen = aClubScreen();
    const seat = new FakeRelay();
    screen.link.connect(seat);
    /** A page that has just loaded on the phone of that id. */
    function join(id: string) {
      const [phone, relay] = [new PhoneRemoteLink(), new FakeRelay()];
      vi.spyOn(phone, 'phone', 'get').mockReturnValue(id);
      // A new page takes the seat's place, so the relay of the page before is closed. Both
      // directions must be joined before `connect`, or the first frames would reach nobody.
      seat.peer?.close();
      [seat.peer, relay.peer] = [relay, seat];
      phone.connect(relay);
      pass(100);
      return { phone, relay };
    }
    return { ...screen, seat, join };
  }

  test('only a phone that has said hello is obeyed, and only in the words of this screen', () => {
    const { seat, command, join } = aRoom();
    // Nobody has said hello yet, so this press must not count.
    seat.hear(ACTION);
    const { phone } = join(MINE);
    seat.hear(encodeLessonFrame({ kind: 'cmd', cmd: { type: 'DARK' } }));
    seat.hear('{"v":4,"t":"k","c":{"y":"st","d":2}}');
    phone.sendClub({ type: 'STEP', delta: 1 });
    pass(100);
    // The exact list shows that the early press, the lesson command and the hand-written frame
    // were all dropped.
    expect(command.mock.calls).toEqual([[{ type: 'STEP', delta: 1 }]]);
  });

  test('statuses and hellos do not chase each other', () => {
    const { seat, join } = aRoom();
    const { relay } = join(MINE);
    // Taken after `join` has settled. If a status drew a hello and the hello drew a status, these
    // counts would grow during the quiet minute.
    const counts = [seat.sent.length, relay.sent.length];
    pass(60_000);
    expect([seat.sent.length, relay.sent.length]).toEqual(counts);
  });

  // After a long sleep the status must be there within the 100 ms that `join` passes. A page
  // loaded again straight away is given 1500 ms more.
  test.each([
    { sleptMs: 60_000, waitsMs: 0 },
    { sleptMs: 0, waitsMs: 1500 },
  ])('a page loaded again after $sleptMs ms gets the status', ({ sleptMs, waitsMs }) => {
    const { join } = aRoom();
    join(MINE);
    pass(sleptMs);
    // The same phone id but a new object, which knows no status until the screen sends one.
    const { phone } = join(MINE);
    pass(waitsMs);
    expect(phone.club.value?.status).toEqual(aClubStatus());
  });

  test('a second phone takes the place of the first at once', () => {
    const { link, join } = aRoom();
    const first = join(MINE).phone;
    const second = join(OTHER).phone;
    // No time passes beyond that in `join`: the newer id holds the place and already has the
    // status, and the first phone's press is refused.
    expect([link.link.value.phone, second.club.value?.status]).toEqual([OTHER, aClubStatus()]);
    expect(first.sendClub({ type: 'ACTION' })).toBe(false);
  });

  test.each([aClubStatus(), null])('the screen comes back from a loss (%#)', status => {
    const { link, seat, shown, command, phase, join } = aRoom();
    const { phone, relay } = join(MINE);
    seat.become('retrying');
    relay.become('no-peer');
    pass(100);
    shown.status = status;
    seat.become('open');
    // The relay is open again, but the phone has not greeted since the loss. The press is ignored
    // and the phase stays LOST.
    seat.hear(ACTION);
    expect([phase(), command.mock.calls]).toEqual(['LOST', []]);
    pass(2000);
    // In the null case the screen has no status of its own to give, so this pushed one is what
    // brings the phone back.
    link.sendClubStatus(aClubStatus({ step: 3 }));
    pass(100);
    expect([phase(), phone.isConnected, phone.club.value?.status.step]).toEqual([
      'CONNECTED',
      true,
      3,
    ]);
  });

  test('quick presses all count, but those made in vain while the Wi-Fi stalls do not come later', () => {
    const { seat, command, join } = aRoom();
    const { phone, relay } = join(MINE);
    const press = () => phone.sendClub({ type: 'STEP', delta: 1 });
    // No time passes between these presses, so all three must survive being sent together.
    for (let tap = 0; tap < 3; tap += 1) press();
    pass(100);
    expect(command).toHaveBeenCalledTimes(3);

    const sentBefore = relay.sent.length;
    // Frames sent from here on are still recorded but reach no one, like a stalled network.
    relay.peer = null;
    for (let tap = 0; tap < 5; tap += 1) {
      press();
      pass(500);
    }
    expect(phone.isConnected).toBe(false);
    relay.peer = seat;
    // Delivers late everything sent during the stall. Five presses were made over 2500 ms, yet the
    // total is 4: the three from before and just one of the five.
    for (const frame of relay.sent.slice(sentBefore)) seat.hear(frame);
    pass(100);
    expect([phone.isConnected, command.mock.calls.length]).toEqual([true, 4]);
  });

  test('an older big screen, which is silent when a press changes no status, gets every press', () => {
    const older = new FakeRelay();
    const [phone, relay] = [new PhoneRemoteLink(), new FakeRelay()];
    const heard: string[] = [];
    // Minus infinity lets the very first hello be answered, however early it comes.
    let toldAt = Number.NEGATIVE_INFINITY;
    const hear = (frame: string) => {
      const message = decodeLessonFrame(frame);
      if (message?.kind === 'club-cmd') heard.push(message.cmd.type);
      // Answers a hello at most once in 1000 ms and says nothing to a press. The phone must not
      // take that silence for a loss, nor send a press twice.
      if (message?.kind !== 'hello' || performance.now() - toldAt < 1000) return;
      toldAt = performance.now();
      older.send(encodeLessonFrame({ kind: 'club-status', status: aClubStatus() }));
    };
    [older.peer, relay.peer] = [relay, Object.assign(older, { hear })];
    older.open();
    phone.connect(relay);
    pass(100);
    phone.sendClub({ type: 'ACTION' });
    phone.sendClub({ type: 'BLOCK', delta: 1 });
    pass(5000);
    expect([heard, phone.isConnected]).toEqual([['ACTION', 'BLOCK'], true]);
  });

  test('while the projector shows a page that no phone steers, the phone is not connected', () => {
    const { shown, join } = aRoom();
    const { phone } = join(MINE);
    shown.status = null;
    phone.sendClub({ type: 'ACTION' });
    pass(10_000);
    expect(phone.isConnected).toBe(false);
    // The test pushes no status, so the two ends have to find each other again by themselves
    // within 2000 ms.
    shown.status = aClubStatus();
    pass(2000);
    expect(phone.isConnected).toBe(true);
  });

  test('the phone of one big screen does not count as connected on the other', () => {
    const { link, join } = aRoom();
    join(MINE);
    // `ScreenPair` closes itself on this answer, so a club phone must not read as connected to the
    // lesson screen.
    expect([link.phaseOn('club'), link.phaseOn('lesson')]).toEqual(['CONNECTED', 'IDLE']);
  });

  test('cancel drops a waiting room, but not a connected phone', () => {
    const [waiting, paired] = [aRoom(), aRoom()];
    paired.join(MINE);
    for (const { link } of [waiting, paired]) link.cancel();
    expect([waiting.seat.state, waiting.phase()]).toEqual(['closed', 'IDLE']);
    expect([paired.seat.state, paired.phase()]).toEqual(['open', 'CONNECTED']);
  });
});

describe('by two codes', () => {
  async function codeOf(chunks: readonly string[] | null): Promise<PairingCode> {
    // Joins the chunks by line breaks, just as the text field under the QR code does, so the
    // pasted form of a code is tested too.
    const read = await readPairingCodeText(chunks!.join('\n'), deflateCodec);
    if (!read.ok) throw new Error(read.error);
    return read.code;
  }

  // The fake must stand before `pair`, which creates the peer. The answer repeats the offer's
  // nonce, by which the screen knows its own code; tests spoil one field at a time.
  async function anOffer() {
    const made = fakeWebRtc();
    const screen = aClubScreen();
    await screen.link.pair('session-1', 'club');
    const offer = await codeOf(screen.link.chunks.value);
    const { nonce } = offer;
    const answer = {
      kind: 'answer',
      screen: 'club',
      nonce,
      phone: MINE,
      sdp: A_DESCRIPTION,
    } as const;
    return { ...screen, made, peer: made[0]!, offer, answer };
  }

  // The code always names MINE, while `greeter` says hello on the channel. A different greeter
  // plays another phone that got hold of the connection.
  async function aPairedPhone(greeter = MINE) {
    const paired = await anOffer();
    await paired.link.answer(paired.answer);
    paired.peer.become('connected');
    paired.peer.channel.hear(hello(greeter));
    return paired;
  }

  test('wrong codes are named, and the right one counts once', async () => {
    const { link, offer, answer, phase } = await anOffer();
    expect(await link.answer(offer)).toMatch('That is a big-screen code.');
    expect(await link.answer({ ...answer, screen: 'lesson' })).toMatch('the other big screen');
    expect(await link.answer({ ...answer, nonce: OTHER })).toMatch('an older pairing code');
    // The three refusals before did not use up the offer. Once this answer is taken the phase has
    // moved on, so the same answer is refused afterwards.
    expect([await link.answer(answer), phase()]).toEqual([null, 'CONNECTING']);
    expect(await link.answer(answer)).toBe('Press "Pair a phone" first.');
  });

  test('the big screen begins the handshake: a phone that only read the code could spoil it', async () => {
    const { offer } = await anOffer();
    // In SDP, `active` means this end opens the DTLS handshake. Browsers' offers normally say
    // `actpass`, which leaves that choice to the answering end.
    expect(offer.sdp).toContain('a=setup:active');
  });

  test('a hello of another phone ends the channel, and the place is kept', async () => {
    const { link, peer, command } = await aPairedPhone(OTHER);
    peer.channel.hear(ACTION);
    // The place still belongs to the phone named in the code. The stranger was sent nothing, and
    // its press did not count.
    expect(link.link.value).toMatchObject({ phase: 'LOST', phone: MINE });
    expect([peer.connectionState, peer.channel.sent, command.mock.calls]).toEqual([
      'closed',
      [],
      [],
    ]);
  });

  test.each(['disconnected', 'failed'] as const)(
    'a phone that slept while the connection was %s needs no new hello',
    async gap => {
      const { peer, shown, command, phase } = await aPairedPhone();
      peer.become(gap);
      expect(phase()).toBe('LOST');
      shown.status = aClubStatus({ step: 3 });
      peer.become('connected');
      // Unlike a relay, a WebRTC connection cannot pass to another phone, so the press counts
      // without a hello. The status that changed during the gap is sent unasked.
      peer.channel.hear(ACTION);
      expect(peer.channel.sent.at(-1)).toContain('"n":3');
      expect(command).toHaveBeenCalledOnce();
    },
  );

  test.each(['silence', 'a failed connection', 'a refused answer'])('%s is stuck', async cause => {
    const { link, peer, answer } = await anOffer();
    const problem = await link.answer(
      cause === 'a refused answer' ? { ...answer, sdp: 'v=0' } : answer,
    );
    // A refused answer fails at once and returns its reason. The other two are accepted first, and
    // become stuck through the timeout or the failed connection.
    if (cause === 'a refused answer') expect(problem).toBe('Could not connect: Failed to parse');
    else expect(link.stuck.value).toBe(false);
    if (cause === 'silence') pass(PAIRING_STUCK_MS);
    if (cause === 'a failed connection') peer.become('failed');
    expect(link.stuck.value).toBe(true);
  });

  test('an offer that was replaced or cancelled while it was made never shows', async () => {
    const made = fakeWebRtc();
    const link = new ScreenLink();
    // Both calls start before either offer is finished, and the code on show must be that of the
    // later one.
    await Promise.all([link.pair('first'), link.pair('second')]);
    expect(await codeOf(link.chunks.value)).toMatchObject({ session_id: 'second' });
    await Promise.all([link.pair('third'), link.cancel()]);
    expect([link.chunks.value, link.link.value.phase]).toEqual([null, 'IDLE']);
    // The second peer was good, but is closed as well once the third pairing begins.
    expect(made.map(peer => peer.connectionState)).toEqual(['closed', 'closed', 'closed']);
  });

  test('a browser without WebRTC gives an error, and no phone counts as connected', async () => {
    const { link, phase } = await aPairedPhone();
    vi.stubGlobal('RTCPeerConnection', undefined);
    await link.pair(null);
    // The phone paired before must not stay connected when the new pairing cannot even start.
    expect([link.error.value, phase()]).toEqual([expect.any(String), 'IDLE']);
  });

  test('the phone answers an offer once, and a broken one not at all', async () => {
    const { link, offer, answer } = await anOffer();
    const phone = new RemotePhoneLink();
    expect(await phone.scanned(answer)).toMatch("That is a phone's code.");
    // Carries a nonce of its own, so the good offer below cannot be mistaken for one already used.
    expect(await phone.scanned({ ...offer, nonce: OTHER, sdp: 'v=0' })).toMatch('Could not read');
    expect(phone.link.value.phase).toBe('IDLE');
    expect(await phone.scanned(offer)).toBeNull();
    expect(await phone.scanned(offer)).toMatch('That code was already used.');
    // Closes the circle: the answer made by the phone's own code is read back and accepted by the
    // screen. Both ends then agree on the phone's id, and the session id has arrived with the
    // offer.
    expect(await link.answer(await codeOf(phone.chunks.value))).toBeNull();
    expect([link.link.value.phone, phone.sessionId.value]).toEqual([phone.phone, 'session-1']);
  });
});
