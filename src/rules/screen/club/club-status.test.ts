/*
 * Checks the exchange between the club screen and the phone in both directions: statuses and
 * commands must survive encoding and decoding, and malformed values must give null. Further tests
 * cover what a command does on a given screen, which prompt lines are held back and how step
 * positions are counted. One valid status and its encoded form serve as the base from which the
 * broken ones are made.
 */
import { expect, test } from 'vitest';
import { clubStepPosition } from './club-action.ts';
import {
  type ClubCommand,
  type ClubCommandState,
  type ClubScreenEffect,
  clubCommandEffect,
  decodeClubCommand,
  encodeClubCommand,
} from './club-command.ts';
import { buildClubPrompt } from './club-prompt.ts';
import { type ClubStatus, decodeClubStatus, encodeClubStatus } from './club-status.ts';

const STATUS: ClubStatus = {
  block: 'Groups, round 1',
  block_no: 2,
  blocks: 6,
  layout: 'SPLIT_STATION',
  step: 3,
  steps: 20,
  action: 'Cover or show',
  dots: false,
  mask: 'COVERED',
  quiet: false,
  black: true,
  next: null,
  prompt: {
    lines: [
      { adult: 'A1', text: 'Say the word.' },
      { adult: null, text: 'Wait.' },
    ],
    hidden: 1,
    two_adults: true,
  },
};
/**
 * Passing through JSON shows that the encoded form is plain data. It is also the valid base for
 * the cases below, each of which spoils one field.
 */
const SENT = JSON.parse(JSON.stringify(encodeClubStatus(STATUS)));

test('a status arrives as it was sent', () => {
  expect(decodeClubStatus(SENT)).toEqual(STATUS);
});

// The sizes sit just past the limits: 61 letters for a label of 60, block 100 of 99, 49 hidden
// lines of 48, 13 lines of 12, 401 letters of 400. `constructor` and `__proto__` check that names
// inherited by every object do not pass as codes. A field set to undefined is refused too,
// although null is allowed there.
test.each([
  { b: 'x'.repeat(61) },
  { b: '' },
  { bn: 100 },
  { ns: 1.5 },
  { a: undefined },
  { dt: 0 },
  { q: 'true' },
  { l: 'constructor' },
  { mk: '__proto__' },
  { mk: undefined },
  { p: [] },
  { p: { ...SENT.p, h: 49 } },
  { p: { ...SENT.p, ln: Array(13).fill(['A1', 'x']) } },
  { p: { ...SENT.p, ln: [['A4', 'x']] } },
  { p: { ...SENT.p, ln: [['A1', 'x'.repeat(401)]] } },
  { p: { ...SENT.p, ln: [['A1', 'x', 'y']] } },
])('a status with one field out of bounds is dropped whole (%#)', change => {
  expect(decodeClubStatus({ ...SENT, ...change })).toBeNull();
});

test.each<[ClubCommand, object]>([
  [
    { type: 'STEP', delta: -1 },
    { y: 'st', d: -1 },
  ],
  [
    { type: 'BLOCK', delta: 1 },
    { y: 'bl', d: 1 },
  ],
  [{ type: 'ACTION' }, { y: 'ac' }],
  [
    { type: 'DOTS', on: false },
    { y: 'do', o: false },
  ],
  [
    { type: 'MASK', on: true },
    { y: 'mk', o: true },
  ],
  [
    { type: 'QUIET', on: true },
    { y: 'qt', o: true },
  ],
  [
    { type: 'BLACK', on: false },
    { y: 'bk', o: false },
  ],
])('the command %o travels as %o', (command, sent) => {
  expect(encodeClubCommand(command)).toEqual(sent);
  // The extra field must be ignored, not make the command fail.
  expect(decodeClubCommand({ ...sent, other: 1 })).toEqual(command);
});

