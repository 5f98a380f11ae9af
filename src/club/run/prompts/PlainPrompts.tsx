import { seatName, taskSeats } from '../../../rules/club/run/day-adults.ts';
import type { BlockView } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import { shortLevelName } from '../../../rules/model/levels.ts';
import { BREAK_LINE } from '../../../rules/screen/club/stage-slot.ts';
import type { RunDay } from '../run-day.ts';
import { FirstLessonLinks } from './FirstLessonLinks.tsx';
import { Line, Lines } from './Lines.tsx';
import styles from './Prompts.module.css';
import type { ViewPrompts } from './prompts-of-view.ts';

interface PlainPromptsProps {
  day: RunDay;
  view: BlockView;
  prompts: ViewPrompts;
  isRunning: boolean;
}

/** Who tests, with one adult, with two and with three. */
const TESTERS = [
  'Test the children one by one while the others do what the big screen shows.',
  'One adult tests children one by one; the other leads the rest of the class.',
  'Two adults test children one by one; the third leads the rest of the class.',
];

/** For the views that take nothing from the lesson. */
export function PlainPrompts({ day, view, prompts, isRunning }: PlainPromptsProps) {
  const { custom, lead, settings, firstLessons, groupsOnScreen } = prompts;
  // On an assessment day none of them leads the rest of the class.
  const adults = day.session.assessment_day ? 1 : taskSeats(day).length;
  if (custom && view === 'CUSTOM') {
    return (
      <div class={styles.box} data-testid="prompt-custom">
        <p>
          <b>Custom card</b>
          {custom.title && `: ${custom.title}`}
          {lead && ` · led by ${seatName(day, lead)}`}
        </p>
        <Lines lines={custom.lines} />
        {firstLessons.length > 0 && (
          <>
            <p data-testid="prompt-leads-on">
              Press → in the big screen’s window, or Next on a paired phone: the lesson follows this
              card. First come the sound cards for everybody
              {groupsOnScreen.length > 0 &&
                `, then the pages of ${groupsOnScreen.map(shortLevelName).join(' and ')}`}
              .
            </p>
            <FirstLessonLinks lessons={firstLessons} />
          </>
        )}
      </div>
    );
  }
  if (custom && view === 'QUIET') {
    return (
      <div class={styles.box} data-testid="prompt-quiet">
        <p>
          <b>One-to-one tests.</b> {TESTERS[adults - 1]}
          {isRunning && adults > 1 && ' Your line on the timeline says which.'}
        </p>
        <p>Big screen: {custom.title || 'a blank card'}</p>
        <Lines lines={custom.lines} />
      </div>
    );
  }
  if (view === 'BREAK') {
    return (
      <div class={styles.box} data-testid="prompt-break">
        <p>Big screen: “{BREAK_LINE}”</p>
        <p>The music key plays calm music without singing, until you press it again.</p>
        <Line text={settings} testid="prompt-settings" />
      </div>
    );
  }
  return (
    <div class={styles.box}>
      <Line text="No prompts for this part yet." testid="prompt-placeholder" />
      <Line text={settings} testid="prompt-settings" />
    </div>
  );
}
