/*
 * Draws the switches that work at any step, followed by the buttons that belong to one kind of
 * step. The latter stay visible but disabled elsewhere, so the grid keeps its shape as the lesson
 * moves on. Labels and pressed looks follow the reported status, and each press sends one command.
 */
import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import type { StepKind } from '../../../rules/lessons/messages/lesson-terms.ts';
import { BLEND_STAGE_LABELS } from '../../../rules/lessons/sound-boxes.ts';
import { CommandButton } from './CommandButton.tsx';
import styles from './LessonRemotePanel.module.css';

/** The screen's switches, and what each kind of step can do. */
export function ScreenAndSong(controls: ControlsProps) {
  const { status } = controls;
  // The default turns a missing status into false, so a switch keeps its aria-pressed attribute
  // even before the first status.
  const isOn = (pressed = false) => ({ controls, pressed });
  // No pressed value is passed, so these are plain buttons and not toggles. With a null status the
  // kind is undefined, which matches nothing, and the button is disabled.
  const onlyAt = (kind: StepKind) => ({ controls, disabled: status?.step_kind !== kind });
  // Falls back to the label of SEGMENT while there is no status or no blend stage.
  const blend = BLEND_STAGE_LABELS[status?.elkonin_blend ?? 'SEGMENT'].toLowerCase();
  // While a sound pair is set, its word and the right hand are shown here for the adult to read
  // out. The button that asks for a pair passes a function as its command, so each press draws a
  // new random number; a plain object would repeat one number until the next render.
  const quiz = status?.trap_quiz;
  return (
    <div role="group" aria-label="Screen and song" class={styles.pairs}>
      <CommandButton {...isOn(status?.dark)} id="dark" command={{ type: 'DARK' }}>
        {status?.dark ? 'Light the screen' : 'Dark screen'}
      </CommandButton>
      <CommandButton
        {...isOn(status?.show_scaffolds)}
        id="scaffolds"
        command={{ type: 'SCAFFOLDS' }}
      >
        Dots and hearts (H)
      </CommandButton>
      <CommandButton {...isOn(status?.focus)} id="focus" command={{ type: 'FOCUS' }}>
        Focus mode
      </CommandButton>
      <CommandButton {...onlyAt('SONG')} id="song" command={{ type: 'SONG' }}>
        {status?.song === 'PLAYING' ? 'Pause the song' : 'Start the song'}
      </CommandButton>
      <CommandButton
        {...onlyAt('ELKONIN')}
        id="blend"
        command={{ type: 'ELKONIN', action: { type: 'blend' } }}
      >
        {`Sound boxes: ${blend} (S)`}
      </CommandButton>
      <CommandButton
        {...onlyAt('TRAP')}
        id="trap-show"
        command={{ type: 'TRAP', action: { type: 'go' } }}
      >
        Trap card: show (Space)
      </CommandButton>
      <CommandButton
        {...onlyAt('TRAP')}
        id="trap-again"
        command={{ type: 'TRAP', action: { type: 'reset' } }}
      >
        Trap card: again (R)
      </CommandButton>
      <CommandButton
        {...onlyAt('TRAP')}
        id="trap-quiz"
        command={() => ({ type: 'TRAP', action: { type: 'quiz', rand: Math.random() } })}
      >
        Sound pair: random one (X)
      </CommandButton>
      {quiz && (
        <p class={styles.answer} data-testid="remote-quiz-answer">
          Say <b>{quiz.word}</b> · answer: {quiz.hand === 'LEFT' ? 'left hand' : 'right hand'}
        </p>
      )}
      <CommandButton
        {...onlyAt('WRITE')}
        id="write-again"
        command={{ type: 'WRITE', action: 'AGAIN' }}
      >
        Writing: watch again (R)
      </CommandButton>
      <CommandButton
        {...onlyAt('WRITE')}
        id="write-stop"
        command={{ type: 'WRITE', action: 'STOP' }}
      >
        Writing: stop moving
      </CommandButton>
    </div>
  );
}
