/*
 * Describes the paper form as data: seven sections holding 24 numbered items, with the texts that
 * can be chosen. The flat item list and the list of required items are derived from the sections,
 * so a change there reaches both. Finishing, editing and comparing forms find answers by item
 * number and observations by section number, which makes those numbers part of the stored data.
 */
import { VRNH_FORM_TYPES } from '../../model/vrnh-form-record.ts';
import { VRNH_FORM_TYPE_LABELS } from './time-points.ts';

// The partner's paper form. Answers are stored as the texts of these options: never reword one.

export const VRNH_FORM_HEADER = 'VARNHOLT (VRNH) READING CLINIC';
export const VRNH_FORM_TITLE = 'CHILD READING ASSESSMENT FORM';

/** The paper ends at 13; the club takes children up to 14. */
export const VRNH_PRINT_AGES: readonly string[] = agesUpTo(13);

/** The items that mirror fields of the record. */
export const DATE_ITEM = 3;
/**
 * Like the date and the type, this answer is overwritten from the record's own field whenever the
 * header is applied, so the field is the one to change.
 */
export const ASSESSOR_ITEM = 4;
/**
 * The answer is the label of the type, not its code; `withEdits` looks the label up to get back to
 * the code.
 */
export const TYPE_ITEM = 5;

/**
 * One question of the form. Its answer is stored as plain text whatever its kind, including ages
 * and dates.
 */
export interface VrnhItem {
  /**
   * The key of the answer in a stored form. Numbers run on through the sections from 1 to 24, so
   * giving an item another number would attach existing answers to the wrong question.
   */
  no: number;
  text: string;
  /** `long` takes several lines and may stay empty. */
  kind: 'text' | 'age' | 'date' | 'type' | 'choice' | 'long';
  /**
   * Filled for the kinds `age`, `type` and `choice`, and empty for `text`, `date` and `long`.
   */
  options: readonly string[];
}

/**
 * A block of the form with its own heading. Its optional fields are simply absent where the paper
 * has no such text.
 */
export interface VrnhSection {
  /**
   * The key of the section's observation, counted apart from the items: observation 3 belongs to
   * word reading, while answer 3 is the date.
   */
  no: number;
  title: string;
  intro?: string;
  /**
   * Words for the child to read aloud, grouped by level; just section 3 has them.
   */
  suggestedWords?: readonly { level: string; words: string }[];
  items: readonly VrnhItem[];
  /**
   * Says what to note down, and also marks that the section takes an observation. Sections 1 and 7
   * have none, so `compareVrnhForms` gives null for theirs whatever is stored.
   */
  observationPrompt?: string;
}

/**
 * Built while the module loads, by `item` and `agesUpTo` from the end of the file. That works
 * because function declarations are hoisted; as `const` arrow functions they would not be ready
 * yet and loading would throw. The order of sections and items here is also the order in which
 * missing items are reported.
 */
