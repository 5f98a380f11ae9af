import { withChanges } from '../../../base/fields.ts';
import type { LessonModule } from '../../course/plan/fixed-pacings.ts';
import type { LessonCommand } from '../messages/lesson-command.ts';
import type { LessonContext } from '../state/lesson-content.ts';
import { enterScene, type LessonScreenState } from '../state/lesson-state.ts';
import type { LessonStep } from '../state/scene-steps.ts';

/** What a command finds on the screen. */
export interface Situation extends LessonContext {
  readonly steps: readonly LessonStep[];
  readonly step: LessonStep;
  /** The step, unless the screen is dark: most commands act only on what the class can see. */
  readonly lit: LessonStep | null;
}

export type CommandHandler<Command> = (
  state: LessonScreenState,
  command: Command,
  situation: Situation,
) => LessonScreenState;

/** Each gives the very same state when its command changes nothing. */
export type CommandHandlers = {
  readonly [Command in LessonCommand as Command['type']]: CommandHandler<Command>;
};

/** An adult has chosen what to show; that holds until the timeline's next part. */
export function takeOver(state: LessonScreenState, { timeline }: LessonContext): LessonScreenState {
  return withChanges(state, { follow: false, part: timeline?.part ?? null });
}

/** Brings a scene into view, lit. If it is shown already, it stays on its step and on the timeline. */
export function showScene(
  state: LessonScreenState,
  scene: LessonModule,
  context: LessonContext,
): LessonScreenState {
  const shown = state.scene === scene ? state : takeOver(enterScene(state, scene), context);
  return withChanges(shown, { dark: false });
}
