/*
 * Checks the weekly lessons against the course data that they draw on. Two tests take all the
 * records together: one for the order of lessons and the make-up of their banks, one for the
 * wording of sounds that share a spelling. Two more run once per record: the first judges each
 * question by the lesson it names, through `isFair`, and the second checks lengths, word lists and
 * ids.
 */
import { describe, expect, test } from 'vitest';
import { soundsUpToPack } from '../../rules/course/games/class-games/game-content.ts';
import { LESSON_PHONICS } from '../../rules/course/weekly/lesson-phonics.ts';
import { unitIndex } from '../../rules/course/weekly/lesson-units.ts';
import { PHONICS_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { TRAP_CATALOGUE } from '../../rules/course/words/lists/trap-catalogue.ts';
import { pairTraps, trapItemsFor } from '../../rules/course/words/trap-drills.ts';
import { findWord } from '../../rules/course/words/week-words.ts';
import { normaliseWord, splitWords } from '../../rules/lessons/levels/sentences.ts';
import type { LessonRecord } from '../../rules/lessons/records/lesson-record.ts';
import type { QuizItem } from '../../rules/lessons/records/quiz-items.ts';
import { isSpacedItem } from '../../rules/lessons/records/quiz-sets.ts';
import { recordOf } from '../../testing/course/lesson-screen.ts';
import { BUNDLED_STORIES } from '../stories/bundled-stories.ts';
import { LESSON_RECORDS } from './lesson-records.ts';

/**
 * This order decides which of the six counts in a `BANKS` row belongs to which kind, so the rows
 * must change with it.
 */
const KINDS = [
  'SAY_SOUND',
  'PICK_PICTURE',
  'BLEND_WORD',
  'SEGMENT_WORD',
  'READ_TRICKY',
  'STORY_QUESTION',
];

/** Items of each kind · how many of the last are spaced · transfer items. */
const BANKS = {
  INTRO: '0 0 0 0 0 9 · 0 · 0',
  G1W1: '2 4 0 0 0 2 · 0 · 0',
  G1W2: '4 2 4 1 0 1 · 3 · 2',
  G1W3: '5 3 5 1 0 1 · 5 · 1',
  G1W4: '6 1 4 1 0 0 · 12 · 1',
  G2W1: '5 3 4 3 0 0 · 5 · 1',
  G2W2: '6 2 6 1 0 1 · 5 · 2',
  G2W3: '6 2 6 2 0 0 · 6 · 2',
  G2W4: '7 1 4 1 0 0 · 13 · 1',
  G3W1: '6 1 6 2 0 1 · 6 · 2',
  G3W2: '6 2 7 2 0 1 · 6 · 2',
  G3W3: '6 2 6 2 0 1 · 6 · 2',
  G3W4: '7 2 4 1 0 0 · 14 · 1',
  G4W1: '5 1 6 2 0 1 · 5 · 2',
  G4W2: '5 0 8 3 0 1 · 6 · 3',
  G4W3: '6 0 7 2 0 1 · 6 · 3',
  G4W4: '7 0 5 1 0 0 · 13 · 2',
  G5W1: '6 1 7 2 0 1 · 6 · 3',
  G5W2: '6 1 6 3 0 1 · 6 · 3',
  G5W3: '6 0 6 2 0 1 · 6 · 2',
  G5W4: '7 0 3 2 0 0 · 12 · 2',
  G6W1: '5 0 8 2 0 1 · 6 · 3',
  G6W2: '6 2 6 2 3 1 · 6 · 2',
  G6W3: '6 0 6 2 5 1 · 7 · 3',
};

test('every week has its lesson, and its bank keeps the shape that saved scores rely on', () => {
  expect(LESSON_RECORDS.map(({ unit }) => unit)).toEqual(LESSON_PHONICS.map(({ unit }) => unit));
  const shapes = LESSON_RECORDS.map(record => {
    const bank = record.quiz_bank;
    const kinds = KINDS.map(kind => bank.filter(item => item.kind === kind).length).join(' ');
    // Spaced items close a bank, so the count runs from the first one to the end. G1W2 has 12
    // items with the first spaced one at index 9, which gives 3. In G1W4 it is at index 0, so all
    // 12 count.
    const firstSpaced = bank.findIndex(item => isSpacedItem(record, item));
    const spaced = firstSpaced < 0 ? 0 : bank.length - firstSpaced;
    return [
      record.unit,
      [kinds, spaced, bank.filter(item => item.is_transfer_item).length].join(' · '),
    ];
  });
  expect(Object.fromEntries(shapes)).toEqual(BANKS);
});

test('wherever two sounds share their letters, the question names a key word', () => {
  const items = LESSON_RECORDS.flatMap(record => record.quiz_bank);
  const twins = items.filter(({ target }) => /^(oo|th)_/.test(target));
  expect(twins.map(item => item.quiz_item_id).join(' ')).toBe(
    'G5W3-q1 G5W3-q2 G5W4-q5 G5W4-q6 G6W1-q11 G6W1-q12 G6W2-q17 G6W3-q1 G6W3-q2',
  );
  for (const { prompt_en } of twins) expect(prompt_en).toMatch(/^(Long or short|Blow or buzz)\?/);
});

describe.each(LESSON_RECORDS)('$unit', record => {
  // A panel writes “Ada” where `nouns` has “ada”, so both need one form before they can be
  // compared.
  const storyWords = record.mini_story.panels
    .flatMap(panel => splitWords(panel.text_en))
    .map(normaliseWord);

  test('every question can be answered from the lesson that it names', () => {
    for (const [index, item] of record.quiz_bank.entries()) {
      // Ids count from 1 in list order, so an item put in the middle renumbers those after it.
      expect(item.quiz_item_id).toBe(`${record.unit}-q${index + 1}`);
      expect(unitIndex(item.source_unit)).toBeLessThanOrEqual(unitIndex(record.unit));
      expect(isFair(item, recordOf(item.source_unit)), item.quiz_item_id).toBe(true);
    }
  });

  test('it fits the screen, and all that it names exists', () => {
    const { warmup, song, mini_story, enyi_task, traps, story_id } = record;
    const { nouns, verbs } = enyi_task;
    expect(song.lines).toHaveLength(8);
    expect(mini_story.panels).toHaveLength(['INTRO', 'G1W1', 'G1W4'].includes(record.unit) ? 5 : 4);
    expect(nouns.length).toBeGreaterThanOrEqual(8);
    expect(verbs.length).toBeGreaterThanOrEqual(7);
    expect(nouns.filter(word => verbs.includes(word))).toEqual([]);
    // Extra story words are fine, but a listed word needs its exact form: G1W3 lists `pin` and
    // `pins`, and its panels have both.
    expect(storyWords).toEqual(
      expect.arrayContaining([...nouns, ...verbs, ...mini_story.target_words]),
    );

    const pairs = pairTraps(
      warmup.contrast_pack_ids,
      PHONICS_LEXICON.contrast_packs,
      TRAP_CATALOGUE,
      true,
    );
    expect(pairs).toHaveLength(warmup.contrast_pack_ids.length);
    // A lesson without `traps` has to come to 0 on both sides.
    expect(Object.values(trapItemsFor(traps, TRAP_CATALOGUE)).flat()).toHaveLength(
      Object.values(traps ?? {}).flat().length,
    );
    // `lessonRecord` leaves `story_id` out when a lesson has none, as in G1W1, so undefined
    // passes.
    expect([undefined, ...BUNDLED_STORIES.map(({ pack }) => pack.story_id)]).toContain(story_id);
  });
});

function isFair(item: QuizItem, source: LessonRecord): boolean {
  const { blend_words, elkonin_words, tricky_words } = source.phonics_steps;
  switch (item.kind) {
    case 'SAY_SOUND':
      return source.new_phonemes.includes(item.target);
    case 'PICK_PICTURE': {
      // A hint that opens “sun (not ball)” gives sun as the answer and ball as the other. For s,
      // sun must start with one of its spellings and ball with none. A hint of another form throws
      // here.
      const [, answer, other] = /^(\w+) \(not (\w+)\)/.exec(item.answer_hint)!;
      const { spellings } = PHONICS_LEXICON.phonemes.find(({ id }) => id === item.target)!;
      const startsSo = (name: string) => spellings.some(letters => name.startsWith(letters));
      return source.new_phonemes.includes(item.target) && startsSo(answer!) && !startsSo(other!);
    }
    case 'READ_TRICKY':
      return tricky_words.includes(item.target);
    case 'STORY_QUESTION': {
      // “(She / He)” must match the target `she`, hence the lower case. A prompt without a gap, or
      // without two choices at its very end, is unfair.
      const choices = /___.*\((\w+) \/ (\w+)\)$/.exec(item.prompt_en.toLowerCase());
      return choices?.slice(1).includes(item.target) ?? false;
    }
    default: {
      const sounds = findWord(PHONICS_LEXICON.words, item.target)?.phoneme_ids;
      // This also turns down a word that the lexicon lacks, as `sounds` is then undefined.
      if (!sounds?.every(sound => soundsUpToPack(source).includes(sound))) return false;
      const isTaught = [...blend_words, ...elkonin_words].includes(item.target);
      const hasNewSound = sounds.some(sound => source.new_phonemes.includes(sound));
      // A transfer word must be new to the child yet use a sound new in its source lesson. Any
      // other word must have been met there, in the word lists or as a transfer item.
      return item.is_transfer_item
        ? !isTaught && hasNewSound
        : isTaught || isSeenAsTransfer(item, source);
    }
  }
}

/**
 * Lets a later lesson repeat a transfer word: `sits` is one in G1W2, and G1W3 asks it again from
 * there.
 */
function isSeenAsTransfer({ target }: QuizItem, source: LessonRecord): boolean {
  return source.quiz_bank.some(item => item.is_transfer_item && item.target === target);
}
