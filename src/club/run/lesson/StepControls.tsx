/*
 * Moves the lesson a step back or on, works the screen's switches and adds the buttons that suit
 * the kind of step shown. The fixed buttons are there even without a status, while the added ones
 * come from stepButtons, which needs one. Labels and pressed chips follow the reported status, not
 * the press.
 */
import { ControlRow } from '../../../lessons/controls/ControlRow.tsx';
import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import type { LessonCommand } from '../../../rules/lessons/messages/lesson-command.ts';
import type { LessonStatus } from '../../../rules/lessons/messages/lesson-status.ts';
import { BLEND_STAGE_LABELS } from '../../../rules/lessons/sound-boxes.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';

/** Back and on, the screen's switches, and what the step that is shown can do. */
export function StepControls({ status, send }: ControlsProps) {
  // The step kind is tested as well, so the answer line goes away with the TRAP step, whatever
  // `trap_quiz` holds after that.
  const quiz = status?.step_kind === 'TRAP' && status.trap_quiz;
  // DARK, SCAFFOLDS and FOCUS carry no wanted value, so they can be sent before the present state
  // is known here.
  return (
    <>
      <ControlRow label="Step">
        <Button {...EVERY_PRESS_COUNTS} onClick={() => send({ type: 'STEP', delta: -1 })}>
          ← Back
        </Button>
        <Button
          {...EVERY_PRESS_COUNTS}
          variant="sun"
          data-testid="lesson-controls-next"
          onClick={() => send({ type: 'STEP', delta: 1 })}
        >
          Next →
        </Button>
        <Button onClick={() => send({ type: 'DARK' })}>
          {status?.dark ? 'Light the screen' : 'Dark screen'}
        </Button>
        <ToggleChip
          pressed={status?.show_scaffolds === true}
          onValue={() => send({ type: 'SCAFFOLDS' })}
        >
          Dots and hearts (H)
        </ToggleChip>
        <ToggleChip pressed={status?.focus === true} onValue={() => send({ type: 'FOCUS' })}>
          Focus mode
        </ToggleChip>
        {status &&
          stepButtons(status).map(({ id, label, command }) => (
            <Button key={id} data-testid={`lesson-controls-${id}`} onClick={() => send(command())}>
              {label}
            </Button>
          ))}
      </ControlRow>
      {quiz && (
        <p data-testid="lesson-controls-quiz-answer">
          Say <b>{quiz.word}</b> · answer: {quiz.hand === 'LEFT' ? 'left hand' : 'right hand'}
        </p>
      )}
    </>
  );
}

/**
 * Describes the buttons for one step kind. `command` is a function so that it runs at each press:
 * a command built while drawing would send the same random number again on a second press.
 */
function stepButtons({ step_kind, song, elkonin_blend, write }: LessonStatus) {
  const button = (id: string, label: string, command: () => LessonCommand) => ({
    id,
    label,
    command,
  });
  switch (step_kind) {
    case 'SONG': {
      // Anything but PLAYING reads “Start the song”, a paused song included; the command is the
      // same either way.
      const label = song === 'PLAYING' ? 'Pause the song' : 'Start the song';
      return [button('song', label, () => ({ type: 'SONG' }))];
    }
    case 'ELKONIN': {
      // A missing blend stage counts as SEGMENT. The stage is put in lower case because it follows
      // a colon, as in “Sound boxes: slow blend (S)”.
      const stage = BLEND_STAGE_LABELS[elkonin_blend ?? 'SEGMENT'].toLowerCase();
      return [
        button('blend', `Sound boxes: ${stage} (S)`, () => ({
          type: 'ELKONIN',
          action: { type: 'blend' },
        })),
      ];
    }
    case 'TRAP':
      return [
        button('trap-show', 'Trap card: show (Space)', () => ({
          type: 'TRAP',
          action: { type: 'go' },
        })),
        button('trap-again', 'Trap card: again (R)', () => ({
          type: 'TRAP',
          action: { type: 'reset' },
        })),
        // The random number travels with the command, so that every window picks the same word.
        button('quiz', 'Sound pair: random one (X)', () => ({
          type: 'TRAP',
          action: { type: 'quiz', rand: Math.random() },
        })),
      ];
    case 'WRITE': {
      // The graphemes s and a give “Writing s a: watch again (R)”. Without any, the label is
      // “Writing: watch again (R)”.
      const writing = ['Writing', ...(write?.graphemes ?? [])].join(' ');
      return [
        button('write-again', `${writing}: watch again (R)`, () => ({
          type: 'WRITE',
          action: 'AGAIN',
        })),
        button('write-stop', 'Writing: stop moving', () => ({ type: 'WRITE', action: 'STOP' })),
      ];
    }
    // Other kinds of step add nothing, and the row ends with the focus switch.
    default:
      return [];
  }
}
