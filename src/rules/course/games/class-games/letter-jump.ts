/*
 * Builds the rounds of a jumping game from decodable words and puts the teacher's cue for a round
 * into words. letterJumpRounds tallies the spellings, fills one grid of nine that all rounds
 * share, and turns eight of those squares into targets, each with a word to say. A single seeded
 * random source feeds every shuffle and pick in a fixed order, so adding, removing or moving one
 * draw changes what a seed gives. The cue needs nothing but a finished round.
 */
import { seededRandom, seededShuffle } from '../../../../base/seeded-random.ts';
import { type BankWord, decodableWords } from '../../words/week-words.ts';
import { politeOrder } from '../polite-order.ts';
import { GRID_LINES } from '../tic-tac-toe.ts';
import { type ClassGameContent, focusSounds, soundsUpToPack } from './game-content.ts';

/** The teacher says a word; the children jump to the square with one of its spellings. */
export interface LetterJumpRound {
  readonly game: 'LETTER_JUMP';
  /** Nine spellings, row by row. */
  readonly grid: readonly string[];
  readonly word: string;
  /**
   * The word's spellings in the order of its sounds; parts[target] is the spelling that stands in
   * grid[cell].
   */
  readonly parts: readonly string[];
  /** The asked part of the word, and the square where it stands. */
  readonly target: number;
  readonly cell: number;
  /** Other squares that are right, too: the word is only heard, and they spell the same sound. */
  readonly alike: readonly number[];
}

/** Where in its word the asked sound is. */
export type JumpTarget =
  | { readonly kind: 'FIRST' | 'MIDDLE' | 'LAST' }
  | { readonly kind: 'NTH'; readonly n: number; readonly of: number };

const SQUARES = 9;
const ROUNDS = 8;

export function letterJumpRounds(
  { pack, catalog, pictured_words }: ClassGameContent,
  seed: number,
): LetterJumpRound[] {
  const focus = focusSounds(pack);
  const words = decodableWords(catalog.words ?? [], new Set(soundsUpToPack(pack)), focus);
  const { counts, focusSpellings, soundsOf } = spellingsOf(words, focus);
  // Nine squares need nine different spellings; with fewer there is no game and the list of rounds
  // is empty.
  if (counts.size < SQUARES) return [];

  const random = seededRandom(seed);
  // The most frequent focus spellings lead. The sort is stable, so equal counts keep the order in
  // which the words brought them.
  const top = [...focusSpellings]
    .sort((a, b) => (counts.get(b) ?? 0) - (counts.get(a) ?? 0))
    .slice(0, SQUARES);
  const others = seededShuffle(
    [...counts.keys()].filter(spelling => !focusSpellings.has(spelling)),
    random,
  );
  // The cut to nine comes after the reordering, so a spelling that repeats a sound gets a square
  // only when too few others are left.
  const chosen = differentFirst([...top, ...others], soundsOf).slice(0, SQUARES);
  const grid = politeOrder(seededShuffle(chosen, random), GRID_LINES, String);
  const focusFirst = [
    ...seededShuffle(
      chosen.filter(spelling => focusSpellings.has(spelling)),
      random,
    ),
    ...seededShuffle(
      chosen.filter(spelling => !focusSpellings.has(spelling)),
      random,
    ),
  ];
  // One of the nine squares is never asked. Focus spellings stand in front at the cut, so one of
  // them drops out only if all nine are focus spellings; this last shuffle then mixes the order of
  // asking.
  const targets = seededShuffle(focusFirst.slice(0, ROUNDS), random);

  const used = new Set<string>();
  return targets.map(spelling => {
    const spelled = words.filter(({ phoneme_boxes }) => phoneme_boxes.includes(spelling));
    // An unused word matters more than a pictured one, because the picture filter sees only what
    // this step leaves. A word comes back only when all words with this spelling have been used.
    const fresh = preferred(spelled, ({ word }) => !used.has(word));
    const candidates = preferred(fresh, ({ word }) => pictured_words.includes(word));
    // The list cannot be empty: each spelling on the grid was counted from these same words, and
    // preferred falls back to its whole input.
    const picked = candidates[Math.floor(random() * candidates.length)]!;
    const { word, phoneme_boxes: parts, phoneme_ids } = picked;
    used.add(word);
    const [target, cell] = [parts.indexOf(spelling), grid.indexOf(spelling)];
    // phoneme_ids runs parallel to the boxes. If the spelling occurs twice in the word, the first
    // place is asked, and the sound is read from that place too.
    const asked = phoneme_ids[target]!;
    // A square is alike if its spelling stands for the asked sound in at least one of the words,
    // even if it has other sounds elsewhere.
    const alike = grid.flatMap((other, i) =>
      i !== cell && soundsOf.get(other)!.has(asked) ? [i] : [],
    );
    return { game: 'LETTER_JUMP', grid, word, parts, target, cell, alike };
  });
}

