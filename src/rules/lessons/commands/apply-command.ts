/*
 * Gathers the handler groups into one table and runs the handler that a command's type names. The
 * handler also gets a situation worked out from the state before the command: the steps, the
 * current step, and that step again as `lit` unless the screen is dark.
 */
import type { LessonCommand } from '../messages/lesson-command.ts';
import type { LessonContext } from '../state/lesson-content.ts';
import type { LessonScreenState } from '../state/lesson-state.ts';
import { currentSteps, stepAt } from '../state/scene-steps.ts';
import { ACTIVITY_COMMANDS } from './activity-commands.ts';
import { ATTENTION_COMMANDS } from './attention-commands.ts';
import type { CommandHandler, CommandHandlers } from './command-handler.ts';
import { GAME_COMMANDS } from './game-commands.ts';
import { MOVE_COMMANDS } from './move-commands.ts';
import { QUIZ_COMMANDS } from './quiz-commands.ts';
import { READING_COMMANDS } from './reading-commands.ts';

const HANDLERS: CommandHandlers = {
  ...MOVE_COMMANDS,
  ...ATTENTION_COMMANDS,
  ...ACTIVITY_COMMANDS,
  ...READING_COMMANDS,
  ...QUIZ_COMMANDS,
  ...GAME_COMMANDS,
};

/** What the command itself changes; the result is not yet fitted to its step. */
export function applyCommand(
  state: LessonScreenState,
  command: LessonCommand,
  context: LessonContext,
): LessonScreenState {
  // The own-property check leaves the state alone for an unknown type, and for names such as
  // `toString` that a plain lookup would find on the prototype.
  if (!Object.hasOwn(HANDLERS, command.type)) return state;
  const handle = HANDLERS[command.type] as CommandHandler<LessonCommand>;
  const steps = currentSteps(state, context.content);
  const step = stepAt(steps, state.step);
  return handle(state, command, { ...context, steps, step, lit: state.dark ? null : step });
}
