/*
 * Builds rounds for all six games, mostly from the real word list and boards, and checks them in
 * two ways. Some tests pin the exact result for a seed, so they fail when the order of the random
 * draws changes; others check a rule over 30 seeds. `content` is the common starting point, and a
 * test that needs another week, catalog or set of boards copies it with one field replaced.
 */
import { expect, test } from 'vitest';
import { PHONICS_LEXICON } from '../../words/lists/phonics-lexicon.ts';
import type { BankWord } from '../../words/week-words.ts';
import { GAME_BOARDS } from '../boards/game-boards.ts';
import { PICTURE_SHAPE_IDS } from '../boards/picture-shapes.ts';
import { GRID_LINES } from '../tic-tac-toe.ts';
import { CLASS_GAME_IDS, type ClassGameId } from './class-game-ids.ts';
import { type GameRound, gameDef, gameRounds } from './class-game-rounds.ts';
import { type ClassGameContent, soundsUpToPack } from './game-content.ts';

/**
 * A week whose new sounds are g and o. Several tests below expect exactly these two on the wheel
 * or in the grid.
 */
const content: ClassGameContent = {
  pack: { new_phonemes: ['g', 'o'], review_phonemes: [] },
  catalog: PHONICS_LEXICON,
  boards: GAME_BOARDS,
  pictured_words: PICTURE_SHAPE_IDS,
};
const withoutPack: ClassGameContent = { ...content, pack: null };

/**
 * Picks the one member of the union whose `game` is the id, so that tests can read its own fields.
 */
type RoundOf<Id extends ClassGameId> = Extract<GameRound, { game: Id }>;

function roundsOf<Id extends ClassGameId>(id: Id, seed: number, from = content): RoundOf<Id>[] {
  // The cast is not checked at run time; it holds as long as each game returns rounds with its own
  // id.
  return gameRounds({ id, seed }, from) as RoundOf<Id>[];
}

test.each(CLASS_GAME_IDS)('%s fills its track in a week with new sounds', id => {
  expect(gameRounds({ id, seed: 5 }, content)).toHaveLength(gameDef(id).track);
  // The rounds are built twice from scratch, so any draw that does not come from the seed would
  // show here.
  expect(gameRounds({ id, seed: 5 }, content)).toEqual(gameRounds({ id, seed: 5 }, content));
  expect(gameRounds({ id, seed: 5 }, content)).not.toEqual(gameRounds({ id, seed: 6 }, content));
});

test('without a phonics course the sound games rest and the others play', () => {
  const counts = CLASS_GAME_IDS.map(id => gameRounds({ id, seed: 5 }, withoutPack).length);
  // In the order of `CLASS_GAME_IDS`: the basket and the letter jump have no rounds without a
  // pack, and the other four still fill their tracks.
  expect(counts).toEqual([8, 0, 0, 3, 3, 5]);
});

test('seed 0 asks for the same words in the trap game everywhere', () => {
  const rounds = roundsOf('TRAP_BUSTER', 0, withoutPack).slice(0, 5);
  // `answer` counts from 0, but the teacher's cards count from 1, so answer 0 in the first row
  // reads as card 1.
  expect(rounds.map(({ cards, answer }) => [...cards, answer + 1])).toEqual([
    ['thin', 'tin', 1],
    ['dis', 'this', 2],
    ['fan', 'van', 2],
    ['sit', 'seat', 2],
    ['pen', 'pin', 1],
  ]);
  expect(gameDef('TRAP_BUSTER').teacherCue(rounds[0]!)).toBe(
    'Say “thin” (card 1). Tongue between the teeth for th; tongue behind the teeth for t.',
  );
});

test('three words in a pack make two pairs of neighbours', () => {
  const [pack] = PHONICS_LEXICON.contrast_packs.filter(({ words }) => words.length === 3);
  const onePack = { ...content, catalog: { contrast_packs: [pack!] } };
  // Sorting the two words makes a pair equal whichever card comes first. With pen in the middle of
  // the pack, pan and pin are no neighbours and must not meet.
  const pairs = roundsOf('TRAP_BUSTER', 3, onePack).map(({ cards }) => [...cards].sort().join());
  expect(new Set(pairs)).toEqual(new Set(['pen,pin', 'pan,pen']));
});

