/*
 * Checks how drills are built from packs and the catalogue, and how actions step their state. The
 * drills are made once at the top and shared, which works because `stepTrap` leaves the item alone
 * and returns either a new state or the one it was given. Where an action must do nothing, `toBe`
 * therefore asks for the very same object, not an equal one. Several tests read the real lists, so
 * an edit to those lists can change what is expected here.
 */
import { describe, expect, test } from 'vitest';
import { CONTRAST_PACKS } from './lists/contrast-packs.ts';
import { TRAP_CATALOGUE } from './lists/trap-catalogue.ts';
import {
  alertPairTrap,
  pairTraps,
  type TrapItem,
  trapItemsFor,
  wordAudioPath,
} from './trap-drills.ts';
import { quizPrompt, stepTrap, type TrapAction, trapMarks, trapState } from './trap-state.ts';

const pairsOf = (ids: string[], includeHeld?: boolean) =>
  pairTraps(ids, CONTRAST_PACKS, TRAP_CATALOGUE, includeHeld);
/**
 * Folds the actions over a fresh state, in the order given.
 */
const run = (item: TrapItem, ...actions: TrapAction[]) =>
  actions.reduce((state, action) => stepTrap(state, item, action), trapState(item));

const thinTin = alertPairTrap({ left: 'thin', right: 'tin' }, 'Which word?');
const [threeWords] = pairsOf(['pin-pen-pan']);
/**
 * `oo`, `no` and `hm` are here to be dropped: the catalogue has no entry for them.
 */
const everyDrill = trapItemsFor(
  { diphthongs: ['ai', 'oo'], clusters: ['spot', 'past', 'no'], stress: ['thank you', 'hm'] },
  TRAP_CATALOGUE,
);

describe('drills', () => {
  test('f and v wait for the club lead, whoever names them', () => {
    // `no-pack` names no pack and vanishes in both calls. `fan-van` has a `hold`, so it comes back
    // only when held drills are asked for, in its place in the list of names.
    const named = ['fan-van', 'no-pack', 'seat-sit'];
    expect(pairsOf(named).map(item => item.id)).toEqual(['seat-sit']);
    expect(pairsOf(named, true).map(item => item.id)).toEqual(['fan-van', 'seat-sit']);
  });

  test('a pack without an entry in the catalogue is a plain drill of its first word', () => {
    // With no pairs in the catalogue every fallback of `pairTraps` is used: target 0 and one null
    // for each word.
    const [plain] = pairTraps(['thin-tin'], CONTRAST_PACKS, { pairs: [] });
    expect(plain).toMatchObject({
      target: 0,
      cues: [null, null],
      sounds: [null, null],
      igbo: null,
    });
  });

  test('every contrast pack has its drill, with a cue and a sound for each word', () => {
    const items = pairsOf(
      CONTRAST_PACKS.map(pack => pack.id),
      true,
    );
    // Cues and sounds are matched to words by position, so the lengths have to agree.
    const wrong = items.filter(
      ({ igbo, cues, sounds, words }) =>
        !igbo || cues.length !== words.length || sounds.length !== words.length,
    );
    expect(items).toHaveLength(11);
    expect(wrong).toEqual([]);
  });

  test('a lesson names its glides, blends and beats; unknown names make no drill', () => {
    const { diphthongs, clusters, stress } = everyDrill;
    expect(diphthongs).toMatchObject([{ id: 'ai', from: 'e', to: 'i' }]);
    // `spot` loses its onset `sp`, and the brake then takes `t` off the remaining `ot`. `past` has
    // no onset, so only the last letter leaves the middle.
    expect(clusters).toMatchObject([
      { id: 'spot', onset: ['s', 'p'], middle: ['o'], stop: 't' },
      { id: 'past', onset: [], middle: ['p', 'a', 's'], stop: 't' },
    ]);
    expect(stress.map(item => item.words)).toEqual([
      [
        { syllables: [{ text: 'thank', stressed: true }], punct: '' },
        { syllables: [{ text: 'you', stressed: false }], punct: '' },
      ],
    ]);
    expect(trapItemsFor(null, TRAP_CATALOGUE)).toEqual({
      diphthongs: [],
      clusters: [],
      stress: [],
    });
  });
});

describe('a pair on the screen', () => {
  test('shows the word that was said, and moves on to the one that the class picks', () => {
    expect(trapMarks(thinTin, trapState(thinTin))).toEqual([null, null]);
    const shown = run(thinTin, { type: 'go' });
    expect(trapMarks(thinTin, shown)).toEqual(['TRAP', 'HEARD']);
    // Word 1 is the target and already shown as heard, so picking it returns the same state.
    expect(stepTrap(shown, thinTin, { type: 'pick', index: 1 })).toBe(shown);
    const picked = stepTrap(shown, thinTin, { type: 'pick', index: 0 });
    expect(trapMarks(thinTin, picked)).toEqual(['HEARD', 'TRAP']);
  });

  test('a quiz draws a word, hides it and shows it on go', () => {
    // The draw is floor(0.5 × 2) = 1, the second word, and any word but the first belongs to the
    // right hand.
    const quiz = run(thinTin, { type: 'quiz', rand: 0.5 });
    expect(quizPrompt(thinTin, quiz)).toEqual({ word: 'tin', hand: 'RIGHT' });
    expect(trapMarks(thinTin, quiz)).toEqual([null, null]);
    const answer = stepTrap(quiz, thinTin, { type: 'go' });
    expect(trapMarks(thinTin, answer)).toEqual(['TRAP', 'HEARD']);
    // `go` shows the answer but leaves the quiz on; a pick ends it, even a pick of the word
    // already shown.
    expect(stepTrap(answer, thinTin, { type: 'pick', index: 1 }).quiz).toBe(false);
  });
});

const [glide, blend, beat] = [
  everyDrill.diphthongs[0],
  everyDrill.clusters[0],
  everyDrill.stress[0],
];
// A share of 1 would draw index 2 of a two-word pair, one past its end, so the range excludes it.
// A quiz also needs exactly two words, one for each hand.
test.each<[string, TrapItem | undefined, TrapAction]>([
  ['a number that is no random share', thinTin, { type: 'quiz', rand: 1 }],
  ['a quiz over three words', threeWords, { type: 'quiz', rand: 0.2 }],
  ['a word that is not there', thinTin, { type: 'pick', index: 2 }],
  ['a pick on a glide', glide, { type: 'pick', index: 0 }],
  ['a quiz on a blend', blend, { type: 'quiz', rand: 0.2 }],
  ['go on a word with its beats', beat, { type: 'go' }],
  ['a reset of a fresh drill', thinTin, { type: 'reset' }],
])('%s changes nothing', (_, item, action) => {
  // A drill missing from the lists would be undefined here; throwing names the cause instead of
  // failing later inside `trapState`.
  if (!item) throw new Error('the drill is missing');
  const state = trapState(item);
  expect(stepTrap(state, item, action)).toBe(state);
});

test('a glide plays again and again until it is reset', () => {
  if (!glide) throw new Error('the glide is missing');
  const played = run(glide, { type: 'go' }, { type: 'go' });
  expect(played.runs).toBe(2);
  // After two runs the reset builds a new state, hence `toEqual` and not `toBe`.
  expect(stepTrap(played, glide, { type: 'reset' })).toEqual(trapState(glide));
});

test('a recorded word is found by its text', () => {
  // The text is lower-cased before it is encoded, so capitals do not matter.
  expect(wordAudioPath('Thank you')).toBe('audio/words/thank%20you.opus');
});
