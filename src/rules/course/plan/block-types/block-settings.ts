/*
 * Decides which settings a plan block of a given type may carry and turns loosely typed data into
 * a compact stored form. validateBlockContent picks the keys listed for the type, checks them
 * against RULES and adds problems to the caller's list. Only when nothing is wrong does it go on
 * to normaliseBlockContent, whose clean functions drop defaults and blanks. Staff notes take the
 * same two steps through parseStaffNotes and normaliseStaffNotes. Raw data has to enter through
 * the validating functions, because cleaning relies on their checks. An undefined result means
 * either a problem or nothing to store, and the error list tells which.
 */
import { type Fields, isFields, isOneOf } from '../../../../base/fields.ts';
import { distinctTexts, isNameUpTo, isTextUpTo, trimmedTo } from '../../../../base/typed-text.ts';
import { SEATS, type Seat } from '../../../model/club-constants.ts';
import { isLessonId, type LessonId } from '../../../model/lesson-ids.ts';
import { seatLabel } from '../../../model/seats.ts';
import {
  QA_LAYER_IDS,
  type QaLayerId,
  WIDGET_TYPES,
  type WidgetType,
} from '../../lesson/lesson-script.ts';
import { cleanStaffNote, STAFF_NOTE_MAX } from '../staff-notes.ts';
import { LEFT_GROUP_SCREENS, type LeftGroup, type PlanBlockType } from './block-catalogue.ts';
import type { BookChoice } from './block-type-record.ts';
import { CARD_TITLE_MAX, cleanCardLines, isCardLines } from './card-lines.ts';

/** The settings of a plan's block; which of them count depends on its type. */
export interface BlockContent extends YesNoSettings {
  readonly cards_add?: readonly string[];
  readonly cards_remove?: readonly string[];
  readonly auto_flip?: 'MANUAL' | 'EVERY_5S';
  /** The Fundamental class at the big screen. */
  readonly left_group?: LeftGroup;
  readonly tools_off?: readonly WidgetType[];
  readonly int_card?: string;
  readonly adv_card?: string;
  readonly a3_first?: 'INT' | 'ADV';
  /** Another lesson whose picture book is told. */
  readonly story?: LessonId;
  readonly book?: BookChoice;
  readonly qa_off?: readonly QaLayerId[];
  /** The teacher's own questions. */
  readonly qa_text?: Readonly<Partial<Record<QaLayerId, string>>>;
  readonly game?: string;
  readonly word_pool?: 'WEEK' | 'WAVE';
  readonly card_title?: string;
  readonly card_lines?: readonly string[];
  readonly card_lead?: Seat;
}

/**
 * An absent setting stands for the value here, because yesNoRules leaves out a setting that equals
 * it. Changing a default therefore changes what blocks stored without that key mean.
 */
export const BLOCK_SETTING_DEFAULTS = {
  red_card: true,
  book_circle: true,
  spiral: true,
  review_cards: true,
  igbo_gloss: true,
  returnee_catchup: true,
  quiet_corner: true,
  qa_igbo: true,
  fold_guide: true,
  book_bank: true,
  read_to_three: true,
  spare_book: true,
  role_play: false,
  colouring: false,
} as const satisfies Record<string, boolean>;
export type YesNoSetting = keyof typeof BLOCK_SETTING_DEFAULTS;
/**
 * Derived from the defaults, so a new entry there becomes a field of BlockContent and gets its
 * rule from yesNoRules. It must still be listed in BLOCK_SETTING_KEYS before a block can keep it.
 */
type YesNoSettings = { readonly [Key in YesNoSetting]?: boolean };

export const YES_NO_SETTINGS = Object.keys(BLOCK_SETTING_DEFAULTS) as readonly YesNoSetting[];
export type SettingKey = keyof BlockContent;

/**
 * Serves as both a filter and an order. A key that is not listed for the block's type is left out
 * without an error, and normaliseBlockContent writes the kept keys in the order given here.
 */