test('the wheel stops once on every slot and always has the new sounds', () => {
  for (let seed = 0; seed < 30; seed++) {
    const rounds = roundsOf('BASKET', seed);
    // The first round is enough, because all rounds of a basket game share one wheel.
    const wheel = rounds[0]!.wheel.map(({ id }) => id);
    expect(wheel).toEqual(expect.arrayContaining(['g', 'o']));
    // The check is turned round: the sounds of the course so far must contain everything on the
    // wheel, so no sound comes too early.
    expect(soundsUpToPack(content.pack)).toEqual(expect.arrayContaining(wheel));
    // The default sort compares as text, which is right here because the slots have one digit.
    expect(rounds.map(({ stop }) => stop).sort()).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);
  }
});

test('a short course fills the wheel by repeating its sounds', () => {
  const firstWeek = { ...content, pack: { new_phonemes: ['s', 'a'], review_phonemes: [] } };
  const wheel = roundsOf('BASKET', 0, firstWeek)[0]!.wheel.map(({ id }) => id);
  // Two sounds dealt in turn over eight slots give four of each.
  expect(wheel.sort()).toEqual(['a', 'a', 'a', 'a', 's', 's', 's', 's']);
});

// The seeds belong to these exact sounds and to the order of the draws. If either changes, a case
// may still pass without putting the second deal to the test.
test.each([
  { id: 'LETTER_JUMP', sounds: ['f', 'b'], seed: 885, rude: 'f u ck' },
  { id: 'LETTER_JUMP', sounds: ['c_k', 'e'], seed: 35, rude: 'p i ss' },
  { id: 'FLIP', sounds: ['s', 'a'], seed: 0, rude: 'a s s' },
  { id: 'BASKET', sounds: ['f', 'b'], seed: 1412, rude: 'f u c k' },
] as const)('$id deals the letters again when they read $rude', ({ id, sounds, seed, rude }) => {
  const week = { ...content, pack: { new_phonemes: sounds, review_phonemes: [] } };
  const read = roundsOf(id, seed, week).flatMap(round => {
    if (round.game === 'BASKET') {
      const around = round.wheel.map(({ grapheme }) => grapheme);
      // The wheel has no end, so it is read twice in a row; this also finds a word that starts in
      // slot 7 and goes on in slot 0.
      return [[...around, ...around].join(' ')];
    }
    if (round.game === 'LETTER_JUMP') {
      // A new deal moves the letters, so the target square has to be found afterwards and not
      // before.
      expect(round.grid[round.cell]).toBe(round.parts[round.target]);
      return linesOf(round.grid);
    }
    // Shells show no lines of letters, so they add nothing.
    return round.board === 'TIC_TAC_TOE' ? linesOf(round.cells) : [];
  });
  // Without this, a game that gave no rounds would pass the next check with an empty list.
  expect(read).not.toHaveLength(0);
  expect(read.filter(line => line.includes(rude))).toEqual([]);
});

/**
 * May stand below the test that uses it, since the test bodies run after the whole module has
 * loaded.
 */
const linesOf = (cells: readonly string[]) =>
  GRID_LINES.map(line => line.map(cell => cells[cell]).join(' '));

test('every jump leads to the square with the spelling that the teacher asks for', () => {
  for (let seed = 0; seed < 30; seed++) {
    const rounds = roundsOf('LETTER_JUMP', seed);
    for (const { grid, parts, target, cell } of rounds) {
      // All nine squares differ, so a spelling names one square.
      expect(new Set(grid).size).toBe(9);
      // Works with ids because g and o are spelled like their ids.
      expect(grid).toEqual(expect.arrayContaining(['g', 'o']));
      expect(grid[cell]).toBe(parts[target]);
    }
  }
});

