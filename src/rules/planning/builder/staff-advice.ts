import { countText } from '../../../base/figure-text.ts';
import {
  bigWithoutTestsText,
  hasAssessmentBlock,
  PLACEMENT_WITHOUT_TESTS,
  type PlacementTurns,
} from '../../assessment/hub/assessment-blocks.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { planTiming } from '../../course/plan/plan-timing.ts';
import type { StaffModeChange } from '../../course/plan/staff-mode-change.ts';
import { SEATS } from '../../model/club-constants.ts';
import { seatLabel } from '../../model/seats.ts';

/**
 * What the adults are told when the day goes from three of them to fewer, or back. `urgent` says whose check can't
 * wait, null until that is known; the `turns` are of those who come that day.
 */
export function staffAdviceText(
  plan: LessonPlan,
  { to, hide, show }: StaffModeChange,
  adults: number,
  isRound = false,
  cardOfA3: string | null = null,
  urgent: string | null = '',
  turns: Pick<PlacementTurns, 'newChildren' | 'dueForBig'> = { newChildren: 0 },
): { heading: string; items: string[] } {
  const { blocks } = planTiming(plan);
  const { newChildren, dueForBig = 0 } = turns;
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
        ...jobTexts(plan, adults),
        ...(cardOfA3 ? [cardOfA3] : []),
        // In a round the planner has a notice of its own, with a button that adds the tests.
        ...(isRound || hasAssessmentBlock(plan.blocks)
          ? []
          : [
              `No placement checks today (${countText(adults, 'adult')})${urgent === '' && dueForBig === 0 ? ': the list can wait.' : '.'}`,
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
      'A3 is back with Intermediate and Advanced in the groups.',
      'A3’s lines come back in the prompts and script cards.',
      ...(hasBuddies ? ['Placement checks during Reading buddies.'] : []),
    ],
  };
}

function jobTexts({ adults = {} }: LessonPlan, count: number): string[] {
  const inPairs = 'Intermediate and Advanced work in pairs in the groups';
  if (count === 1) {
    return [
      `${inPairs}.`,
      'One adult has one job at a time: the prompts say what the others do by themselves.',
    ];
  }
  const empty = SEATS.find(seat => adults[seat] === null);
  return empty && empty !== 'T3'
    ? [
        `${inPairs}.`,
        `${seatLabel(empty)}’s jobs go to A3: the prompts and script cards show two adults.`,
      ]
    : [`${inPairs}: no A3.`, 'A3’s jobs go to A2: the prompts and script cards show two adults.'];
}
