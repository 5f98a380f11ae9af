import { sum } from '../../../base/sum.ts';
import type { SplitToolType } from '../../course/board/split-tools.ts';
import type { ScreenLayout } from '../../course/lesson/lesson-script.ts';
import type { BlockView } from '../../course/plan/block-types/block-catalogue.ts';
import type { JourneyStep } from '../../planning/journey/sound-journey.ts';

/** What is on the stage, as far as the phone's action button depends on it. */
export interface ClubActionContext {
  readonly view: BlockView;
  readonly layout: ScreenLayout;
  readonly story: boolean;
  readonly split_tool: SplitToolType | null;
  /** Null away from a sound journey. */
  readonly journey_step: JourneyStep['kind'] | null;
  readonly qa: boolean;
  readonly game: boolean;
  /** Null away from the buddy board. */
  readonly swap: boolean | null;
}

const TOOL_ACTIONS: Readonly<Record<SplitToolType, string | null>> = {
  SOUND_BUTTONS: 'Next',
  SENTENCES: 'Next',
  QUICK_CARDS: 'Next',
  WORD_CHAIN: 'Next',
  MINIMAL_PAIRS: 'Show the pair',
  ARM_TAP: 'Next tap',
  MASK_DICTATION: 'Cover or show',
  TRICKY_WORDS: null,
};

const JOURNEY_ACTIONS: Readonly<Record<JourneyStep['kind'], string>> = {
  STORY: 'Play or pause',
  GESTURE: 'Play the sound',
  FIRST_SOUND: 'Play the sound',
  BLEND: 'Next',
  SEGMENT: 'Next tap',
  SONG: 'Play or pause',
};

/** What the space bar would do now; null for no button. */
export function clubActionLabel(context: ClubActionContext): string | null {
  const { view, layout, story, split_tool, journey_step, qa, game, swap } = context;
  if (view === 'P6' && game) return 'Spin';
  if (view === 'P5' && swap !== null) return swap ? 'Back to the pairs' : 'Swap who reads';
  if (story) return 'Next page';
  if (qa) return 'Light the next card';
  if (layout === 'WHOLE_CLASS' && view === 'P1') return 'Play the sound';
  if (layout === 'WHOLE_CLASS' && view === 'P2') return 'Next';
  if (split_tool) return TOOL_ACTIONS[split_tool];
  return journey_step && JOURNEY_ACTIONS[journey_step];
}

/** One count through all the parts of a board. */
export function clubStepPosition(
  stepsPerPart: readonly number[],
  part: number,
  stepInPart: number,
): { step: number; steps: number } {
  const steps = sum(stepsPerPart);
  const step = sum(stepsPerPart.slice(0, part)) + stepInPart;
  return { step: Math.max(0, Math.min(step, steps - 1)), steps };
}