test.each([
  { week: 'with few spellings', new_phonemes: ['c_k', 'e'], squares: 2 },
  { week: 'with enough', new_phonemes: ['g', 'o'], squares: 1 },
])(
  'in a week $week at most $squares squares spell the heard sound, and all count',
  ({ new_phonemes, squares }) => {
    const week = { ...content, pack: { new_phonemes, review_phonemes: [] } };
    // A box spells a sound when some word of the list has both at the same place. This is worked
    // out here from the word list, apart from the game's own code.
    const spells = (box: string, sound: string) =>
      PHONICS_LEXICON.words.some(({ phoneme_boxes, phoneme_ids }) =>
        phoneme_boxes.some((other, i) => other === box && phoneme_ids[i] === sound),
      );
    const right = Array.from({ length: 30 }, (_, seed) => roundsOf('LETTER_JUMP', seed, week))
      .flat()
      .map(({ grid, word, target, cell, alike }) => {
        // The sound comes from the word's entry at the target place, because one spelling can
        // stand for more than one sound.
        const sound = PHONICS_LEXICON.words.find(known => known.word === word)!.phoneme_ids[
          target
        ]!;
        const heard = grid.flatMap((box, i) => (spells(box, sound) ? [i] : []));
        // `alike` must hold all other squares that are also right, no more and no fewer, or a
        // child on a correct square would be told it is wrong.
        expect([cell, ...alike].sort()).toEqual(heard);
        return heard.length;
      });
    // Compares the highest count with `squares`, so the limit must be reached in some round and
    // not just kept.
    expect(Math.max(...right)).toBe(squares);
  },
);

test.each([
  { spellings: 9, rounds: 8 },
  { spellings: 8, rounds: 0 },
])('$spellings known spellings give $rounds jumps', ({ spellings, rounds }) => {
  // The three words have nine different letters between them, just enough for a grid of nine.
  const words = ['sat', 'pin', 'hem'].map(
    (word): BankWord => ({
      word,
      phoneme_boxes: [...word],
      phoneme_ids: [...word],
      blending_mode: 'SUCCESSIVE',
    }),
  );
  const [last, ...others] = [...words].reverse();
  // Drops the m of the last word, which leaves eight spellings. The game must then give no rounds
  // at all, not a grid with a gap or a repeat.
  const cut = { ...last!, phoneme_boxes: ['h', 'e'], phoneme_ids: ['h', 'e'] };
  const catalog = { words: spellings === 9 ? words : [...others, cut] };
  expect(roundsOf('LETTER_JUMP', 1, { ...content, catalog })).toHaveLength(rounds);
});

test('tic-tac-toe stands between two boards of shells', () => {
  const boards = (from: ClassGameContent) => roundsOf('FLIP', 2, from).map(({ board }) => board);
  expect(boards(content)).toEqual(['SHELLS', 'TIC_TAC_TOE', 'SHELLS']);
  // Without a pack the middle board falls back to shells, so the game keeps its three rounds.
  expect(boards(withoutPack)).toEqual(['SHELLS', 'SHELLS', 'SHELLS']);
});

test('the shells hide all picture words before one comes again', () => {
  // A word lies under two shells, so the set leaves six words a board.
  const [first, middle, last] = roundsOf('FLIP', 2, withoutPack).map(round =>
    round.board === 'SHELLS' ? [...new Set(round.cards.map(({ word }) => word.en))] : [],
  );
  const firstTwelve = new Set([...first!, ...last!]);
  expect(firstTwelve.size).toBe(12);
  // There are 16 picture words and the outer boards take 12, so the middle one gets the 4 that are
  // left and 2 that come again.
  expect(middle!.filter(word => firstTwelve.has(word))).toHaveLength(2);
});

test('the themes of a seed are the same everywhere', () => {
  // Pins the draw itself: a theme added or moved in the boards can change these lists too.
  const themes = (seed: number) => roundsOf('MIND_MAP', seed).map(({ theme }) => theme.id);
  expect(themes(0)).toEqual(['animals', 'home', 'market']);
  expect(themes(1)).toEqual(['school', 'food', 'animals']);
});

test('the class corrects four sentences of one story and then goes on with it', () => {
  const rounds = roundsOf('CORRECT_NEXT', 4);
  expect(rounds.map(({ mode }) => mode)).toEqual([
    'CORRECT',
    'CORRECT',
    'CORRECT',
    'CORRECT',
    'NEXT',
  ]);
  expect(new Set(rounds.map(({ story_id }) => story_id))).toEqual(new Set(['dez-helps']));
  // `wrong` is the place in `words`, counted from 0: “pen” stands where “hen” belongs.
  expect(rounds[0]).toMatchObject({
    words: ['The', 'pen', 'sat', 'on', 'her', 'nest.'],
    wrong: 1,
    right: 'hen',
  });
});