// A delta of 2 and a 1 in place of true are refused: values are not rounded or converted.
test.each([
  null,
  'st',
  { y: 'st', d: 2 },
  { y: 'qt', o: 1 },
  { y: 'constructor', o: true },
  { y: '__proto__', o: true },
])('%o is no command', value => {
  expect(decodeClubCommand(value)).toBeNull();
});

// Null means that the screen does nothing. That holds when the wanted state is already there, when
// the screen has no dots, when it is quiet or black during a step or block change, and when it is
// busy. Turning black on clears quiet in the same effect, so the two do not end up on together.
test.each<[ClubCommand, Partial<ClubCommandState>, ClubScreenEffect | null]>([
  [{ type: 'ACTION' }, {}, { do: 'KEY', key: ' ' }],
  [{ type: 'DOTS', on: true }, { dots: true }, null],
  [{ type: 'DOTS', on: false }, { dots: true }, { do: 'KEY', key: 'h' }],
  [{ type: 'DOTS', on: true }, {}, null],
  [{ type: 'MASK', on: true }, { mask: 'COVERED' }, null],
  [{ type: 'MASK', on: true }, { mask: 'SHOWN' }, { do: 'KEY', key: 'm' }],
  [{ type: 'STEP', delta: 1 }, { quiet: true }, null],
  [{ type: 'BLOCK', delta: 1 }, { black: true }, null],
  [{ type: 'BLACK', on: true }, { quiet: true }, { do: 'SCREEN', quiet: false, black: true }],
  [{ type: 'QUIET', on: false }, { black: true }, null],
  [{ type: 'QUIET', on: true }, { busy: true }, null],
])('%o on a screen with %o does %o', (command, state, effect) => {
  // Each case names only the fields that differ from this idle screen.
  const plain = { quiet: false, black: false, dots: null, mask: null, busy: false };
  expect(clubCommandEffect(command, { ...plain, ...state })).toEqual(effect);
});

test('a line that names a child is held back, whatever its marks and case', () => {
  const cards = [
    { adult: 'A1', text: 'Help ADA with the cards.' },
    { adult: 'A2', text: 'Take the Ugo group to a table.', also: 'Sit with chidi’s pair.' },
    { adult: 'A3', text: 'Adapt the pace.', also: 'Walk round.' },
    { adult: null, text: '  ' },
  ] as const;
  // Two texts are held back: the first card's, and the second card's `also`, which differs from
  // the listed name in marks and case. "Adapt" stays, since only its first letters match a name.
  // The blank text disappears without being counted in `hidden`.
  expect(buildClubPrompt(cards, true, ['Ada Obi', 'Chídí', 'Ugo A.'])).toEqual({
    lines: [
      { adult: 'A2', text: 'Take the Ugo group to a table.' },
      { adult: 'A3', text: 'Adapt the pace.' },
      { adult: 'A3', text: 'No A3 today: Walk round.' },
    ],
    hidden: 2,
    two_adults: true,
  });
});

// Lines beyond the twelfth are cut without counting as hidden. The decoder then proves that the
// shortened texts fit too.
test('a prompt stays within what a phone accepts', () => {
  const prompt = buildClubPrompt(Array(14).fill({ adult: 'A1', text: 'x'.repeat(500) }), false, []);
  expect(prompt).toMatchObject({ lines: { length: 12 }, hidden: 0 });
  expect(decodeClubStatus(encodeClubStatus({ ...STATUS, prompt }))).not.toBeNull();
});

test('a position counts through all parts and stays inside them', () => {
  // The first part has 4 steps, so position 2 in the second gives 4 + 2 = 6. In the next case
  // position 9 is held at 3, the last of 4 steps, which gives 3 + 0 + 3 = 6 of 7.
  expect(clubStepPosition([4, 5], 1, 2)).toEqual({ step: 6, steps: 9 });
  expect(clubStepPosition([3, 0, 4], 2, 9)).toEqual({ step: 6, steps: 7 });
  expect(clubStepPosition([], 0, 0)).toEqual({ step: 0, steps: 0 });
});
