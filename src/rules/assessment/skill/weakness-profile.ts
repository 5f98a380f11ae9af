/*
 * Collects what a child got wrong in a skill check into lists of letters, sounds, words and
 * grammar rules. weaknessProfile reads each part through wrongItemsOf, which joins a wrong index
 * with its item on the form and with the adult's note. Sounds and words can turn up in more than
 * one place, so these lists go through mergedBy, which keeps one entry per key and lets the
 * earlier one win. The order in which sources are gathered therefore decides which note survives.
 */
import { type Misread, misreadOn, misreadPart } from './misreads.ts';
import { blendItems } from './part-items.ts';
import { partResult, wrongIndexes } from './part-results.ts';
import { passageWords, wordKey } from './passage-text.ts';
import type { SkillCheck } from './skill-check.ts';
import type { GrammarItem, SkillCheckForm } from './skill-check-bank.ts';
import type { MisreadErrorType, SkillCheckPart } from './skill-enums.ts';

/** What the child got wrong in a skill check, made more exact by the adult's notes. */
export interface WeaknessProfile {
  weak_letters: string[];
  weak_phonemes: WeakPhoneme[];
  weak_words: { decodable: WeakWord[]; nonwords: WeakWord[]; tricky: WeakWord[] };
  weak_grammar: WeakGrammar[];
}

export interface WeakPhoneme {
  phoneme: string;
  error_type?: MisreadErrorType;
}

export interface WeakWord {
  word: string;
  read_as?: string;
}

export interface WeakGrammar {
  category: GrammarItem['category'];
  rule: string;
  example_error?: string;
}

/** The sound that an error points to; the other errors can happen on any sound. */
export const ERROR_PHONEMES: Readonly<Partial<Record<MisreadErrorType, string>>> = {
  TH_TO_T_D: 'th',
  V_TO_F_B: 'v',
  NG_EXTRA: 'ng',
};

/**
 * Only these fields are needed, so a profile can be made without the rest of a check.
 */
type CheckedParts = Pick<SkillCheck, 'purpose' | 'subtests' | 'misreads'>;

/**
 * Letters are made unique because the same one may be marked wrong at several places. Grammar is
 * not merged: two wrong items under one rule give two entries, each with its own example.
 */
export function weaknessProfile(form: SkillCheckForm, check: CheckedParts): WeaknessProfile {
  return {
    weak_letters: [
      ...new Set(wrongItemsOf(check, 'subtest1_letters', form.letters.items).map(w => w.item)),
    ],
    weak_phonemes: weakPhonemes(form, check),
    weak_words: weakWords(form, check),
    weak_grammar: wrongItemsOf(check, 'subtest6_grammar', form.grammar.items).map(
      ({ item: { category, rule }, note }) => ({
        category,
        rule,
        ...(note?.read_as && { example_error: note.read_as }),
      }),
    ),
  };
}

interface WrongItem<T> {
  item: T;
  note: Misread | null;
}

function wrongItemsOf<T>(
  { subtests, misreads }: CheckedParts,
  part: SkillCheckPart,
  items: readonly T[],
): WrongItem<T>[] {
  return wrongIndexes(partResult(subtests, part)).flatMap(index => {
    const item = items[index];
    // An index with no item on the form is dropped, so callers can rely on `item`.
    return item === undefined ? [] : [{ item, note: misreadOn(misreads, part, index) }];
  });
}

/** Each sound once, with the first kind of error that was noted for it. */
function weakPhonemes(form: SkillCheckForm, check: CheckedParts): WeakPhoneme[] {
  const wrongSounds = wrongItemsOf(check, 'subtest2_sounds', form.sounds.items).map(
    ({ item, note }) => weakPhoneme(item.grapheme, note?.error_type),
  );
  // A note can add a sound that no sound item showed: TH_TO_T_D noted on a word of 4A adds "th",
  // even if "th" was right in subtest2_sounds.
  const noted = (check.misreads ?? []).flatMap(note => {
    const phoneme = notedPhoneme(form, check, note);
    return phoneme ? [weakPhoneme(phoneme, note.error_type)] : [];
  });
  // The wrong sounds go first, so they lead the list and their error type is kept over one from a
  // later note.
  return mergedBy([...wrongSounds, ...noted], 'phoneme');
}

