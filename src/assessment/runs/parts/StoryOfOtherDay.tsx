import { shortDay } from '../../../base/dates.ts';
import { BarAlert } from './BarAlert.tsx';

/** Above questions about a story: after a week a child answers them from memory, and seems not to understand. */
export function StoryOfOtherDay({ day }: { day: string | null }) {
  if (!day) return null;
  return (
    <BarAlert tone="careful" data-testid="story-of-other-day">
      Was the story read on {shortDay(day)}? Then let the child read it again first.
    </BarAlert>
  );
}