export function jumpTargetOf({
  parts,
  target,
}: Pick<LetterJumpRound, 'parts' | 'target'>): JumpTarget {
  // The order of the checks decides: a word of one part gives FIRST, and MIDDLE is left for index
  // 1 of three parts. f-r-o-g with target 2 passes all three checks and becomes sound 3 of 4.
  if (target === 0) return { kind: 'FIRST' };
  if (target === parts.length - 1) return { kind: 'LAST' };
  if (parts.length === 3) return { kind: 'MIDDLE' };
  return { kind: 'NTH', n: target + 1, of: parts.length };
}

export function jumpTargetText(target: JumpTarget): string {
  return target.kind === 'NTH'
    ? `sound ${target.n} of ${target.of}`
    : `${target.kind.toLowerCase()} sound`;
}

export function gridCellName(cell: number): string {
  if (cell === 4) return 'centre';
  const row = ['top', 'middle', 'bottom'][Math.floor(cell / 3)];
  const column = ['left', 'centre', 'right'][cell % 3];
  return `${row} ${column}`;
}

export function letterJumpCue(round: LetterJumpRound): string {
  const { word, parts, target, cell, alike, grid } = round;
  // The square of the picked spelling is named first, then those that are right as well.
  const squares = [cell, ...alike].map(gridCellName).join(' or ');
  const where = jumpTargetText(jumpTargetOf(round));
  return `Say “${word}”. The ${where} is “${parts[target]}” (${squares} square). Grid: ${grid.join(' ')}`;
}

/** Puts off a spelling of a sound that one before it spells already. */
function differentFirst(
  spellings: readonly string[],
  soundsOf: ReadonlyMap<string, ReadonlySet<string>>,
): string[] {
  const spelled = new Set<string>();
  const [different, alike]: [string[], string[]] = [[], []];
  for (const spelling of spellings) {
    const sounds = [...soundsOf.get(spelling)!];
    // One shared sound is enough to put a spelling off. The other sounds of a spelling put off are
    // not marked, so a later spelling of them can still count as different.
    if (sounds.some(sound => spelled.has(sound))) {
      alike.push(spelling);
    } else {
      different.push(spelling);
      for (const sound of sounds) spelled.add(sound);
    }
  }
  return [...different, ...alike];
}

/** How often each spelling occurs, and which of them spell a focus sound, in the order met. */
function spellingsOf(words: readonly BankWord[], focus: readonly string[]) {
  const counts = new Map<string, number>();
  const focusSpellings = new Set<string>();
  const soundsOf = new Map<string, Set<string>>();
  for (const { phoneme_boxes, phoneme_ids } of words) {
    for (const [i, box] of phoneme_boxes.entries()) {
      const sound = phoneme_ids[i]!;
      counts.set(box, (counts.get(box) ?? 0) + 1);
      // A spelling gathers each sound it has in the words, while its count rises with each
      // occurrence, twice for a word that holds it twice.
      soundsOf.set(box, (soundsOf.get(box) ?? new Set()).add(sound));
      if (focus.includes(sound)) focusSpellings.add(box);
    }
  }
  return { counts, focusSpellings, soundsOf };
}

/** The items that pass; all of them when none does. */
function preferred<Item>(items: readonly Item[], passes: (item: Item) => boolean): readonly Item[] {
  const passing = items.filter(passes);
  return passing.length > 0 ? passing : items;
}
