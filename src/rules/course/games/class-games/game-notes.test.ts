/*
 * Checks how typed notes are sorted into zones, limited, and kept apart by round. The notes go
 * through addGameNote one after another, as in a lesson. A refused note must return the very same
 * state object, which is why those checks use toBe.
 */
import { expect, test } from 'vitest';
import { GAME_BOARDS } from '../boards/game-boards.ts';
import { type ClassGameState, goToRound, newClassGame } from './class-game-play.ts';
import type { GameRound } from './class-game-rounds.ts';
import { addGameNote, guessNoteZone, removeLastNote, roundNotes } from './game-notes.ts';

const mindMap: GameRound = { game: 'MIND_MAP', theme: GAME_BOARDS.themes[0]! };
const next: GameRound = {
  game: 'CORRECT_NEXT',
  mode: 'NEXT',
  story_id: 'share-corn',
  title: 'Ada Shares Her Corn',
  picture: '',
  story: [],
  prompt: { igbo: '', en: '' },
};
const game = newClassGame('MIND_MAP', 1);

/**
 * Feeds each text into the state that the one before it left.
 */
const type = (state: ClassGameState, texts: string[], round: GameRound = mindMap) =>
  texts.reduce((noted, text) => addGameNote(noted, round, text), state);

// One row is 91 characters long, one more than a sentence may have, and so counts as a paragraph
// without any full stop.
test.each([
  ['c a t', 'SPELLING'],
  ['c-a-t!', 'SPELLING'],
  ['ụ, l, ọ', 'SPELLING'],
  ['rain', 'WORD'],
  ['cold water', 'WORD'],
  ['Stop!', 'SENTENCE'],
  ['We drink water', 'SENTENCE'],
  ['It rains. We run.', 'PARAGRAPH'],
  ['x'.repeat(91), 'PARAGRAPH'],
])('"%s" belongs to the zone %s', (text, zone) => {
  expect(guessNoteZone(text)).toBe(zone);
});

test('a typed note is tidied, and an empty one is none', () => {
  // The second text is only white space and leaves no note.
  const noted = type(game, [' cold\n\t water\u0007 ', ' \n ']);
  expect(noted.notes).toEqual([{ round: 0, zone: 'WORD', text: 'cold water' }]);
});

test('a full zone and a text that is too long take no more', () => {
  // Digits are no letters, so these count as words and fill that zone's eight places.
  const full = type(game, ['1', '2', '3', '4', '5', '6', '7', '8']);
  expect(type(full, ['9'])).toBe(full);
  // 241 characters are one too many even for a paragraph.
  expect(type(full, ['x'.repeat(241)])).toBe(full);
  // A given zone overrides the guess, so "wet" lands among the sentences, where there is room.
  expect(addGameNote(full, mindMap, 'wet', 'SENTENCE').notes).toHaveLength(9);
});

test('the class writes six lines after a story', () => {
  const lines = ['One.', 'Two.', 'Three.', 'Four.', 'Five.', 'Six.'];
  // Lines after a story have their own limit of six, not the three of the sentence zone.
  const written = type(newClassGame('CORRECT_NEXT', 1), lines, next);
  expect(roundNotes(written).map(({ text }) => text)).toEqual(lines);
  expect(type(written, ['Seven.'], next)).toBe(written);
});

test('each round keeps its own notes, and only its own last one is taken back', () => {
  const second = goToRound(type(game, ['wet']), 1);
  expect(roundNotes(second)).toEqual([]);
  // The only note belongs to round 0, so round 1 has nothing to take back.
  expect(removeLastNote(second)).toBe(second);
  const back = goToRound(removeLastNote(type(second, ['hot', 'dry'])), 0);
  // "dry" went from round 1, while "wet" from round 0 stayed.
  expect(back.notes?.map(({ text }) => text)).toEqual(['wet', 'hot']);
});
