/*
 * Draws the prompts of a view that has no card for the adults, as one of three boxes: the custom
 * card, the one-to-one tests, or a line that says there are no prompts yet.
 */
import { seatName } from '../../../rules/club/sessions/session-adults.ts';
import type { BlockView } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import type { RunDay } from '../run-day.ts';
import { Line, Lines } from './Lines.tsx';
import styles from './Prompts.module.css';
import type { ViewPrompts } from './prompts-of-view.ts';

interface PlainPromptsProps {
  day: RunDay;
  view: BlockView;
  prompts: ViewPrompts;
}

/** For the views that take nothing from the lesson. */
export function PlainPrompts({ day, view, prompts }: PlainPromptsProps) {
  const { custom, lead, settings } = prompts;
  const { session, records, timeline } = day;
  // Both tests are needed: custom holds the title and lines, but the view decides which box they
  // belong in. The title and the leader are added only where they exist.
  if (custom && view === 'CUSTOM') {
    return (
      <div class={styles.box} data-testid="prompt-custom">
        <p>
          <b>Custom card</b>
          {custom.title && `: ${custom.title}`}
          {lead && ` · led by ${seatName(session, lead, records.teachers)}`}
        </p>
        <Lines lines={custom.lines} />
      </div>
    );
  }
  // Only the mode '2_ADULTS' gets the sentence with one tester; any other mode gets the one with
  // two. An empty title counts as missing here, so the adults then read "a blank card".
  if (custom && view === 'QUIET') {
    return (
      <div class={styles.box} data-testid="prompt-quiet">
        <p>
          <b>One-to-one tests.</b>{' '}
          {timeline.staff_mode === '2_ADULTS'
            ? 'One adult tests children one by one; the other leads the rest of the class.'
            : 'Two adults test children one by one; the third leads the rest of the class.'}{' '}
          Your line on the timeline says which.
        </p>
        <p>Big screen: {custom.title || 'a blank card'}</p>
        <Lines lines={custom.lines} />
      </div>
    );
  }
  // Reached by the other views, and by CUSTOM and QUIET too when custom is missing. The settings
  // line vanishes when it has no text.
  return (
    <div class={styles.box}>
      <Line text="No prompts for this part yet." testid="prompt-placeholder" />
      <Line text={settings} testid="prompt-settings" />
    </div>
  );
}
