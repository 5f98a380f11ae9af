/*
 * Picks up to three words that partners dictate to each other from a mission card. On the ADV
 * track they are the lesson's tricky words; on INT they come from the word blocks on the card's
 * front, are matched against the outline's spelling patterns and are then chosen one at a time by
 * score. Each choice marks the patterns it shows as covered, which changes the scores of the words
 * still left, so three words tend to practise different spellings.
 */
import { knownUpTo, lessonOutline } from '../calendar/course-outline.ts';
import type { CardBlock, MissionCard } from './mission-cards.ts';

/** A word that partners dictate to each other, with the spelling it practises. */
export interface SpellingWord {
  readonly word: string;
  readonly spelling: string | null;
}

interface FrontWord {
  readonly word: string;
  /** Patterns of the card's lesson, then of older lessons, that the word shows. */
  readonly own: readonly string[];
  readonly older: readonly string[];
}

const WORD_COUNT = 3;
/** Spellings whose sound depends on the accent: no fair dictation. */
const ACCENT_SPELLINGS = /er|ir|ur|th/i;

/** Up to three words for the back of a card. */
export function cardSpellingWords(
  card: Pick<MissionCard, 'track' | 'lesson' | 'front'>,
): SpellingWord[] {
  if (card.track === 'ADV') {
    const tricky = lessonOutline('ADV', card.lesson).tricky ?? [];
    // With a null spelling the label is the word alone; a lesson without tricky words gives an
    // empty list.
    return tricky.slice(0, WORD_COUNT).map(word => ({ word, spelling: null }));
  }

  const own = lessonOutline('INT', card.lesson).patterns ?? [];
  // `filter` makes a new array, so `reverse` leaves the outline's own list as it was.
  const older = knownUpTo('INT', card.lesson)
    .patterns.filter(pattern => !own.includes(pattern))
    .reverse();
  let left = dictationWordsOf(card.front).map(
    (word): FrontWord => ({
      word,
      own: own.filter(pattern => showsPattern(word, pattern)),
      older: older.filter(pattern => showsPattern(word, pattern)),
    }),
  );

  const covered = new Set<string>();
  const chosen: SpellingWord[] = [];
  while (chosen.length < WORD_COUNT) {
    // Sorted afresh in each round because `covered` has grown. Swapping a and b puts the best word
    // first, and as the sort is stable, ties stay in card order.
    const [next] = [...left].sort((a, b) =>
      compareScores(scoreOf(b, covered), scoreOf(a, covered)),
    );
    if (!next) break;
    const isNew = (pattern: string) => !covered.has(pattern);
    // A word that shows no pattern at all can still be chosen, with a null spelling.
    const pattern =
      next.own.find(isNew) ?? next.own[0] ?? next.older.find(isNew) ?? next.older[0] ?? null;
    chosen.push({ word: next.word, spelling: pattern && spellingText(pattern) });
    for (const shown of [...next.own, ...next.older]) covered.add(shown);
    left = left.filter(word => word !== next);
  }
  return chosen;
}

/** `hope — o-e` */
export function spellingWordLabel({ word, spelling }: SpellingWord): string {
  return spelling === null ? word : `${word} — ${spelling}`;
}

function dictationWordsOf(front: readonly CardBlock[]): string[] {
  const words = front.flatMap(wordsOfBlock).filter(word => {
    // Words with a capital at the start are left out.
    const [first = ''] = word;
    return first === first.toLowerCase() && !/\s/.test(word) && !ACCENT_SPELLINGS.test(word);
  });
  const byText = new Map<string, string>();
  for (const word of words) {
    if (!byText.has(word.toLowerCase())) byText.set(word.toLowerCase(), word);
  }
  return [...byText.values()];
}

function wordsOfBlock(block: CardBlock): readonly string[] {
  switch (block.kind) {
    case 'WORDS':
    case 'WARMUP':
      return block.words;
    case 'SLIDE':
    case 'MAGIC_E':
      return block.words.map(({ word }) => word);
    case 'COLUMNS':
      return block.columns.flatMap(({ words }) => words);
    default:
      return [];
  }
}

/** Whether a word practises a spelling pattern of the course outline. */
function showsPattern(text: string, pattern: string): boolean {
  const word = text.toLowerCase();
  // `happy` fits with a, pp, y; `fly` has no vowel before its y and fits `y_ie` instead.
  if (pattern === '-y') return /[aeiou][^aeiouy]+y$/.test(word);
  if (pattern === 'y_ie') return /^[^aeiou]+y$/.test(word);
  const magicE = /^([aeiou])_e$/.exec(pattern);
  // Exactly one letter may stand between: `cake` shows `a_e`, `paste` doesn't.
  if (magicE) return new RegExp(`${magicE[1]}[^aeiouy]e$`).test(word);
  if (/^[a-z]+-$/.test(pattern)) return word.startsWith(pattern.slice(0, -1));
  if (/^-[a-z]+$/.test(pattern)) return word.endsWith(pattern.slice(1));
  return /^[a-z]+$/.test(pattern) && word.includes(pattern);
}

function spellingText(pattern: string): string {
  return pattern === 'y_ie' ? 'y' : pattern.replace(/^-|-$/g, '').replace('_', '-');
}

function scoreOf({ own, older }: FrontWord, covered: ReadonlySet<string>): readonly number[] {
  const uncovered = (patterns: readonly string[]) =>
    patterns.filter(pattern => !covered.has(pattern)).length;
  // The order is the priority: a later number counts only when all the earlier ones are equal.
  return [uncovered(own), own.length, uncovered(older), older.length];
}

function compareScores(a: readonly number[], b: readonly number[]): number {
  // Equal scores give -1, where both lookups are undefined and the result is 0. For [1, 1, 0, 2]
  // against [1, 1, 1, 1] the third place decides: 0 - 1 = -1.
  const at = a.findIndex((value, i) => value !== b[i]);
  return (a[at] ?? 0) - (b[at] ?? 0);
}