export const BLOCK_SETTING_KEYS: Readonly<Record<PlanBlockType, readonly SettingKey[]>> = {
  silent_signal: ['spiral', 'cards_add', 'cards_remove', 'auto_flip', 'review_cards'],
  station_split: [
    'left_group',
    'tools_off',
    'red_card',
    'int_card',
    'adv_card',
    'a3_first',
    'book_circle',
  ],
  break: [],
  storytelling: ['story', 'book', 'igbo_gloss', 'role_play'],
  buddy_reading: ['returnee_catchup', 'quiet_corner'],
  tiered_qa: ['qa_off', 'qa_text', 'qa_igbo'],
  learning_game: ['game', 'word_pool'],
  fold_and_bookbank: ['fold_guide', 'book_bank', 'read_to_three', 'spare_book', 'colouring'],
  custom_card: ['card_title', 'card_lines', 'card_lead'],
  one_to_one_tests: ['card_title', 'card_lines'],
  typed: [],
};

export const QA_TEXT_MAX = 90;
/**
 * The problem text of CARDS_RULE spells this number out, so the two have to change together.
 */
const MAX_CARDS = 12;
export const MAX_ADDED_PROMPTS = 3;

/**
 * The functions work as a pair: accepts judges a raw value without changing it, and clean calls
 * string and array methods on the strength of that verdict.
 */
interface SettingRule<Value> {
  readonly accepts: (value: unknown) => boolean;
  readonly problem: string;
  /** The value as it is stored; nothing when it only repeats the default. */
  readonly clean: (value: Value) => Value | undefined;
}

const CARDS_RULE: SettingRule<readonly string[]> = {
  // The length is checked before repeats are removed, so 13 entries are refused even if two of
  // them are the same. An empty list is accepted and then stored as no setting.
  accepts: value => isListUpTo(value, MAX_CARDS, card => isTextUpTo(card, 40)),
  problem: 'should list up to 12 cards.',
  clean: cards => someOf(distinctTexts(cards).slice(0, MAX_CARDS)),
};

const CARD_NUMBER_RULE: SettingRule<string> = {
  accepts: value => typeof value === 'string' && cardNumber(value) !== null,
  problem: 'should be a card number like #7A.',
  // Null has to become undefined here, since normaliseBlockContent drops only undefined and would
  // store a null.
  clean: text => cardNumber(text) ?? undefined,
};

/**
 * The `-?` makes a rule compulsory for every key of BlockContent, so a new setting without one
 * fails the type check. The yes-no rules are spread first because the `spiral` entry below must
 * replace the general one.
 */
const RULES: { readonly [Key in SettingKey]-?: SettingRule<NonNullable<BlockContent[Key]>> } = {
  ...yesNoRules(),
  // Kept as it was picked: the club's own warm-up may start with the other cards.
  spiral: {
    accepts: value => typeof value === 'boolean',
    problem: 'should be true or false.',
    // The general rule would drop `true` as the default. A stored `true` is what lets
    // applyBlockTypes tell a block's own choice from no choice when the type's main control was
    // changed.
    clean: value => value,
  },
  cards_add: CARDS_RULE,
  cards_remove: CARDS_RULE,
  int_card: CARD_NUMBER_RULE,
  adv_card: CARD_NUMBER_RULE,
  left_group: choiceRule(Object.keys(LEFT_GROUP_SCREENS) as LeftGroup[], 'should be B1 or B2.'),
  a3_first: choiceRule(['INT', 'ADV'], 'should be INT or ADV.'),
  auto_flip: choiceRule(['MANUAL', 'EVERY_5S'], 'should be MANUAL or EVERY_5S.', 'MANUAL'),
  word_pool: choiceRule(['WEEK', 'WAVE'], 'should be WEEK or WAVE.', 'WEEK'),
  card_lead: choiceRule(SEATS, 'should be A1, A2 or A3 (written T1, T2 or T3 in the file).', 'T1'),
  tools_off: {
    accepts: value => isListUpTo(value, WIDGET_TYPES.length, tool => isOneOf(WIDGET_TYPES, tool)),
    problem: 'should list left-side tools.',
    // Filtering the fixed list instead of the input removes repeats and gives the same order
    // however the tools were picked.
    clean: tools => someOf(WIDGET_TYPES.filter(tool => tools.includes(tool))),
  },
  story: { accepts: isLessonId, problem: 'should be L01 to L12.', clean: lesson => lesson },
  book: {
    accepts: isBookChoice,
    problem: 'should be the lesson story or a book from Stories.',
    clean: cleanBook,
  },
  qa_off: {
    accepts: value => isListUpTo(value, QA_LAYER_IDS.length, layer => isOneOf(QA_LAYER_IDS, layer)),
    problem: 'should list question layers.',
    clean: layers => someOf(QA_LAYER_IDS.filter(layer => layers.includes(layer))),
  },
  qa_text: {
    accepts: isQuestionTexts,
    problem: `should be questions up to ${QA_TEXT_MAX} letters.`,
    // A layer without a text becomes an empty string, which textsByKey leaves out; if no text
    // remains, the setting itself is not stored.
    clean: texts => textsByKey(QA_LAYER_IDS, layer => trimmedTo(texts[layer] ?? '', QA_TEXT_MAX)),
  },
  game: {
    accepts: value => isNameUpTo(value, 40),
    problem: 'should be a game name.',
    clean: game => game.trim() || undefined,
  },
  card_title: {
    accepts: value => isTextUpTo(value, CARD_TITLE_MAX),
    problem: `should be a title up to ${CARD_TITLE_MAX} letters.`,
    clean: title => trimmedTo(title, CARD_TITLE_MAX) || undefined,
  },
  card_lines: {
    accepts: isCardLines,
    problem: 'should be up to 3 lines of up to 60 letters.',
    clean: lines => someOf(cleanCardLines(lines)),
  },
};

