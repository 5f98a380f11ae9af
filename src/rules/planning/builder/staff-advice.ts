import { countText, listText } from '../../../base/figure-text.ts';
import {
  bigWithoutTestsText,
  hasAssessmentBlock,
  PLACEMENT_WITHOUT_TESTS,
  type PlacementTurns,
} from '../../assessment/hub/assessment-blocks.ts';
import { CARD_TRACKS, type CardTrack } from '../../course/cards/mission-cards.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { planTiming } from '../../course/plan/plan-timing.ts';
import type { StaffModeChange } from '../../course/plan/staff-mode-change.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { seatLabel } from '../../model/seats.ts';
import { TRACK_NAMES } from '../../model/tracks.ts';

/** What is known of the day beside its plan. */
interface AdviceDay {
  readonly isRound?: boolean;
  readonly cardOfA3?: string | null;
  /** Whose check can't wait; null until that is known. */
  readonly urgent?: string | null;
  /** Of those who come that day. */
  readonly turns?: Pick<PlacementTurns, 'newChildren' | 'dueForBig'>;
  /** The older classes that children are in. */
  readonly tables?: readonly CardTrack[];
}

/** What the adults are told when the day goes from three of them to fewer, or back. */
export function staffAdviceText(
  plan: LessonPlan,
  { to, hide, show }: StaffModeChange,
  adults: number,
  {
    isRound = false,
    cardOfA3 = null,
    urgent = '',
    turns: { newChildren, dueForBig = 0 } = { newChildren: 0 },
    tables = CARD_TRACKS,
  }: AdviceDay = {},
): { heading: string; items: string[] } {
  const { blocks } = planTiming(plan);
  const canWait = urgent === '' && newChildren + dueForBig === 0;
  const times = (id: string) => {
    const timing = blocks.find(({ block }) => block.instance_id === id);
    return timing?.start_clock ? ` (${timing.start_clock}–${timing.end_clock})` : '';
  };
  if (to === '2_ADULTS') {
    return {
      heading: `${countText(adults, 'adult')} today.${hide.length > 0 ? ' We suggest hiding Reading buddies.' : ''}`,
      items: [
        ...hide.map(
          id => `Hide Reading buddies${times(id)}. It stays in the plan: Show brings it back.`,
        ),
        ...jobTexts(plan, adults, tables),
        ...(cardOfA3 ? [cardOfA3] : []),
        // In a round the planner has a notice of its own, with a button that adds the tests.
        ...(isRound || hasAssessmentBlock(plan.blocks)
          ? []
          : [
              `No placement checks today (${countText(adults, 'adult')})${canWait ? ': the list can wait.' : '.'}`,
              ...(dueForBig > 0 ? [bigWithoutTestsText(dueForBig, newChildren > 0)] : []),
              ...(urgent ? [urgent] : []),
              ...(dueForBig === 0 || newChildren > 0 ? [PLACEMENT_WITHOUT_TESTS] : []),
            ]),
      ],
    };
  }
  const hasBuddies = show.length > 0;
  return {
    heading: `3 adults again.${hasBuddies ? ' We suggest showing Reading buddies again.' : ''}`,
    items: [
      ...show.map(id => `Show Reading buddies again${times(id)}.`),
      ...(tables.length > 0 ? [`A3 is back with ${namesOf(tables)} in the groups.`] : []),
      'A3’s lines come back in the prompts and script cards.',
      ...(hasBuddies ? ['Placement checks during Reading buddies.'] : []),
    ],
  };
}

function jobTexts(
  { adults = {} }: LessonPlan,
  count: number,
  tables: readonly CardTrack[],
): string[] {
  const missing = SEATS.find(seat => adults[seat] === null) ?? 'T3';
  const pairs = `${namesOf(tables)} ${tables.length === 1 ? 'works' : 'work'} in pairs in the groups`;
  const inPairs = `${pairs}${count !== 1 && missing === 'T3' ? ': no A3' : ''}.`;
  return [...(tables.length > 0 ? [inPairs] : []), whoseJobsText(count, missing)];
}

function whoseJobsText(count: number, missing: Seat): string {
  if (count === 1) {
    return 'One adult has one job at a time: the prompts say what the others do by themselves.';
  }
  const [from, to] = missing === 'T3' ? ['A3', 'A2'] : [seatLabel(missing), 'A3'];
  return `${from}’s jobs go to ${to}: the prompts and script cards show two adults.`;
}

const namesOf = (tables: readonly CardTrack[]) => listText(tables.map(track => TRACK_NAMES[track]));