/**
 * The key is left out when there is no error type, not set to undefined. mergedBy relies on this,
 * because a present but undefined key would hide the type that a later entry brings.
 */
function weakPhoneme(phoneme: string, error_type: MisreadErrorType | undefined): WeakPhoneme {
  return { phoneme, ...(error_type && { error_type }) };
}

/**
 * An error tied to one sound gives that sound wherever it was noted. For the others the sound
 * comes from the item: the grapheme in subtest2_sounds, the `focus` in subtest3_blend. In other
 * parts the item does not tell which sound was meant, so the note adds none.
 */
function notedPhoneme(
  form: SkillCheckForm,
  { purpose }: CheckedParts,
  note: Misread,
): string | undefined {
  if (!note.error_type) return undefined;
  const fixed = ERROR_PHONEMES[note.error_type];
  if (fixed) return fixed;
  const part = misreadPart(note);
  if (part === 'subtest2_sounds') return form.sounds.items[note.item_index]?.grapheme;
  if (part === 'subtest3_blend') return blendItems(form, purpose)[note.item_index]?.focus;
  return undefined;
}

type WordList = keyof WeaknessProfile['weak_words'];

function weakWords(form: SkillCheckForm, check: CheckedParts): WeaknessProfile['weak_words'] {
  const { passage } = form;
  const names = lowerCaseSet(passage.names);
  const tricky = lowerCaseSet(passage.tricky);
  // The words are turned into keys before they are matched, and the two sets are in lower case, so
  // a name or tricky word is found only if its key has the same form.
  const storyWords = wrongItemsOf(check, '4B', passageWords(passage.text).map(wordKey));

  // The order decides which note is kept when a word is wrong twice: subtest3_blend, then 4A, then
  // the passage. Names in the story are skipped, as a misread name says little about reading.
  const words: [WordList, WeakWord][] = [
    ...wrongItemsOf(check, 'subtest3_blend', blendItems(form, check.purpose)).map(
      ({ item, note }) => listed(item.kind === 'REAL' ? 'decodable' : 'nonwords', item.word, note),
    ),
    ...wrongItemsOf(check, '4A', form.read_words.items).map(({ item, note }) =>
      listed(item.kind === 'TRICKY' ? 'tricky' : 'decodable', item.word, note),
    ),
    ...storyWords
      .filter(({ item }) => !names.has(item))
      .map(({ item, note }) => listed(tricky.has(item) ? 'tricky' : 'decodable', item, note)),
  ];
  // Merging happens within one list, so the same word could still stand in two lists if its
  // sources place it differently.
  const wordsOf = (list: WordList) =>
    mergedBy(
      words.filter(([place]) => place === list).map(([, word]) => word),
      'word',
    );
  return {
    decodable: wordsOf('decodable'),
    nonwords: wordsOf('nonwords'),
    tricky: wordsOf('tricky'),
  };
}

/**
 * As with the error type, read_as is absent when nothing was noted, so a later entry for the same
 * word can still supply it.
 */
function listed(list: WordList, word: string, note: Misread | null): [WordList, WeakWord] {
  return [list, { word, ...(note?.read_as && { read_as: note.read_as }) }];
}

function lowerCaseSet(words: readonly string[]): ReadonlySet<string> {
  return new Set(words.map(word => word.toLowerCase()));
}

/** One entry for each key, in order; what an earlier entry says stands before what a later one adds. */
function mergedBy<K extends string, T extends Record<K, string>>(
  entries: readonly T[],
  key: K,
): T[] {
  const merged = new Map<string, T>();
  // The earlier entry is spread last and wins, while the new one only fills gaps: "th" without an
  // error type and then "th" with TH_TO_T_D become one entry with the type. Setting a key again
  // does not move it in a Map, so the first appearance fixes the order.
  for (const entry of entries) merged.set(entry[key], { ...entry, ...merged.get(entry[key]) });
  return [...merged.values()];
}
