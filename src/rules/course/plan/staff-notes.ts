import { asSentence } from '../../../base/as-sentence.ts';
import { childrenText } from '../../../base/figure-text.ts';
import { type Seat, type StaffMode, seatsForStaffMode } from '../../model/club-constants.ts';
import { QUIET_CARD_TITLE } from './block-types/block-catalogue.ts';
import { isForSkillChecks, type PlanBlock } from './lesson-plan.ts';
import {
  CHILDREN_STAY,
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
}

type NotedBlock = Pick<
  PlanBlock,
  'block_type' | 'content' | 'staff_notes' | 'type_name' | 'values'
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
  if (mode === '3_ADULTS') return notes;
  if (block.block_type === 'one_to_one_tests') {
    const forTwo = (text: string) => text.replaceAll('{quarter}', '{half}');
    return { T1: forTwo(notes.T1), T2: forTwo(notes.T2), T3: '' };
  }
  // The built-in notes for two have A3's share already; the older groups work in pairs then.
  const ofA3 = block.block_type === 'station_split' ? undefined : block.staff_notes?.T3;
  const T2 = ofA3 ? `${asSentence(notes.T2)}${NO_A3_MARKER}${ofA3}` : notes.T2;
  return { T1: notes.T1, T2, T3: '' };
}

/** The seat that leads a card; A2 when the chosen adult is not there. */
export function cardLeadSeat(mode: StaffMode, content: PlanBlock['content']): Seat {
  const lead = content?.card_lead ?? 'T1';
  return seatsForStaffMode(mode).includes(lead) ? lead : 'T2';
}

/** With the number of children in it, which nobody knows before they are here. */
const COUNT_IN_BRACKETS = / \([^()]*\{(present|queue|half|quarter)\}[^()]*\)/g;

/** The label with the day's numbers in place of `{present}`, `{queue}`, `{half}`, `{quarter}`, `{team}`. */
export function fillLabel(label: string, { present, queue, team }: LabelCounts): string {
  const counts = {
    present,
    queue,
    half: Math.ceil(present / 2),
    quarter: Math.ceil(present / 4),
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

/** The lessons begin with INT while F1 is at the big screen, and with ADV while F2 is. */
function splitNotes(
  { content }: NotedBlock,
  splitRound: number,
  { f1_at_screen, f2_at_screen }: typeof STAFF_NOTES_OF_THREE,
): StaffNotes {
  const atScreen = content?.left_group ?? (splitRound > 0 ? 'B2' : 'B1');
  const { T1, T2 } = atScreen === 'B2' ? f2_at_screen : f1_at_screen;
  const first = content?.a3_first ?? (atScreen === 'B2' ? 'ADV' : 'INT');
  const { T3 } = first === 'ADV' ? f2_at_screen : f1_at_screen;
  const start = splitRound > 0 ? CHILDREN_STAY : '';
  return { T1: start + T1, T2: start + T2, T3 };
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

function testNotes(block: NotedBlock, mode: StaffMode): StaffNotes {
  const title = block.content?.card_title?.trim();
  const rest = `Rest of the class: ${title || lowerFirst(QUIET_CARD_TITLE)}`;
  const tests = isForSkillChecks(block) ? SKILL_CHECKS_IN_TURN : TESTS_IN_TURN;
  return mode === '2_ADULTS' ? { T1: tests, T2: rest, T3: '' } : { T1: tests, T2: tests, T3: rest };
}

function lowerFirst(text: string): string {
  return text.charAt(0).toLowerCase() + text.slice(1);
}
