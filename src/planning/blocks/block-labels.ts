/*
 * Holds the words that the block editor shows for the codes in a block type, and turns such tables
 * into options for a select. Most tables are typed as a Record over their union, so a new code
 * without a label fails to compile; the Partial ones leave gaps on purpose, and their readers
 * handle a missing entry. Two small functions answer what depends on the type or the field:
 * whether a plan sets the value, and what the app's own screen shows.
 */
import { SPLIT_TOOL_NAMES } from '../../rules/course/board/split-tools.ts';
import { QA_LAYER_IDS, WIDGET_TYPES } from '../../rules/course/lesson/lesson-script.ts';
import { PER_BLOCK_KEYS } from '../../rules/course/plan/block-types/block-type-effects.ts';
import type {
  BlockField,
  BlockPlace,
  BlockScope,
  BlockType,
  FieldKind,
  MainKind,
  ScreenKind,
} from '../../rules/course/plan/block-types/block-type-record.ts';
import type { WhoLeads } from '../../rules/course/plan/classes/plan-classes.ts';
import { QA_LAYERS } from '../../rules/course/story/story-questions.ts';
import type { Phase } from '../../rules/model/club-constants.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { TRACK_NAMES } from '../../rules/model/tracks.ts';
import type { SelectOption } from '../../ui/fields/SelectField.tsx';

/**
 * The order of the entries is the order in a select, when optionsOf is called without a list of
 * values.
 */
export const MAIN_KIND_LABELS: Readonly<Record<MainKind, string>> = {
  NONE: 'Nothing',
  LESSON: 'A lesson',
  BOOK: 'A book from Stories',
  CHOICE: 'Pick one of a list',
  TEXT: 'A short text',
};

/**
 * ScreenPart quotes the label of SOUNDS in its hint about missing words, so a new wording here
 * shows there as well.
 */
export const FIELD_KIND_LABELS: Readonly<Record<FieldKind, string>> = {
  TOGGLE: 'On / off',
  CHOICE: 'Pick one',
  TEXT: 'Text',
  NUMBER: 'Number',
  LESSON: 'A lesson',
  BOOK: 'A book from Stories',
  SOUNDS: 'Sounds and words',
  SEVERAL: 'Leave some out',
  LINES: 'Three lines',
};

/**
 * The label of APP is a beginning: appScreenLabel adds what the app shows for the type. ScreenPart
 * replaces this entry by that longer text, or drops the option where there is none.
 */
export const SCREEN_KIND_LABELS: Readonly<Record<ScreenKind, string>> = {
  APP: 'The app’s own',
  CARD: 'A big card',
  BOOK: 'The chosen book',
  WORDS: 'Words, one at a time',
  QUIET: 'A quiet card',
  NONE: 'Nothing',
};

/** The empty key is no phase. */
export const COLOUR_LABELS: Readonly<Record<Phase | '', string>> = {
  PHASE_1_PHONICS: 'Phonics & reading',
  PHASE_2_STORY: 'Story',
  PHASE_3_QA_GAMES: 'Questions & games',
  '': 'Other',
};

export const PLACE_LABELS: Readonly<Record<BlockPlace, string>> = {
  SCREEN: 'Big screen',
  AWAY: 'Away from the screen',
  EITHER: 'Big screen or away',
};

/**
 * EITHER is a key of PLACE_LABELS too, with another text, so the two tables can't be merged into
 * one.
 */
export const SCOPE_LABELS: Readonly<Record<BlockScope, string>> = {
  EVERY: 'Every class together',
  CLASS: 'Each class on its own',
  EITHER: 'Either',
};

/** The empty key is nobody. */
export const TEACHER_LABELS: Readonly<Record<WhoLeads | '', string>> = {
  T1: seatLabel('T1'),
  T2: seatLabel('T2'),
  T3: seatLabel('T3'),
  MENTOR: 'Mentor',
  SELF: 'Children on their own',
  '': '—',
};

/**
 * Has to stand above UNSET_VALUE_LABELS, which reads it while the module loads.
 */
export const SET_WHEN_PLANNED = 'Set when you plan';

/** What stands for the value of a setting that gets one only when a session is planned. */
export const UNSET_VALUE_LABELS: Readonly<Partial<Record<FieldKind, string>>> = {
  LESSON: 'Each class’s lesson',
  BOOK: 'The lesson’s story',
  SEVERAL: 'None left out',
  LINES: SET_WHEN_PLANNED,
};

/** Each block keeps its own choice of these, so a type can't start them. */
export function isSetByPlan({ id, app }: Pick<BlockField, 'id' | 'app'>): boolean {
  // Both conditions count: a setting that isn't the app's own keeps an editable starting value,
  // even if its id is one of the keys. A missing app counts as no.
  return app === true && PER_BLOCK_KEYS.includes(id);
}

/** What can be left out, by the id of the setting. */
export const SEVERAL_OPTIONS: Readonly<Partial<Record<string, readonly SelectOption<string>[]>>> = {
  tools_off: WIDGET_TYPES.map(value => ({ value, label: SPLIT_TOOL_NAMES[value] })),
  qa_off: QA_LAYER_IDS.map(value => ({
    value,
    label: `${TRACK_NAMES[QA_LAYERS[value].band]} card`,
  })),
};

/**
 * Keyed by the id of the block type. The keys are plain strings, so the compiler doesn't notice a
 * misspelt or missing id; the screen option then just disappears from the form.
 */
const APP_SCREENS: Readonly<Partial<Record<string, string>>> = {
  silent_signal: 'flashcards',
  station_split: 'the words and sentences for the group at the screen',
  break: 'the break screen',
  storytelling: 'the pages of the book',
  tiered_qa: 'three question cards',
  learning_game: 'the game board',
  fold_and_bookbank: 'the folding steps',
  custom_card: 'the big card',
  one_to_one_tests: 'the quiet card',
};

/** Null for a type of the club's own. */
export function appScreenLabel({ id }: BlockType): string | null {
  const what = APP_SCREENS[id];
  // For the id "silent_signal" this gives "The app’s own: flashcards".
  return what ? `${SCREEN_KIND_LABELS.APP}: ${what}` : null;
}

/**
 * Without values, all keys of the table become options in the order in which they are written.
 * With values, just those appear, in the given order: SettingRow passes a single kind for a fixed
 * setting.
 */
export function optionsOf<Value extends string>(
  labels: Readonly<Record<Value, string>>,
  values: readonly Value[] = Object.keys(labels) as Value[],
): SelectOption<Value>[] {
  // For FIELD_KIND_LABELS and ["TEXT"] the result is one option with the value "TEXT" and the
  // label "Text".
  return values.map(value => ({ value, label: labels[value] }));
}
