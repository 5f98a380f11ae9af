/*
 * Checks which statuses a phone accepts from another device and which it turns down as a whole.
 */
import { expect, test } from 'vitest';
import { parseGameStatus } from './game-status.ts';

/**
 * The valid base that the other cases change.
 */
const sound = {
  id: 'FLIP',
  phase: 'PLAY',
  progress: 1,
  track: 3,
  cue: null,
  board: { kind: 'PICK', labels: ['1', '2'], locked: [1] },
};

test('a phone takes over a sound status and nothing else that comes with it', () => {
  // The extra field is dropped, not refused.
  expect(parseGameStatus({ ...sound, names: ['Ada'] })).toEqual(sound);
  const notes = { ...sound, board: { kind: 'NOTES', mode: 'ZONES', count: 2 } };
  expect(parseGameStatus(notes)).toEqual(notes);
  // A status may lack its board altogether, which differs from a board that is null.
  const { board: _, ...withoutBoard } = sound;
  expect(parseGameStatus(withoutBoard)).toEqual(withoutBoard);
});

// Each row replaces a single field of the valid status, so that field alone must cause the
// refusal. "toString" is a name that plain objects inherit.
test.each([
  ['an unknown game', { id: 'toString' }],
  ['a phase of another game', { phase: 'SPIN' }],
  ['more rounds done than there are', { progress: 4 }],
  ['half a round', { progress: 0.5 }],
  ['a cue that is no text', { cue: 3 }],
  ['no board where one is named', { board: null }],
  ['an unknown board', { board: { kind: 'MAP' } }],
  ['notes without a number', { board: { kind: 'NOTES', mode: 'ZONES', count: -1 } }],
  ['65 cells', { board: { kind: 'PICK', labels: Array(65).fill('x'), locked: [] } }],
  ['a locked cell beyond the board', { board: { kind: 'PICK', labels: ['1', '2'], locked: [2] } }],
])('a phone refuses a status with %s', (_, fields) => {
  expect(parseGameStatus({ ...sound, ...fields })).toBeNull();
});
