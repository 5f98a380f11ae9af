import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import type { LessonCommand } from '../../../rules/lessons/messages/lesson-command.ts';
import { Button, type ButtonProps } from '../../../ui/buttons/Button.tsx';

interface CommandButtonProps extends Omit<ButtonProps, 'id' | 'command'> {
  controls: ControlsProps;
  /** Ends its test id. */
  id: string;
  /** A function where the command is drawn afresh for every press. */
  command: LessonCommand | (() => LessonCommand);
  pressed?: boolean;
}

/** Fills its cell of a grid, so that no button slides when another one's words change. */
export function CommandButton(props: CommandButtonProps) {
  const { controls, id, command, pressed, disabled, ...rest } = props;
  return (
    <Button
      wide
      variant={pressed ? 'primary' : undefined}
      {...rest}
      aria-pressed={pressed}
      disabled={controls.disabled || disabled}
      data-testid={`remote-${id}`}
      onClick={() => controls.send(typeof command === 'function' ? command() : command)}
    />
  );
}