/** The settings of a block that was read, made sound; nothing when one left a line in `errors`. */
export function validateBlockContent(
  type: PlanBlockType,
  content: Fields,
  path: string,
  errors: string[],
): BlockContent | undefined {
  // Only undefined counts as not set. A null is present and goes to its rule.
  const present = BLOCK_SETTING_KEYS[type].filter(key => content[key] !== undefined);
  const wrong = present.filter(key => !RULES[key].accepts(content[key]));
  errors.push(...wrong.map(key => `${path}.${key}: ${RULES[key].problem}`));
  // One wrong setting withholds the whole content, not just its own key. The cast covers the
  // listed keys, which have passed their rules; unlisted ones may still be there, and normalising
  // leaves them out.
  return wrong.length > 0 ? undefined : normaliseBlockContent(type, content as BlockContent);
}

/** What differs from the defaults, always in the same order; nothing when all is usual. */
export function normaliseBlockContent(
  type: PlanBlockType,
  content: BlockContent | undefined,
): BlockContent | undefined {
  // For silent_signal, `{ review_cards: true, auto_flip: 'EVERY_5S', spiral: true }` gives spiral
  // and then auto_flip: review_cards repeats its default, and the order comes from
  // BLOCK_SETTING_KEYS.
  const kept = BLOCK_SETTING_KEYS[type].flatMap(key => {
    const value = content?.[key];
    if (value === undefined) return [];
    const cleaned = (RULES[key] as SettingRule<typeof value>).clean(value);
    // Comparing with undefined keeps a cleaned `false`. The pair sits in a second array because
    // flatMap takes one level off.
    return cleaned === undefined ? [] : [[key, cleaned] as const];
  });
  return kept.length > 0 ? Object.fromEntries(kept) : undefined;
}

/** `07a` is card `#7A`; null for a text that is no card number. */
export function cardNumber(text: string): string | null {
  // The `#` is optional and the A may be in either case, so `# 12a` gives `#12A`, while `100A` has
  // too many digits and gives null.
  const digits = /^#?\s*(\d{1,2})A$/i.exec(text.trim())?.[1];
  return digits ? `#${Number(digits)}A` : null;
}

export function isBookChoice(value: unknown): value is BookChoice {
  if (!isFields(value)) return false;
  return value.src === 'LESSON' || (value.src === 'LIBRARY' && isNameUpTo(value.story_id, 120));
}

