import { asSentence } from '../../../base/as-sentence.ts';
import { childrenText } from '../../../base/figure-text.ts';
import { type Seat, type StaffMode, seatsForStaffMode } from '../../model/club-constants.ts';
import { QUIET_CARD_TITLE } from './block-types/block-catalogue.ts';
import { isForSkillChecks, type PlanBlock } from './lesson-plan.ts';
import {
  A2_IN_FIRST_LESSON_OF_TWO,
  CARDS_FIRST,
  CHILDREN_STAY,
  FIRST_LESSON_NOTES,
  NO_A3_MARKER,
  SKILL_CHECKS_IN_TURN,
  STAFF_NOTES_OF_THREE,
  STAFF_NOTES_OF_TWO,
  TESTS_IN_TURN,
} from './staff-note-texts.ts';

/** What each seat does during a block; an empty text when it has nothing to do or is not staffed. */
export type StaffNotes = Readonly<Record<Seat, string>>;

/** The day's numbers that a label may speak of. */
export interface LabelCounts {
  readonly present: number;
  readonly queue: number;
  readonly team?: string;
  /** For how many children one adult has time. */
  readonly most?: number;
  /** In how many parts of the session children are tested; two on a usual first day. */
  readonly rounds?: number;
}

type NotedBlock = Pick<
  PlanBlock,
  'block_type' | 'content' | 'staff_notes' | 'type_name' | 'together' | 'values'
>;

export const STAFF_NOTE_MAX = 160;

/**
 * The notes of a block: the built-in ones, the block's own laid over them, then the rule for two
 * adults. The split round counts the group splits before this one.
 */
export function staffNotesFor(
  block: NotedBlock,
  splitRound = 0,
  mode: StaffMode = '3_ADULTS',
): StaffNotes {
  const notes = { ...builtinNotes(block, splitRound, mode), ...block.staff_notes };
  const isForTwo = mode === '2_ADULTS';
  if (block.block_type !== 'one_to_one_tests') {
    return isForTwo ? { T1: notes.T1, T2: withTasksOfA3(notes.T2, block), T3: '' } : notes;
  }
  const told = (text: string) => {
    if (text === TESTS_IN_TURN && isForSkillChecks(block)) return SKILL_CHECKS_IN_TURN;
    return isForTwo ? text.replaceAll('{quarter}', '{half}') : text;
  };
  return { T1: told(notes.T1), T2: told(notes.T2), T3: isForTwo ? '' : told(notes.T3) };
}

/** As in a lesson for two. The built-in notes for two have their share already; at the tables pairs work alone. */
function withTasksOfA3(own: string, { block_type, staff_notes, together }: NotedBlock): string {
  const hasTables = block_type === 'station_split' && !together;
  const left = hasTables ? '' : staff_notes?.T3?.trim();
  if (!left || !own) return own || left || '';
  if (own === FIRST_LESSON_NOTES.T2 && left === FIRST_LESSON_NOTES.T3) {
    return A2_IN_FIRST_LESSON_OF_TWO;
  }
  return `${asSentence(own)}${NO_A3_MARKER}${left}`;
}

/** The seat that leads a card; A2 when the chosen adult is not there. */
export function cardLeadSeat(mode: StaffMode, content: PlanBlock['content']): Seat {
  const lead = content?.card_lead ?? 'T1';
  return seatsForStaffMode(mode).includes(lead) ? lead : 'T2';
}

/** With the number of children in it, which nobody knows before they are here. */
const COUNT_IN_BRACKETS = / \([^()]*\{(present|queue|half|quarter)\}[^()]*\)/g;

