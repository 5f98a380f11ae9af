/*
 * Holds the built-in record of each game type: its name, its rules for adults and its starting
 * settings. Each entry is made by `game`, which derives the board from the id and gives all games
 * the same stars and rounds. The functions in game-types.ts lay a club's stored changes over these
 * records and fall back to them for unreadable fields.
 */
import { GAME_KIND_NAMES, gameKindOf } from '../course/games/club-game/club-game-board.ts';
import type { GameType, GameTypeId } from '../course/games/club-game/game-type-record.ts';

/**
 * The Record type makes a missing game a compile error, but nothing checks that an entry's key and
 * its first argument agree. A new text here does not reach a club that has already changed that
 * game, since the stored override holds a full copy, rules included.
 */
export const GAME_TYPE_DEFAULTS: Readonly<Record<GameTypeId, GameType>> = {
  BINGO_3X3: game(
    'BINGO_3X3',
    GAME_KIND_NAMES.BINGO,
    'Nine squares, each with a word for every level. Press Space to spin: one square lights up and each level reads its own word. When the class has read it right, press Space again to tick the square. Three ticks in a line is Bingo! You can also tap a square a child calls out.',
  ),
  REAL_OR_ALIEN: game(
    'REAL_OR_ALIEN',
    GAME_KIND_NAMES.REAL_OR_ALIEN,
    'Each card has one word for every level. Children read their word, then show thumbs up for a real word or thumbs down for an alien word. Press Space to reveal the answer, then Space again for the next card.',
  ),
  STAND_UP: game(
    'STAND_UP',
    'Stand up',
    'Each card has one word for every level. Children stand up when their level’s word is read. Press Space to tick the card, then Space again for the next card.',
  ),
  STAND_OR_SQUAT: game(
    'STAND_OR_SQUAT',
    'Stand or squat',
    'Read the card word by word: children stand for one kind of word and squat for the other, as the lesson says. Space ticks the card, then moves on.',
  ),
  WORD_CHAIN_SPINNER: game(
    'WORD_CHAIN_SPINNER',
    'Word chain spinner',
    'Each card gives a word for every level. Spin the chain: read the word, change one sound to make the next. Space ticks the card, then moves on.',
  ),
  TRICKY_WORD_BOMB: game(
    'TRICKY_WORD_BOMB',
    'Tricky word bomb',
    'Each card has a word for every level. Read it fast before the “bomb”: the whole class says the word together. Space ticks the card, then moves on.',
  ),
  SOUND_TRAIL_42: game(
    'SOUND_TRAIL_42',
    'Sound trail',
    'Each card has a word for every level. Children point to and say the sounds in their word along the trail. Space ticks the card, then moves on.',
  ),
  COPY_MY_VOICE: game(
    'COPY_MY_VOICE',
    'Copy my voice',
    'Say the word in a voice (high, low, slow, whisper) and the class copies it. Each level reads its own word. Space ticks the card, then moves on.',
  ),
  JUMP_LEFT_RIGHT: game(
    'JUMP_LEFT_RIGHT',
    'Jump left or right',
    'Each card has a pair of words. Say one: children jump left for the first word and right for the second. Space ticks the card, then moves on.',
  ),
};

/**
 * Runs while the table above is being built, which works because function declarations are
 * hoisted; a const arrow function in this place would throw on load.
 */
function game(id: GameTypeId, name: string, rules: string): GameType {
  // With `rounds` null, `trimGameRounds` leaves a lesson's cards uncut.
  return { id, name, board: gameKindOf(id), rules, stars: true, rounds: null };
}
