/*
 * Makes the rounds of a game in which a class corrects a story and then continues it. A seed picks
 * one story; each of its first four sentences becomes a round with one word swapped, and a last
 * round shows the whole story. The swap cuts a word into punctuation and core, and the cue and the
 * whole-word search use the same cut, so they agree on what a word is.
 */
import { capitalised } from '../../../../base/capitalised.ts';
import { spliced } from '../../../../base/spliced.ts';
import type { BoardStory } from '../boards/board-stories.ts';
import type { ClassGameContent } from './game-content.ts';

/** A sentence of the story with one wrong word that the class finds. */
export interface CorrectRound {
  readonly game: 'CORRECT_NEXT';
  readonly mode: 'CORRECT';
  readonly story_id: string;
  readonly title: string;
  readonly line: number;
  readonly picture: string;
  /**
   * The sentence split at spaces, with the wrong word already in place.
   */
  readonly words: readonly string[];
  /** The place of the wrong word, and the word that belongs there. */
  readonly wrong: number;
  readonly right: string;
}

/** The whole story; the class says how it goes on. */
export interface NextRound {
  readonly game: 'CORRECT_NEXT';
  readonly mode: 'NEXT';
  readonly story_id: string;
  readonly title: string;
  readonly picture: string;
  readonly story: readonly string[];
  readonly prompt: BoardStory['next'];
}

export type CorrectNextRound = CorrectRound | NextRound;

const SENTENCES = 4;

/**
 * Only stories that give rounds are counted: with three of them, seed 7 takes the one at index 1.
 * With none, the remainder is NaN, the lookup finds nothing and the list is empty.
 */
export function correctNextRounds({ boards }: ClassGameContent, seed: number): CorrectNextRound[] {
  const playable = boards.stories.map(roundsOfStory).filter(rounds => rounds.length > 0);
  return playable[seed % playable.length] ?? [];
}

/** None when a sentence lacks its right word. */
function roundsOfStory(story: BoardStory): CorrectNextRound[] {
  const common = { game: 'CORRECT_NEXT', story_id: story.id, title: story.title } as const;
  const sentences = story.sentences.slice(0, SENTENCES);
  const corrections = sentences.flatMap(({ text, swap, picture }, line): CorrectRound[] => {
    const swapped = applyWordSwap(text, swap);
    return swapped ? [{ ...common, mode: 'CORRECT', line, picture, ...swapped }] : [];
  });
  // All or nothing: a short story or one failed swap drops the story, so a playable one has four
  // corrections and one closing round.
  if (corrections.length < SENTENCES) return [];
  return [
    ...corrections,
    {
      ...common,
      mode: 'NEXT',
      picture: story.picture,
      story: sentences.map(({ text }) => text),
      prompt: story.next,
    },
  ];
}

/** Null when the sentence does not hold the right word. */
export function applyWordSwap(
  text: string,
  [right, wrongWord]: readonly [right: string, wrong: string],
): Pick<CorrectRound, 'words' | 'wrong' | 'right'> | null {
  const words = text.split(' ');
  // Only the first match is swapped, whatever its case.
  const wrong = words.findIndex(word => wordCore(word) === right.toLowerCase());
  if (wrong < 0) return null;
  // “Sit!” is cut into “, Sit and !, so that "seat" comes back as “Seat!”.
  const [before, core, after] = cutWord(words[wrong]!);
  return {
    words: spliced(words, wrong, 1, before + capitalLike(core, wrongWord) + after),
    wrong,
    right,
  };
}

/** The word without the punctuation around it, in lower case. */
export function wordCore(word: string): string {
  return cutWord(word)[1].toLowerCase();
}

export function checkCorrectPicks(
  { wrong }: Pick<CorrectRound, 'wrong'>,
  picks: readonly number[],
): { readonly fine: readonly number[]; readonly found: boolean } {
  // With the wrong word at 3, picks 1 and 3 give fine [1] and found true.
  return { fine: picks.filter(pick => pick !== wrong), found: picks.includes(wrong) };
}

export function correctNextCue(round: CorrectNextRound): string {
  if (round.mode === 'NEXT') {
    return 'Each group says one sentence: what happens next? Type it (no names). Space = our class page.';
  }
  const wrongWord = wordCore(round.words[round.wrong]!);
  return `Wrong word: “${wrongWord}” → “${round.right}”. Children find it; click the word they call.`;
}

/**
 * The core runs from the first letter or digit to the last, so "don't," keeps its apostrophe and
 * loses the comma. Without either, the core is empty.
 */
function cutWord(word: string): [before: string, core: string, after: string] {
  const core = /[\p{L}\p{N}](?:.*[\p{L}\p{N}])?/su.exec(word);
  if (!core) return [word, '', ''];
  return [word.slice(0, core.index), core[0], word.slice(core.index + core[0].length)];
}

/**
 * A digit or an empty core equals its own lower case, so the new word then stays unchanged.
 */
function capitalLike(original: string, word: string): string {
  const [first = ''] = original;
  return first === first.toLowerCase() ? word : capitalised(word);
}