/** The adults' notes on a block that was read; nothing when one left a line in `errors`. */
export function parseStaffNotes(
  notes: unknown,
  path: string,
  errors: string[],
): StoredStaffNotes | undefined {
  if (!isFields(notes)) {
    errors.push(`${path}: should be an object.`);
    return undefined;
  }
  // Only the known seats are looked at: a missing note is fine, and other keys raise no error and
  // are not stored.
  const isWrong = (seat: Seat) =>
    notes[seat] !== undefined && !isTextUpTo(notes[seat], STAFF_NOTE_MAX);
  const wrong = SEATS.filter(isWrong);
  errors.push(
    ...wrong.map(
      seat =>
        `${path}.${seat} (${seatLabel(seat)}): should be text up to ${STAFF_NOTE_MAX} letters.`,
    ),
  );
  return wrong.length > 0 ? undefined : normaliseStaffNotes(notes);
}

export function normaliseStaffNotes(
  notes: Readonly<Partial<Record<Seat, unknown>>>,
): StoredStaffNotes | undefined {
  return textsByKey(SEATS, seat => cleanStaffNote(notes[seat]));
}

/** The lines that a plan adds to the adults' prompts; nothing when none is left. */
export function normalisePromptAdd(lines: readonly unknown[]): string[] | undefined {
  const cleaned = lines.flatMap(line => cleanStaffNote(line) ?? []);
  // Repeats go after cleaning and before the cut, so four lines of which two are equal once
  // cleaned still give three prompts.
  return someOf([...new Set(cleaned)].slice(0, MAX_ADDED_PROMPTS));
}

type StoredStaffNotes = Readonly<Partial<Record<Seat, string>>>;

function yesNoRules(): { readonly [Key in YesNoSetting]: SettingRule<boolean> } {
  const ruleOf = (key: YesNoSetting): SettingRule<boolean> => ({
    accepts: value => typeof value === 'boolean',
    problem: 'should be true or false.',
    // With a default of true, `red_card: true` is dropped and `red_card: false` is kept; for
    // `role_play`, whose default is false, it is the other way round.
    clean: value => (value === BLOCK_SETTING_DEFAULTS[key] ? undefined : value),
  });
  const rules = YES_NO_SETTINGS.map(key => [key, ruleOf(key)]);
  return Object.fromEntries(rules) as Record<YesNoSetting, SettingRule<boolean>>;
}

function choiceRule<Choice extends string>(
  choices: readonly Choice[],
  problem: string,
  usual?: Choice,
): SettingRule<Choice> {
  return {
    accepts: value => isOneOf(choices, value),
    problem,
    // Without a usual choice this compares with undefined, so an accepted choice is stored
    // whichever it is.
    clean: value => (value === usual ? undefined : value),
  };
}

function isQuestionTexts(value: unknown): boolean {
  if (!isFields(value)) return false;
  return Object.entries(value).every(
    ([layer, text]) => isOneOf(QA_LAYER_IDS, layer) && isTextUpTo(text, QA_TEXT_MAX),
  );
}

/** The lesson's own story is the default. */
function cleanBook(book: BookChoice): BookChoice | undefined {
  // A shelf book whose id is blank after trimming falls back to the lesson's story too. The result
  // is built anew, so other fields of the book that was read are not stored.
  const story_id = book.src === 'LIBRARY' ? book.story_id.trim() : '';
  return story_id ? { src: 'LIBRARY', story_id } : undefined;
}

function textsByKey<Key extends string>(
  keys: readonly Key[],
  textOf: (key: Key) => string | undefined,
): Partial<Record<Key, string>> | undefined {
  // The truth test leaves out both undefined and empty texts, and the result follows the order of
  // `keys`.
  const texts = keys.map(key => [key, textOf(key)] as const).filter(([, text]) => text);
  return texts.length > 0 ? (Object.fromEntries(texts) as Partial<Record<Key, string>>) : undefined;
}

function someOf<Item>(items: Item[]): Item[] | undefined {
  return items.length > 0 ? items : undefined;
}

function isListUpTo(value: unknown, max: number, accepts: (item: unknown) => boolean): boolean {
  return Array.isArray(value) && value.length <= max && value.every(accepts);
}
