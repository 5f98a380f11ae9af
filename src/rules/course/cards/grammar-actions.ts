/**
 * Holds the hand gesture for each part of speech, with the tense gestures and the short cues that
 * go with them, and turns a part into what a card prints. grammarActionBlock gets its entry
 * through grammarAction, which searches the record it is given and throws if the part is absent.
 * The record is a parameter, so another one of the same shape can take the place of
 * GRAMMAR_ACTIONS.
 */
export type GrammarPart =
  'NOUN' | 'PRONOUN' | 'VERB' | 'ADJECTIVE' | 'ADVERB' | 'JOINING' | 'PREPOSITION';

/** The hand gesture of a part of speech. */
export interface GrammarAction {
  readonly part: GrammarPart;
  /**
   * The label in words, which may differ from the part: PREPOSITION is 'Word that tells where'.
   */
  readonly name: string;
  readonly action: string;
  /** Two or three words for a bookmark. */
  readonly short: string;
  readonly examples: readonly string[];
}

/**
 * The gestures for past, now and future, one by one and as ready-made lines. The lines are typed
 * out, not built from the single texts, so a changed gesture has to be changed in each of them.
 */
export interface TenseGestures {
  readonly past: string;
  readonly now: string;
  readonly future: string;
  /**
   * The full sentence that a verb's card block carries.
   */
  readonly line: string;
  readonly short: string;
}

export interface GrammarRecord {
  /**
   * A list, so the type does not promise an entry for every part; grammarAction checks that when
   * it is asked.
   */
  readonly actions: readonly GrammarAction[];
  readonly tense: TenseGestures;
  /**
   * The type allows only true, so a record cannot be marked as reviewed without changing this
   * type.
   */
  readonly needs_review: true;
}

/** What a card prints for a part of speech; verbs also have the tenses. */
export interface GrammarActionBlock {
  readonly action: string;
  /**
   * Absent for all parts but VERB.
   */
  readonly tense?: string;
}

/**
 * Has one entry for each of the seven parts.
 */
export const GRAMMAR_ACTIONS: GrammarRecord = {
  actions: [
    {
      part: 'NOUN',
      name: 'Noun',
      action: 'Pat your knees twice: things you can touch.',
      short: 'Pat knees',
      examples: ['girl', 'Aba', 'pot'],
    },
    {
      part: 'PRONOUN',
      name: 'Pronoun',
      action: 'Hold up one hand, then swap to the other.',
      short: 'Swap hands',
      examples: ['he', 'she', 'they'],
    },
    {
      part: 'VERB',
      name: 'Verb',
      action: 'Roll your hands over each other: busy doing.',
      short: 'Roll hands',
      examples: ['run', 'cook', 'sing'],
    },
    {
      part: 'ADJECTIVE',
      name: 'Adjective',
      action: 'Draw a box in the air: paint the picture.',
      short: 'Draw a box',
      examples: ['big', 'happy', 'red'],
    },
    {
      part: 'ADVERB',
      name: 'Adverb',
      action: 'Move one hand slowly, then fast: how?',
      short: 'Slow, then fast',
      examples: ['slowly', 'loudly', 'quickly'],
    },
    {
      part: 'JOINING',
      name: 'Joining word',
      action: 'Hook your two little fingers together.',
      short: 'Hook fingers',
      examples: ['and', 'but', 'because', 'so'],
    },
    {
      part: 'PREPOSITION',
      name: 'Word that tells where',
      action: 'Put one fist on, then under, your other hand.',
      short: 'Fist on, under',
      examples: ['in', 'on', 'under', 'behind', 'next to', 'between'],
    },
  ],
  tense: {
    past: 'Point behind you.',
    now: 'Point down.',
    future: 'Point in front.',
    line: 'Past: point behind you. Now: point down. Future: point in front.',
    short: 'Past: behind. Now: down. Future: in front.',
  },
  needs_review: true,
};

/** The pencil colour of each part of speech, as cards write it. */
export const GRAMMAR_PART_COLOURS = {
  NOUN: 'BLACK',
  PRONOUN: 'PINK',
  VERB: 'RED',
  ADJECTIVE: 'BLUE',
  ADVERB: 'ORANGE',
  JOINING: 'PURPLE',
  PREPOSITION: 'GREEN',
} as const satisfies Record<GrammarPart, string>;

export const ACTION_LABEL = 'Action:';
export const TENSES_LABEL = 'Tenses:';
/**
 * Speaks of colours because GRAMMAR_PART_COLOURS gives each part its own.
 */
export const COLOUR_ACTIONS_CUE = 'Do the action for each colour as they find the words.';
/**
 * This cue and TENSES_SHORT_CUE repeat the past and future gestures of the record in their own
 * words, so all of them change together.
 */
export const TENSES_CUE = 'Tenses: point behind for past, in front for future.';
export const GRAMMAR_CARD_CUE = 'Grammar card: do the colour actions.';
export const TENSES_SHORT_CUE = 'Past: point behind; future: in front.';

/** Throws for a part that the record lacks: built-in content is broken then. */
export function grammarAction(record: GrammarRecord, part: GrammarPart): GrammarAction {
  // Takes the first match; a second entry for the same part would never be reached.
  const found = record.actions.find(action => action.part === part);
  if (!found) throw new Error(`no grammar action for ${part}`);
  return found;
}

export function grammarActionBlock(record: GrammarRecord, part: GrammarPart): GrammarActionBlock {
  const { action } = grammarAction(record, part);
  // The key is added only for verbs, so other blocks have no tense key at all.
  return part === 'VERB' ? { action, tense: record.tense.line } : { action };
}
