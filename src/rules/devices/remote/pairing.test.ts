/*
 * Plays lists of events through stepPairing and checks where the link ends, which answers are
 * refused and how many nonces are remembered. The cases extend two histories, PAIRED and LOST. The
 * loss is at 0 ms, so the now_ms of a later event is also the time since the loss.
 */
import { expect, test } from 'vitest';
import { PAIRING_IDLE, type PairingEvent, stepPairing } from './pairing.ts';

const offer = (nonce: string, now_ms = 0): PairingEvent => ({ type: 'OFFER', nonce, now_ms });
const answer = (nonce: string, phone: string, now_ms = 0): PairingEvent => ({
  type: 'ANSWER',
  nonce,
  phone,
  now_ms,
});
const cancel = (now_ms: number): PairingEvent => ({ type: 'CANCEL', now_ms });
/**
 * Folds the events from PAIRING_IDLE; a refusal on the way is dropped and the link stays as it
 * was.
 */
const after = (events: PairingEvent[]) =>
  events.reduce((link, event) => stepPairing(link, event).link, PAIRING_IDLE);

const PAIRED: PairingEvent[] = [offer('n1'), answer('n1', 'mine'), { type: 'OPEN' }];
const LOST: PairingEvent[] = [...PAIRED, { type: 'CLOSED', now_ms: 0 }];

// At 300_001 ms the window is just over, so a new phone gets in and a cancel forgets the old one.
test.each<[string, PairingEvent[], string, string | null]>([
  ['a lost channel comes back', [...LOST, { type: 'OPEN' }], 'CONNECTED', 'mine'],
  ['the lost phone answers', [...LOST, offer('n2'), answer('n2', 'mine')], 'CONNECTING', 'mine'],
  ['the window ends', [...LOST, offer('n2'), answer('n2', 'new', 300_001)], 'CONNECTING', 'new'],
  ['an offer forgets a connected phone', [...PAIRED, offer('n2')], 'PAIRING', null],
  ['a cancel inside the window', [...LOST, offer('n2'), cancel(120_000)], 'LOST', 'mine'],
  ['a cancel after it', [...LOST, offer('n2'), cancel(300_001)], 'IDLE', null],
  ['a cancel while connected', [...PAIRED, cancel(0)], 'CONNECTED', 'mine'],
  ['an open channel without an answer', [offer('n1'), { type: 'OPEN' }], 'PAIRING', null],
])('%s', (_, events, phase, phone) => {
  expect(after(events)).toMatchObject({ phase, phone });
});

// 300_000 ms is the last moment at which another phone is refused. The last row shows that a
// cancel and a new offer do not give up the lost phone's place.
test.each<[string, PairingEvent[], PairingEvent]>([
  ['NOT_PAIRING', PAIRED, answer('n1', 'mine')],
  ['USED', [...PAIRED, { type: 'FORGET' }, offer('n2')], answer('n1', 'mine')],
  ['USED', PAIRED, { type: 'ANSWERED', nonce: 'n1' }],
  ['WRONG_CODE', [offer('n1'), offer('n2')], answer('n1', 'mine')],
  ['OTHER_PHONE', [...LOST, offer('n2')], answer('n2', 'other', 300_000)],
  ['OTHER_PHONE', [...LOST, offer('n2'), cancel(9), offer('n3')], answer('n3', 'other')],
])('%s leaves the link as it was', (refusal, before, event) => {
  const link = after(before);
  const step = stepPairing(link, event);
  expect(step.refusal).toBe(refusal);
  // Asks for the same object, not an equal copy.
  expect(step.link).toBe(link);
});

test('the twenty newest nonces are kept', () => {
  // n0 to n20 are 21 nonces, so n0 falls out.
  const nonces = Array.from({ length: 21 }, (_, n) => `n${n}`);
  expect(after(nonces.map(nonce => ({ type: 'ANSWERED', nonce }))).used).toEqual(nonces.slice(1));
});