test('a story with a sentence that lacks its right word is left out', () => {
  const [first, ...others] = GAME_BOARDS.stories;
  const [sentence, ...sentences] = first!.sentences;
  // Just the first sentence is broken, since its new text no longer holds the right word, yet the
  // whole story has to go.
  const broken = { ...first!, sentences: [{ ...sentence!, text: 'Ada sings.' }, ...sentences] };
  const boards = { ...GAME_BOARDS, stories: [broken, ...others] };
  expect(roundsOf('CORRECT_NEXT', 0, { ...content, boards })[0]!.story_id).toBe(others[0]!.id);
  const none = { ...GAME_BOARDS, stories: [broken] };
  // With no usable story left the game gives no rounds instead of failing.
  expect(roundsOf('CORRECT_NEXT', 0, { ...content, boards: none })).toEqual([]);
});

test('the teacher hears what to say and do, and with one seed the same everywhere', () => {
  // The last three rounds are all there are for the two games with a track of 3, and for the story
  // game they include the closing one. `map` calls the cue detached from its game and with extra
  // arguments, so a cue function must not rely on `this` or take an optional second parameter.
  const cuesOf = (id: ClassGameId) =>
    gameRounds({ id, seed: 0 }, content).map(gameDef(id).teacherCue).slice(-3);
  // Pins the wording and the draws together, in the order of the games. A difference in words or
  // numbers that nobody meant to change points to a shifted random draw.
  expect(CLASS_GAME_IDS.map(cuesOf)).toMatchInlineSnapshot(`
    [
      [
        "Say “pan” (card 2). Three short vowels: mouth opens a little more each time.",
        "Say “get” (card 1). gate glides (ai); get stays short (e).",
        "Say “correct” (card 1). r: tongue does not touch; l: tongue touches the top of the mouth.",
      ],
      [
        "The wheel stops on “o”. Make a round mouth, draw a ring around it with one finger and say o, o, o.",
        "The wheel stops on “c k”. Knock one fist on your palm, as if you crack a palm kernel, once for each k.",
        "The wheel stops on “m”. Touch your closed lips with one finger and hum mmm.",
      ],
      [
        "Say “egg”. The first sound is “e” (top right square). Grid: a g e o n r i ss ck",
        "Say “hat”. The middle sound is “a” (top left square). Grid: a g e o n r i ss ck",
        "Say “peg”. The last sound is “g” (top centre square). Grid: a g e o n r i ss ck",
      ],
      [
        "Children call two shell numbers; flip them (↑ ↓ Enter, or click). Pairs: 5+10 pot = ite, 1+11 house = ụlọ, 2+4 book = akwụkwọ, 7+12 dog = nkịta, 6+8 cup = iko, 3+9 drum = ịgba.",
        "A child calls a number; the class reads the word together; flip it for the class (↑ ↓ Enter, or click). Then Dez takes a square.",
        "Children call two shell numbers; flip them (↑ ↓ Enter, or click). Pairs: 3+4 corn = ọka, 6+7 chair = oche, 8+12 moon = ọnwa, 2+10 hen = ọkụkọ, 1+11 egg = akwa, 5+9 goat = ewu.",
      ],
      [
        "Ask: what do you know about animals (Anụmanụ)? Type what children say (no names). Ideas: goat, hen, dog, run, eat, farm.",
        "Ask: what do you know about home (Ụlọ)? Type what children say (no names). Ideas: mother, sleep, door, help, family, sweep.",
        "Ask: what do you know about market (Ahịa)? Type what children say (no names). Ideas: buy, sell, money, tomato, busy, walk.",
      ],
      [
        "Wrong word: “hat” → “hot”. Children find it; click the word they call.",
        "Wrong word: “it” → “eat”. Children find it; click the word they call.",
        "Each group says one sentence: what happens next? Type it (no names). Space = our class page.",
      ],
    ]
  `);
});
