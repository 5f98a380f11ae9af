/*
 * Holds the built-in block types as full records, in the same shape as the types a club makes, so
 * that cleaning, checking and the editor treat both alike. Each entry writes out only its own
 * wording, place and controls; builtin adds the name, phase and minutes from the tables that plans
 * use. The table is built while the module loads, so CATALOGUE_STAMP has to stand above it, and
 * the helpers below it work only because function declarations are hoisted. An app mark on a
 * control ties it to the application: the choices of silent_signal stay fixed, while those of
 * one_to_one_tests, which has no mark, can be rewritten by a club.
 */
import { BLOCK_NAMES } from '../lesson-plan.ts';
import { defaultBlockMinutes } from '../session-presets.ts';
import { BLOCK_CATALOGUE, type BuiltinBlockType, QUIET_CARD_TITLE } from './block-catalogue.ts';
import { BLOCK_SETTING_DEFAULTS } from './block-settings.ts';
import type { BlockField, BlockType, MainControl, SettingValue } from './block-type-record.ts';

/** The stamp of a type that nobody has edited: older than every edit. */
export const CATALOGUE_STAMP = '1970-01-01T00:00:00.000Z';

/** The codes that a block's `content` holds for the options of a choice, in their order. */
export const BLOCK_CHOICE_CODES: Readonly<Partial<Record<string, readonly string[]>>> = {
  word_pool: ['WEEK', 'WAVE'],
  left_group: ['B1', 'B2'],
  a3_first: ['INT', 'ADV'],
  card_lead: ['T1', 'T2', 'T3'],
};

/** The built-in block types as the club's editor shows them. */
export const BUILTIN_BLOCK_TYPES: Readonly<Record<BuiltinBlockType, BlockType>> = {
  silent_signal: builtin('silent_signal', {
    about:
      'Flashcards of the sounds the children have had so far. No lesson to pick: it follows the whole class.',
    place: 'SCREEN',
    scope: 'EVERY',
    who: 'T1',
    main: {
      kind: 'CHOICE',
      label: 'Cards',
      options: ['Review mix (3 + 2 + 1)', 'This lesson’s cards'],
      value: 'Review mix (3 + 2 + 1)',
      app: 'spiral',
    },
    fields: [
      setting('cards_add', 'Add cards', 'SOUNDS', []),
      setting('cards_remove', 'Take out cards', 'SOUNDS', []),
      toggle('review_cards', 'Add sounds from approved skill-check plans'),
    ],
  }),
  station_split: builtin('station_split', {
    about:
      'Two rounds: one group at the big screen, the others away. Each class picks its own lesson.',
    place: 'EITHER',
    scope: 'CLASS',
    who: 'T1',
    main: { kind: 'LESSON', label: 'Lesson' },
    fields: [
      choice('left_group', 'At the big screen', ['F1', 'F2']),
      setting('tools_off', 'Tools to leave out', 'SEVERAL', []),
      toggle('red_card', 'Red card strip'),
      choice('a3_first', 'A3 starts with', ['Intermediate', 'Advanced']),
      toggle('book_circle', 'Book Circle strip'),
    ],
  }),
  break: builtin('break', {
    about: 'A rest. Nothing to teach.',
    place: 'SCREEN',
    scope: 'EVERY',
    who: null,
    main: { kind: 'NONE', label: '' },
    fields: [],
  }),
  storytelling: builtin('storytelling', {
    about: 'The whole room reads one book together.',
    place: 'SCREEN',
    scope: 'EVERY',
    who: 'T1',
    main: { kind: 'BOOK', label: 'Book', app: 'book' },
    fields: [
      toggle('igbo_gloss', 'Igbo meaning bubbles'),
      toggle('role_play', 'Role play after the story (a hint for the teacher)'),
    ],
  }),
  buddy_reading: builtin('buddy_reading', {
    about: 'Pairs read the little book on paper. The little book follows each class’s lesson.',
    place: 'AWAY',
    scope: 'CLASS',
    who: 'MENTOR',
    main: { kind: 'LESSON', label: 'Little book' },
    fields: [
      toggle('returnee_catchup', '5-minute catch-up for children back after a missed week'),
      toggle('quiet_corner', 'Quiet check-in corner on the big screen'),
    ],
  }),
  tiered_qa: builtin('tiered_qa', {
    about: 'Three question cards about the picture book.',
    place: 'SCREEN',
    scope: 'EVERY',
    who: 'T1',
    main: { kind: 'NONE', label: '' },
    fields: [
      setting('qa_off', 'Cards to leave out', 'SEVERAL', []),
      toggle('qa_igbo', 'Igbo hints'),
    ],
  }),
  learning_game: builtin('learning_game', {
    about: 'A whole-room game with the words of the lesson.',
    place: 'SCREEN',
    scope: 'EVERY',
    who: 'T1',
    main: { kind: 'CHOICE', label: 'Game', app: 'game' },
    fields: [
      choice(
        'word_pool',
        'Words',
        ['This week’s new words', 'This stage’s mix'],
        'This week’s new words',
      ),
    ],
  }),
  fold_and_bookbank: builtin('fold_and_bookbank', {
    about: 'Children fold their little book to take home.',
    place: 'SCREEN',
    scope: 'EVERY',
    who: 'T1',
    main: { kind: 'LESSON', label: 'Little book' },
    fields: [
      toggle('fold_guide', 'Folding steps on the big screen'),
      toggle('read_to_three', 'The take-home reminder and the parent voice note'),
      toggle('spare_book', 'Last week’s little book for children who come back'),
      toggle('colouring', 'Colouring time (a hint for the adults)'),
    ],
  }),
  custom_card: builtin('custom_card', {
    about: 'A one-off big card. If you use the same card often, make it a block type instead.',
    place: 'SCREEN',
    scope: 'EITHER',
    who: 'T1',
    main: { kind: 'TEXT', label: 'Title', app: 'card_title' },
    fields: [
      setting('card_lines', 'Three lines', 'LINES', []),
      choice('card_lead', 'Who leads', ['A1', 'A2', 'A3'], 'A1'),
    ],
  }),
  one_to_one_tests: builtin('one_to_one_tests', {
    about:
      'Adults test children one by one; the others get a quiet card. Start assessment opens To assess.',
    place: 'AWAY',
    scope: 'EVERY',
    who: 'T2',
    main: {
      kind: 'CHOICE',
      label: 'Test',
      options: ['Placement', 'Skill check', 'Placement and skill check'],
      value: 'Placement',
    },
    fields: [
      setting('card_title', 'Quiet card title', 'TEXT', QUIET_CARD_TITLE),
      setting('card_lines', 'Quiet card lines', 'LINES', []),
    ],
  }),
};

