/*
 * Gives each staffed adult one line for a view, in the order of the seats. blockCueCards starts
 * from a block in a plan: it fills the labels, blends the lesson for the classes seated there and
 * passes both to adultCueCards. That function uses the lesson's screen when there is one and the
 * labels otherwise.
 */
import { type Seat, type StaffMode, seatsForStaffMode } from '../../model/club-constants.ts';
import { type LessonScript, type ScriptAdult, screenOf } from '../lesson/lesson-script.ts';
import {
  BLOCK_CATALOGUE,
  type BlockView,
  isScreenId,
} from '../plan/block-types/block-catalogue.ts';
import { withLead } from '../plan/block-types/type-lead.ts';
import { PLAN_CLASSES, type PlanClass } from '../plan/classes/plan-classes.ts';
import { type RunnablePlan, seatClassesOfBlock } from '../plan/classes/seat-classes.ts';
import { isGroupRound, type PlanBlock } from '../plan/lesson-plan.ts';
import { screenOfBlock } from '../plan/lessons/applied-lesson.ts';
import { blendedLesson } from '../plan/lessons/blended-lesson.ts';
import type { LessonsBySlot } from '../plan/lessons/lessons-by-slot.ts';
import { cleanStaffNote, fillLabel, type StaffNotes, staffNotesFor } from '../plan/staff-notes.ts';
import { ADULT_SEATS, adultOfSeat, firstSentence, VIEW_NAMES } from './script-adults.ts';

/** What each adult does while a view is up, in a line. */
export interface ViewCueCards {
  readonly view: BlockView;
  readonly name: string;
  readonly two_adults: boolean;
  readonly cards: readonly AdultCueCard[];
}

export interface AdultCueCard {
  readonly adult: ScriptAdult;
  readonly seat: Seat;
  readonly text: string;
  /** The plan's note, the lesson's short cue, its long text, or the label of the session's part. */
  readonly source: 'PLAN' | 'CUE' | 'LONG' | 'LABEL';
  /** What A2 takes over when there is no A3. */
  readonly also: string | null;
}

interface CueOptions {
  readonly staff_mode: StaffMode;
  readonly labels: StaffNotes | null;
  readonly block?: PlanBlock | null;
  readonly name?: string;
}

type CueLesson = Pick<LessonScript, 'screens'>;

const PAIRS_CUE = 'INT and ADV work in pairs; a red cap means go and help.';
const NO_LESSON: CueLesson = { screens: [] };

export function adultCueCards(
  lesson: CueLesson,
  view: BlockView,
  { staff_mode, labels, block, name = VIEW_NAMES[view] }: CueOptions,
): ViewCueCards {
  const screen = isScreenId(view) ? screenOf(lesson, view) : undefined;
  const seats = seatsForStaffMode(staff_mode);
  const two_adults = staff_mode === '2_ADULTS';

  // Tries the block's own note, then the short cue, then the first sentence of the long text.
  // Blank notes and cues count as missing, so a field with only spaces does not hide the next
  // source.
  const cueOf = (adult: ScriptAdult): Pick<AdultCueCard, 'text' | 'source'> => {
    const note = cleanStaffNote(block?.staff_notes?.[ADULT_SEATS[adult]]);
    if (note) return { text: note, source: 'PLAN' };
    const cue = screen?.teacher_cues?.[adult].trim();
    if (cue) return { text: cue, source: 'CUE' };
    return { text: firstSentence(screen?.teacher_actions[adult] ?? ''), source: 'LONG' };
  };
  // The pairs cue goes before A3's own line at a split station, even if the block has a T3 note.
  // Elsewhere A2 gets what A3's card would have said, or null when that is empty.
  const takenOver = () =>
    screen?.layout_mode === 'SPLIT_STATION' ? PAIRS_CUE : cueOf('A3').text || null;

  const cards = seats.flatMap((seat): AdultCueCard[] => {
    const adult = adultOfSeat(seat)!;
    if (screen) {
      const also = two_adults && adult === 'A2' ? takenOver() : null;
      return [{ adult, seat, ...cueOf(adult), also }];
    }
    // A blank label gives no card, while a lesson screen gives one to every staffed seat. also
    // stays null here because a label for two adults is a finished text: staffNotesFor has already
    // settled what T2 says.
    const label = labels?.[seat].trim();
    return label ? [{ adult, seat, text: label, source: 'LABEL', also: null }] : [];
  });
  return { view, name, two_adults, cards };
}

/** The cue cards of a plan's block, before anybody knows how many children come. */
export function blockCueCards(
  lessons: LessonsBySlot | null,
  plan: RunnablePlan,
  instanceId: string,
  classes: readonly PlanClass[] = PLAN_CLASSES,
): ViewCueCards | null {
  const index = plan.blocks.findIndex(({ instance_id }) => instance_id === instanceId);
  // An unknown id gives index -1, so block is undefined and the result is null.
  const block = plan.blocks[index];
  if (!block) return null;
  const { staff_mode, blockTypes } = plan;
  // Disabled rounds do not count. In splitNotes the first round has B1 at the screen; after one
  // enabled round the count is 1, which means B2 unless the block sets left_group, and the notes
  // then begin with CHILDREN_STAY.
  const roundsBefore = plan.blocks
    .slice(0, index)
    .filter(before => before.enabled && isGroupRound(before)).length;
  const splitRound = isGroupRound(block) ? roundsBefore : 0;
  const { T1, T2, T3 } = staffNotesFor(withLead(blockTypes, block), splitRound, staff_mode);
  // With zero children, fillLabel drops a bracket that holds a count: "Read ({half} each)" becomes
  // "Read". A bare {half} outside brackets would read 0.
  const uncounted = (label: string) => fillLabel(label, { present: 0, queue: 0 });
  const labels = { T1: uncounted(T1), T2: uncounted(T2), T3: uncounted(T3) };

  const screen = screenOfBlock(block);
  // Only this block's screen gets an entry, as the cards show no other.
  const seatClasses =
    lessons && screen ? { [screen]: seatClassesOfBlock(plan, instanceId, lessons, classes) } : {};
  const lesson = lessons && blendedLesson(lessons, seatClasses);
  // A block without a lesson screen takes the view of its type, which leads to the labels.
  const view = screen ?? BLOCK_CATALOGUE[block.block_type].view;
  return adultCueCards(lesson ?? NO_LESSON, view, { staff_mode, labels, block });
}
