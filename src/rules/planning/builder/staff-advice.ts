/*
 * Turns a change of staff mode into a heading and a list of lines for the adults. The change
 * brings the ids of the blocks to hide or show, and the plan gives their clock times and tells
 * whether it holds tests.
 */
import { hasAssessmentBlock } from '../../assessment/hub/assessment-blocks.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { planTiming } from '../../course/plan/plan-timing.ts';
import type { StaffModeChange } from '../../course/plan/staff-mode-change.ts';

/** What the adults are told when the day goes from three of them to two, or back. */
export function staffAdviceText(
  plan: LessonPlan,
  { to, hide, show }: StaffModeChange,
): { heading: string; items: string[] } {
  const { blocks } = planTiming(plan);
  const times = (id: string) => {
    const timing = blocks.find(({ block }) => block.instance_id === id);
    // A block without a timing or a start clock gets no times, and the sentence still reads well.
    return timing?.start_clock ? ` (${timing.start_clock}–${timing.end_clock})` : '';
  };
  // The advice to hide appears only when `hide` has ids, with one line for each; the lines about
  // A3 come regardless.
  if (to === '2_ADULTS') {
    return {
      heading: `2 adults today.${hide.length > 0 ? ' We suggest hiding Reading buddies.' : ''}`,
      items: [
        ...hide.map(
          id => `Hide Reading buddies${times(id)}. It stays in the plan: Show brings it back.`,
        ),
        'Intermediate and Advanced work in pairs in the groups: no A3.',
        'A3’s jobs go to A2: the prompts and script cards show two adults.',
        ...(hasAssessmentBlock(plan.blocks)
          ? []
          : ['No placement checks today (2 adults): today’s list waits for next week.']),
      ],
    };
  }
  // Any other mode is worded as a return to three adults.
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