/**
 * What an entry of the table has to write out itself. Name, phase and minutes are not among these
 * parts, so an entry that tries to set one of them doesn't compile and can't drift away from the
 * values that plans use.
 */
type OwnParts = Pick<BlockType, 'about' | 'place' | 'scope' | 'who' | 'fields'> & {
  readonly main: MainControl;
};

/** Name, phase and minutes come from where plans take them. */
function builtin(id: BuiltinBlockType, own: OwnParts): BlockType {
  // The usual minutes come from another source than min and max and must lie between them.
  // Otherwise normalizeBlockType would clamp them, and an edited copy would show other minutes
  // than the untouched type.
  const { phase, min, max } = BLOCK_CATALOGUE[id];
  return {
    id,
    name: BLOCK_NAMES[id],
    about: own.about,
    phase,
    place: own.place,
    scope: own.scope,
    minutes: defaultBlockMinutes(id),
    min,
    max,
    who: own.who,
    main: own.main,
    fields: own.fields,
    screen: 'APP',
    updated_at: CATALOGUE_STAMP,
  };
}

/**
 * Makes a field that the application reads by its id, so the id has to be the key under which a
 * block stores its value. The default is required here; a choice that may start without one goes
 * through choice instead.
 */
function setting(
  id: string,
  label: string,
  kind: BlockField['kind'],
  value: SettingValue,
): BlockField {
  // The app mark survives a club's edit, because the cleaning starts from this record and lays
  // only the label and a fitting default over it.
  return { id, label, kind, value, app: true };
}

/**
 * The key type ties each toggle to an entry of BLOCK_SETTING_DEFAULTS: an id without a default
 * there doesn't compile. The default is thus changed in that table, not here, and
 * toggle('qa_igbo', 'Igbo hints') needs no third argument.
 */
function toggle(id: keyof typeof BLOCK_SETTING_DEFAULTS, label: string): BlockField {
  return setting(id, label, 'TOGGLE', BLOCK_SETTING_DEFAULTS[id]);
}

/**
 * The options are the words shown to adults; where a block's content holds codes,
 * BLOCK_CHOICE_CODES pairs them by position. For word_pool, 'This week’s new words' is first and
 * so is WEEK, so reordering one list means reordering the other. An id such as left_group has no
 * default: without a value from the club or the block, reading the setting gives undefined.
 */
function choice(id: string, label: string, options: readonly string[], value?: string): BlockField {
  // Without a default the value key is left out altogether, not stored as undefined.
  return {
    id,
    label,
    kind: 'CHOICE',
    options,
    ...(value !== undefined && { value }),
    app: true,
  };
}
