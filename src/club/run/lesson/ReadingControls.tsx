/*
 * Lets the adult lead the class through a text word by word and move a story between its stages.
 * Each row appears only when the status has words or a story stage for it. Presses only send
 * commands, so the position and the pressed stage change when a new status arrives.
 */
import { ControlRow } from '../../../lessons/controls/ControlRow.tsx';
import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import { STORY_STAGE_NAMES } from '../../../rules/course/lesson/screen-calls.ts';
import { STORY_STAGES } from '../../../rules/stories/reading/story-stages.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import styles from './ReadingControls.module.css';

/** The word that the class reads along, and the stage of the story. */
export function ReadingControls({ status, send }: ControlsProps) {
  if (!status) return null;
  // `active_word` counts from 0 and is null while nobody reads along, so it must be compared with
  // null and not tested for truth. With 3 words, 0 gives “Word 1 of 3” and “Next word →”, while
  // null gives “Read along (Space)”. Both labels send the same delta of 1.
  const { words, active_word, pvr } = status;
  return (
    <>
      {words > 0 && (
        <div data-testid="lesson-controls-read">
          <ControlRow label="Read along">
            <Button
              {...EVERY_PRESS_COUNTS}
              disabled={active_word === null}
              onClick={() => send({ type: 'WORD', delta: -1 })}
            >
              ← Word
            </Button>
            <Button
              {...EVERY_PRESS_COUNTS}
              class={styles.onward}
              onClick={() => send({ type: 'WORD', delta: 1 })}
            >
              {active_word === null ? 'Read along (Space)' : 'Next word →'}
            </Button>
            {active_word !== null && (
              <>
                <Button onClick={() => send({ type: 'WORD_AT', index: null })}>
                  Stop reading along
                </Button>
                <span class="muted" data-testid="lesson-controls-word">
                  Word {active_word + 1} of {words}
                </span>
              </>
            )}
          </ControlRow>
        </div>
      )}
      {pvr && (
        <ControlRow label="Story stage">
          {STORY_STAGES.map(stage => (
            <ToggleChip
              key={stage}
              pressed={stage === pvr}
              data-testid={`lesson-controls-stage-${stage}`}
              onValue={() => send({ type: 'PVR', stage })}
            >
              {STORY_STAGE_NAMES[stage]}
            </ToggleChip>
          ))}
        </ControlRow>
      )}
    </>
  );
}