export const VRNH_SECTIONS: readonly VrnhSection[] = [
  {
    no: 1,
    title: "SECTION 1: CHILD'S INFORMATION",
    items: [
      item(1, 'text', "Child's Full Name"),
      item(2, 'age', 'Age', agesUpTo(14)),
      item(3, 'date', 'Date of Assessment'),
      item(4, 'text', 'Name of Assessor'),
      item(
        5,
        'type',
        'Assessment Type',
        VRNH_FORM_TYPES.map(type => VRNH_FORM_TYPE_LABELS[type]),
      ),
    ],
  },
  {
    no: 2,
    title: 'SECTION 2: LETTER RECOGNITION AND SOUNDS',
    items: [
      item(6, 'choice', 'Can the child recognise uppercase and lowercase letters?', [
        'Recognises all or almost all letters',
        'Recognises many letters',
        'Recognises a few letters',
        'Does not yet recognise most letters',
      ]),
      item(7, 'choice', 'Can the child identify the sounds made by letters?', [
        'Identifies most letter sounds correctly',
        'Identifies some letter sounds',
        'Struggles with most letter sounds',
        'Not yet assessed',
      ]),
      item(8, 'choice', 'Can the child blend letter sounds to read simple words?', [
        'Blends sounds independently',
        'Blends sounds with some help',
        'Needs significant help',
        'Not yet able to blend sounds',
      ]),
    ],
    observationPrompt: 'Record letters or sounds the child finds difficult.',
  },
  {
    no: 3,
    title: 'SECTION 3: WORD READING',
    intro:
      'Ask the child to read these words aloud, selecting words suitable for their age and ability.',
    suggestedWords: [
      { level: 'Level 1 — Simple words', words: 'Cat, mat, pin, dog, sun' },
      { level: 'Level 2 — Common words', words: 'Snip, hand, jump, black, green' },
      {
        level: 'Level 3 — More advanced words',
        words: 'Market, window, teacher, because, important',
      },
    ],
    items: [
      item(9, 'choice', 'Which level of words can the child read accurately?', [
        'Reads words from all three levels',
        'Reads words from Levels 1 and 2',
        'Reads mainly Level 1 words',
        'Struggles with most words',
        'Requires a different word set for assessment',
      ]),
      item(10, 'choice', 'How does the child approach unfamiliar words?', [
        'Attempts to sound out the word',
        'Sometimes sounds out words with help',
        'Guesses words without sounding them out',
        'Skips unfamiliar words',
        'Not yet able to attempt unfamiliar words',
      ]),
    ],
    observationPrompt: 'Record examples of words read correctly and words that caused difficulty.',
  },
  {
    no: 4,
    title: 'SECTION 4: SENTENCE AND PASSAGE READING',
    intro:
      'For children who can read words, ask them to read a suitable sentence or passage aloud.',
    items: [
      item(11, 'choice', 'What level of text can the child read?', [
        'Simple sentences',
        'Short paragraphs',
        'Longer passages',
        'Cannot yet read sentences independently',
      ]),
      item(12, 'choice', 'How does the child read aloud?', [
        'Reads smoothly and accurately',
        'Reads accurately but slowly',
        'Frequently pauses or struggles with words',
        'Frequently substitutes or skips words',
        'Cannot yet read connected text independently',
      ]),
      item(13, 'choice', 'Does the child use punctuation when reading?', [
        'Usually observes punctuation',
        'Sometimes observes punctuation',
        'Rarely observes punctuation',
        'Not yet assessed',
      ]),
    ],
    observationPrompt: "Record the child's reading accuracy, pace, and any recurring difficulties.",
  },
  {
    no: 5,
    title: 'SECTION 5: READING COMPREHENSION',
    intro:
      'Use a passage the child can reasonably read. For children who cannot yet read independently, you may read a suitable passage aloud and assess listening comprehension separately.',
    items: [
      item(14, 'choice', 'Can the child explain what they have read?', [
        'Explains the main idea independently',
        'Understands some parts',
        'Needs questions and prompts to understand',
        'Struggles to explain the meaning',
        'Not yet assessed',
      ]),
      item(15, 'choice', 'Can the child answer questions about a passage?', [
        'Answers factual and simple inferential questions',
        'Answers questions about directly stated facts',
        'Answers only with significant support',
        'Struggles to answer questions',
        'Not yet assessed',
      ]),
      item(16, 'choice', 'Can the child retell a story or passage in their own words?', [
        'Retells the main events in order',
        'Remembers some important details',
        'Needs prompts to retell the passage',
        'Struggles to retell the passage',
        'Not yet assessed',
      ]),
    ],
    observationPrompt:
      'Record any difficulty with vocabulary, recalling details, identifying the main idea, or understanding meaning.',
  },
  {
    no: 6,
    title: 'SECTION 6: READING CONFIDENCE AND HABITS',
    items: [
      item(17, 'choice', 'How does the child respond when asked to read aloud?', [
        'Reads willingly',
        'Reads but appears unsure',
        'Needs encouragement to begin',
        'Avoids reading aloud',
        'Not yet assessed',
      ]),
      item(18, 'choice', 'How does the child respond when they encounter a difficult word?', [
        'Tries different ways to read it',
        'Asks for help',
        'Waits for the assessor to provide the word',
        'Becomes frustrated or stops',
        'Not yet assessed',
      ]),
      item(19, 'choice', 'Does the child appear to enjoy reading activities?', [
        'Shows strong interest',
        'Shows some interest',
        'Participates with encouragement',
        'Shows little interest during this session',
      ]),
    ],
    observationPrompt: "Record anything about the child's confidence or interest in reading.",
  },
  {
    no: 7,
    title: "SECTION 7: ASSESSOR'S SUMMARY",
    items: [
      item(20, 'long', "What are the child's main strengths?"),
      item(21, 'choice', 'Which reading skill needs the most support?', [
        'Letter recognition',
        'Letter sounds',
        'Sound blending',
        'Word reading',
        'Sentence reading',
        'Reading fluency',
        'Reading comprehension',
        'Vocabulary',
        'Reading confidence',
        'Reading habits',
      ]),
      item(22, 'choice', 'Recommended starting point', [
        'Letter recognition and sounds',
        'Sound blending and simple words',
        'Word reading and spelling',
        'Sentence reading',
        'Passage reading and fluency',
        'Reading comprehension',
        'Further assessment needed',
      ]),
      item(23, 'long', 'Recommended support or teaching approach'),
      item(24, 'long', 'Additional comments'),
    ],
  },
];

/**
 * All 24 items in the order of the paper, for code that has no use for the sections.
 */
export const VRNH_ITEMS: readonly VrnhItem[] = VRNH_SECTIONS.flatMap(section => section.items);

/**
 * Everything but the `long` items 20, 23 and 24, which leaves 21 numbers. Items 3 to 5 are among
 * them, so an empty header field also keeps a form from being finished. `Not yet assessed` is an
 * answer like the others and satisfies its item.
 */
export const VRNH_REQUIRED_ITEMS: readonly number[] = VRNH_ITEMS.filter(
  ({ kind }) => kind !== 'long',
).map(({ no }) => no);

/**
 * Gives undefined for a number that isn't on the form, such as 25, so callers must allow for that.
 */
export function vrnhItem(no: number): VrnhItem | undefined {
  return VRNH_ITEMS.find(candidate => candidate.no === no);
}

/** `2. Age` */
export function vrnhItemLabel({ no, text }: VrnhItem): string {
  return `${no}. ${text}`;
}

/**
 * Options may be left out for kinds that offer no choice; the item then gets an empty list, so
 * readers can loop over it without a check.
 */
function item(no: number, kind: VrnhItem['kind'], text: string, options: string[] = []): VrnhItem {
  return { no, text, kind, options };
}

/**
 * Ages start at 3 and include `last`. They are strings because answers are stored as text.
 */
function agesUpTo(last: number): string[] {
  // For 13 the length is 11 and the index runs from 0 to 10, which gives `3` to `13`; for 14 there
  // are 12 ages. A `last` below 3 gives an empty list. The 2 and the 3 belong together: another
  // first age means changing both.
  return Array.from({ length: last - 2 }, (_, i) => String(i + 3));
}
