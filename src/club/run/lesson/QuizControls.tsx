/*
 * Offers the questions of the quiz on the big screen, a redraw and two answers by the animal
 * friend. Presses send commands, and the pressed chip follows the reported status.
 */
import { ControlRow } from '../../../lessons/controls/ControlRow.tsx';
import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';

/** The quiz's questions and the animal friend's answer; nothing while a class game is on. */
export function QuizControls({ status, send }: ControlsProps) {
  // The first test also rules out a missing status, so the others can read it directly. An empty
  // list of questions hides both rows.
  if (status?.scene !== 'MOD_GAME_QUIZ' || status.game || status.quiz_item_ids.length === 0) {
    return null;
  }
  // With two questions and step 1, “Question 2” is pressed.
  return (
    <>
      <ControlRow label="Quiz">
        {status.quiz_item_ids.map((_, index) => (
          <ToggleChip
            key={index}
            pressed={status.step === index}
            onValue={() => send({ type: 'QUIZ_SHOW', index })}
          >
            Question {index + 1}
          </ToggleChip>
        ))}
        <Button onClick={() => send({ type: 'QUIZ_REDRAW' })}>Other questions</Button>
      </ControlRow>
      <ControlRow label="Animal friend">
        <Button onClick={() => send({ type: 'FEEDBACK', feedback: 'CELEBRATE' })}>
          Dez: well done
        </Button>
        <Button onClick={() => send({ type: 'FEEDBACK', feedback: 'ENCOURAGE_RETRY' })}>
          Dez: try again
        </Button>
      </ControlRow>
    </>
  );
}