/** The label with the day's numbers in place of `{present}`, `{queue}`, `{half}`, `{quarter}`, `{team}`. */
export function fillLabel(label: string, numbers: LabelCounts): string {
  const { present, queue, team, most = present, rounds = 2 } = numbers;
  const counts = {
    present,
    queue,
    half: Math.min(most, Math.ceil(present / rounds)),
    quarter: Math.min(most, Math.ceil(present / (2 * rounds))),
  };
  return label
    .replace(COUNT_IN_BRACKETS, (text, name: keyof typeof counts) => (counts[name] > 0 ? text : ''))
    .replace(
      /\{(present|queue|half|quarter)\}( children\b)?/g,
      (_, name: keyof typeof counts, children?: string) =>
        children ? childrenText(counts[name]) : String(counts[name]),
    )
    .replaceAll('{team}', () => team || 'your group');
}

/** A typed note as it is stored; nothing when there is none. */
export function cleanStaffNote(value: unknown): string | undefined {
  if (typeof value !== 'string') return undefined;
  return value.trim().slice(0, STAFF_NOTE_MAX).trim() || undefined;
}

function builtinNotes(block: NotedBlock, splitRound: number, mode: StaffMode): StaffNotes {
  const table = mode === '2_ADULTS' ? STAFF_NOTES_OF_TWO : STAFF_NOTES_OF_THREE;
  switch (block.block_type) {
    case 'custom_card':
      return customCardNotes(block, mode);
    case 'typed': {
      const name = block.type_name?.trim();
      const task = name ? `Lead “${name}”` : 'Lead this block';
      return ledNotes(cardLeadSeat(mode, block.content), task, mode);
    }
    case 'one_to_one_tests':
      return testNotes(block, mode);
    case 'station_split':
      return splitNotes(block, splitRound, table);
    default:
      return table[block.block_type];
  }
}

/** The tables name the groups in their usual order; a plan may have F2 at the big screen first. */
function splitNotes(
  { content }: NotedBlock,
  splitRound: number,
  table: typeof STAFF_NOTES_OF_THREE,
): StaffNotes {
  const isLater = splitRound > 0;
  const atScreen = content?.left_group ?? (isLater ? 'B2' : 'B1');
  const { T1, T2 } = atScreen === 'B2' ? table.later_split : table.first_split;
  // The lessons begin with INT while F1 is at the screen, and with ADV while F2 is.
  const a3First = content?.a3_first ?? (atScreen === 'B2' ? 'ADV' : 'INT');
  const { T3 } = a3First === 'ADV' ? table.later_split : table.first_split;
  const inRound = (note: string) => {
    const task = note.replace(CHILDREN_STAY, '');
    return isLater ? CHILDREN_STAY + task.replace(CARDS_FIRST, '') : task;
  };
  return { T1: inRound(T1), T2: inRound(T2), T3 };
}

function customCardNotes({ content }: NotedBlock, mode: StaffMode): StaffNotes {
  const title = content?.card_title?.trim();
  const task = title ? `Big screen: the custom card "${title}"` : 'Big screen: the custom card';
  return ledNotes(cardLeadSeat(mode, content), task, mode);
}

/** One adult leads, the others help. */
function ledNotes(lead: Seat, task: string, mode: StaffMode): StaffNotes {
  const helpers = seatsForStaffMode(mode).filter(seat => seat !== lead);
  const helperTasks =
    helpers.length === 2
      ? ['Help the children follow', 'Get the next part ready']
      : ['Help the children follow; get the next part ready'];
  const taskOf = (seat: Seat) =>
    seat === lead ? task : (helperTasks[helpers.indexOf(seat)] ?? '');
  return { T1: taskOf('T1'), T2: taskOf('T2'), T3: taskOf('T3') };
}

function testNotes({ content }: NotedBlock, mode: StaffMode): StaffNotes {
  const rest = `Rest of the class: ${content?.card_title?.trim() || lowerFirst(QUIET_CARD_TITLE)}`;
  return mode === '2_ADULTS'
    ? { T1: TESTS_IN_TURN, T2: rest, T3: '' }
    : { T1: TESTS_IN_TURN, T2: TESTS_IN_TURN, T3: rest };
}

function lowerFirst(text: string): string {
  return text.charAt(0).toLowerCase() + text.slice(1);
}
