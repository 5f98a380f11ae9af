/*
 * Tells where the lesson is and offers the buttons to move through its steps and words. The text
 * and the limits of the buttons both come from the last reported status. A press sends a change of
 * plus or minus one, never a position, so the phone keeps no count of its own.
 */
import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import { WordToSay } from '../../../lessons/controls/WordToSay.tsx';
import type { LessonStatus } from '../../../rules/lessons/messages/lesson-status.ts';
import { SCENE_LABELS } from '../../../rules/lessons/messages/lesson-terms.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { CommandButton } from './CommandButton.tsx';
import styles from './LessonRemotePanel.module.css';

/** Where the lesson is, and the buttons that are pressed most. */
export function StepPad(controls: ControlsProps) {
  // Back stops at step 0 and Next at the last step: with 5 steps, step 4 gives 4 + 1 >= 5 and
  // disables it. Without a status both are disabled.
  const { status } = controls;
  // A step without words disables both reading buttons.
  const hasWords = status !== null && status.words > 0;
  // Compared with null because 0 is the first word and counts as reading. Before reading starts
  // only the forward button works, and its label offers to begin; going back needs an active word.
  // Neither button checks for the first or last word here.
  const isReading = status !== null && status.active_word !== null;
  return (
    <>
      <p class={styles.status} role="status" data-testid="remote-status">
        {status ? (
          <>
            On the big screen: <b>{SCENE_LABELS[status.scene]}</b>
            {placeText(status)}
            <WordToSay status={status} />
          </>
        ) : (
          'Waiting for the big screen…'
        )}
      </p>
      <div {...EVERY_PRESS_COUNTS} role="group" aria-label="Step" class={styles.steps}>
        <CommandButton
          controls={controls}
          id="back"
          size="large"
          command={{ type: 'STEP', delta: -1 }}
          disabled={!status || status.step === 0}
        >
          ← Back
        </CommandButton>
        <CommandButton
          controls={controls}
          id="next"
          size="large"
          variant="primary"
          command={{ type: 'STEP', delta: 1 }}
          disabled={!status || status.step + 1 >= status.steps}
        >
          Next →
        </CommandButton>
      </div>
      <div
        {...EVERY_PRESS_COUNTS}
        role="group"
        aria-label="Read along"
        class={styles.words}
        data-testid="remote-read"
      >
        <CommandButton
          controls={controls}
          id="word-back"
          command={{ type: 'WORD', delta: -1 }}
          disabled={!hasWords || !isReading}
        >
          ← Word
        </CommandButton>
        <CommandButton
          controls={controls}
          id="word-next"
          command={{ type: 'WORD', delta: 1 }}
          disabled={!hasWords}
        >
          {isReading ? 'Next word →' : 'Read along, word by word'}
        </CommandButton>
      </div>
    </>
  );
}

/**
 * Continues the sentence after the scene's name, hence the comma at the start. Only what differs
 * from an ordinary screen is added, so hidden dots and hearts are named and visible ones are not.
 */
function placeText({
  step,
  steps,
  dark,
  eye_rest,
  overlay,
  show_scaffolds,
  active_word,
  words,
}: LessonStatus): string {
  // Conditions that do not hold leave a falsy entry, which the filter drops before joining, so no
  // stray separators remain. Step 1 of 5, dark, with word index 2 of 7 and nothing else unusual
  // gives ", step 2 of 5 · dark · word 3 of 7".
  return [
    `, step ${step + 1} of ${steps}`,
    dark && 'dark',
    // Both cover the lesson, which goes on under them.
    eye_rest && 'eye rest',
    overlay && 'class call',
    !show_scaffolds && 'dots and hearts hidden',
    active_word !== null && `word ${active_word + 1} of ${words}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
