import type { BuiltinBlockType } from './block-types/block-catalogue.ts';
import type { StaffNotes } from './staff-notes.ts';

/** Cards and tests are worded from their settings, a group split from the class that is at the big screen. */
type NoteRow =
  | Exclude<BuiltinBlockType, 'station_split' | 'custom_card' | 'one_to_one_tests'>
  | 'f1_at_screen'
  | 'f2_at_screen';

/** Joins what A2 does anyway with what A3 would have done. */
export const NO_A3_MARKER = ' Also (no A3 today): ';

/** Begins the notes of a second group round. */
export const CHILDREN_STAY = 'Children stay, you change groups. ';

export const TESTS_IN_TURN = 'Baseline tests one by one (about {quarter} children)';
/** Only the list of the day tells how many children wait for one. */
export const SKILL_CHECKS_IN_TURN = 'Skill checks one by one';

const olderGroupsFrom = (first: 'INT' | 'ADV') =>
  `The older groups: start with ${first}, change table halfway`;
const PAIRS = 'INT and ADV work in pairs the whole time; a red cap means go and help';

/** A1 leads the big screen, A2 the youngest children, A3 the materials and the older groups. */
export const STAFF_NOTES_OF_THREE: Readonly<Record<NoteRow, StaffNotes>> = {
  silent_signal: {
    T1: 'Big screen: silent signal and sound warm-up',
    T2: 'Check-in as children arrive',
    T3: 'Set out bottle caps, cards and the book box',
  },
  f1_at_screen: {
    T1: 'Big screen: lead F1 (sound buttons, arm tapping, bottle-cap dictation)',
    T2: 'Off-screen corner: lead F2 with paper and bottle caps',
    T3: olderGroupsFrom('INT'),
  },
  f2_at_screen: {
    T1: 'Big screen: lead F2 (sound pairs, words, four sentences)',
    T2: 'Off-screen corner: take F1',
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
    'Check-in as children arrive; set out bottle caps, cards and the book box',
  ),
  f1_at_screen: forTwo(
    'f1_at_screen',
    `Off-screen corner: lead F2 with paper and bottle caps. ${PAIRS}`,
  ),
  f2_at_screen: forTwo('f2_at_screen', `Off-screen corner: take F1. ${PAIRS}`),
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
