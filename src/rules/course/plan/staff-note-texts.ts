import type { BuiltinBlockType } from './block-types/block-catalogue.ts';
import type { StaffNotes } from './staff-notes.ts';

/** Cards and tests are worded from their settings; a group split changes after its first round. */
type NoteRow =
  | Exclude<BuiltinBlockType, 'station_split' | 'custom_card' | 'one_to_one_tests'>
  | 'first_split'
  | 'later_split';

/** Joins what A2 does anyway with what A3 would have done. */
export const NO_A3_MARKER = ' Also (no A3 today): ';

/** Ends the task of an adult whose own class has nobody to teach in a group round. */
export const HELP_ANOTHER_GROUP = 'so help another group.';

/** Begins the notes of a second group round. */
export const CHILDREN_STAY = 'Children stay, you change groups. ';

export const TESTS_IN_TURN = 'Baseline tests one by one (about {quarter} children)';
/** Only the list of the day tells how many children wait for one. */
export const SKILL_CHECKS_IN_TURN = 'Skill checks one by one';

/** At the end of the first day: with two adults, A1 merges while A2 has the children. */
export const FIRST_LESSON_NOTES = {
  T1: '5 min: merge results and put children in classes, then 15 min: first F1 and F2 lesson',
  T2: '5 min: merge results and put children in classes, then 15 min: first INT lesson',
  T3: '5 min: rhythm game, then 15 min: first ADV lesson, then 5 min: close',
} as const;
export const A2_IN_FIRST_LESSON_OF_TWO =
  '5 min: rhythm game, then 15 min: first INT and ADV lesson, then 5 min: close';
export const FIRST_LESSON = /first ([A-Z0-9]+)(?: and ([A-Z0-9]+))? lesson/;
/** What they say in place of a lesson that nobody is there for. */
export const HELP_WITH_FIRST_LESSON = 'help with the first lesson';

const olderGroupsFrom = (first: 'INT' | 'ADV') =>
  `The older groups: start with ${first}, change table halfway`;
/** The cards last for both group rounds. */
export const CARDS_FIRST = ': hand out their cards first';
/** Begins what A2 hears of the tables: `pairsAtTables` finds it there. */
export const TABLES_IN_PAIRS = 'INT and ADV work in pairs';
const PAIRS = `${TABLES_IN_PAIRS} the whole time${CARDS_FIRST}; a red cap means go and help`;
/** On the day of the show the families have come for the older groups, too: in their first round and in the next. */
export const PAIRS_IN_SHOW = {
  FIRST: `${TABLES_IN_PAIRS}: let them choose what they will read to the families, such as their own writing, or a page with a younger buddy`,
  NEXT: `${TABLES_IN_PAIRS} until the group at the big screen has shown; then let them read theirs to the families, a minute each`,
} as const;

/** Where the club has its groups stay together. */
export const TOGETHER_NOTES: StaffNotes = {
  T1: 'Big screen: words and sentences with everyone',
  T2: 'Sit with the youngest children',
  T3: 'Help the older children follow',
};

/** A built-in task in a block that the club does without the big screen. */
export const awayFromScreen = (task: string) =>
  task.replace('Big screen: ', 'Away from the screen: ');

/** A1 leads the big screen, A2 the youngest children, A3 the materials and the older groups. */
export const STAFF_NOTES_OF_THREE: Readonly<Record<NoteRow, StaffNotes>> = {
  silent_signal: {
    T1: 'Big screen: silent signal and sound warm-up',
    T2: 'Check-in as children arrive',
    T3: 'Set out bottle tops, cards and the book box',
  },
  first_split: {
    T1: 'Big screen: lead F1 (sound buttons, arm tapping, bottle-top dictation)',
    T2: 'Off-screen corner: lead F2 with paper and bottle tops',
    T3: olderGroupsFrom('INT'),
  },
  later_split: {
    T1: `${CHILDREN_STAY}Big screen: lead F2 (sound pairs, words, four sentences)`,
    T2: `${CHILDREN_STAY}Off-screen corner: take F1`,
    T3: olderGroupsFrom('ADV'),
  },
  break: {
    T1: 'Everyone looks far away, stands and stretches',
    T2: 'Take the youngest children for water and the toilet',
    T3: 'Set out what the next part needs',
  },
  storytelling: {
    T1: 'Big screen: read the picture book with everyone',
    T2: 'Sit with the youngest children',
    T3: 'Sit with the older children',
  },
  buddy_reading: {
    T1: "Reading buddies. Placement checks one by one (today's list: {queue} children)",
    T2: "Reading buddies. Placement checks one by one (today's list: {queue} children)",
    T3: 'Watch the room and the youngest children; halfway, buddies swap who reads',
  },
  tiered_qa: {
    T1: "Big screen: story questions, one group's card at a time",
    T2: 'Sit by the youngest children: Igbo first, then English key words',
    T3: 'Sit with the older children and help them answer',
  },
  learning_game: {
    T1: 'Big screen: whole-class game',
    T2: 'Help children take turns; keep turns fair',
    T3: 'Help children take turns; keep turns fair',
  },
  fold_and_bookbank: {
    T1: 'Big screen: fold the little book step by step',
    T2: 'Help with folding, put names on the little books',
    T3: 'Help with folding',
  },
};

/** Without A3 the second adult takes over what can't be left out. */
export const STAFF_NOTES_OF_TWO: Readonly<Record<NoteRow, StaffNotes>> = {
  silent_signal: forTwo(
    'silent_signal',
    'Check-in as children arrive; set out bottle tops, cards and the book box',
  ),
  first_split: forTwo(
    'first_split',
    `Off-screen corner: lead F2 with paper and bottle tops. ${PAIRS}`,
  ),
  later_split: forTwo('later_split', `${CHILDREN_STAY}Off-screen corner: take F1. ${PAIRS}`),
  break: forTwo(
    'break',
    'Take the youngest children for water and the toilet, then set out what the next part needs',
  ),
  storytelling: forTwo('storytelling', 'Sit with the youngest children'),
  buddy_reading: {
    T1: 'Reading buddies: walk round and listen. No placement checks today (2 adults)',
    T2: STAFF_NOTES_OF_THREE.buddy_reading.T3,
    T3: '',
  },
  tiered_qa: forTwo('tiered_qa', 'Sit with the youngest children (they may answer in Igbo first)'),
  learning_game: forTwo('learning_game', STAFF_NOTES_OF_THREE.learning_game.T2),
  fold_and_bookbank: forTwo('fold_and_bookbank', 'Help with folding'),
};

/** The first adult's task stays as it is with three. */
function forTwo(row: NoteRow, second: string): StaffNotes {
  return { T1: STAFF_NOTES_OF_THREE[row].T1, T2: second, T3: '' };
}
