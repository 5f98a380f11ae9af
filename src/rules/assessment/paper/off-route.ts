import type { PlacementStep } from '../../model/club-constants.ts';
import type { PlacementSubtask } from '../marks/marks.ts';
import { SUBTASK_ORDER } from '../placement/placement-cards.ts';
import { subtaskOfState } from '../placement/placement-run.ts';
import type { PlacementRunState, RunSubtasks } from '../placement/placement-state.ts';

/** The paper went on with another part than the rules say; the finished record keeps it. */
export interface RouteOverride {
  expected: PlacementStep;
  entered: PlacementStep;
}

const PLACES: Readonly<
  Record<PlacementSubtask, { state: PlacementStep; result: keyof RunSubtasks }>
> = {
  PARAGRAPH: { state: 'S1', result: 'paragraph' },
  STORY: { state: 'S2A', result: 'story_orf' },
  REAL_WORD: { state: 'S3A', result: 'real_words' },
  NONWORD: { state: 'S3B', result: 'nonwords' },
  LETTER: { state: 'S4', result: 'letter_sounds' },
};

/** What may be entered in place of the open part, as long as nothing is noted in it. */
export function offRouteParts(machine: PlacementRunState): PlacementSubtask[] {
  const open = subtaskOfState(machine.state);
  if (!open || !isUntouched(machine)) return [];
  return SUBTASK_ORDER.filter(part => {
    if (part === open || machine.subtasks[PLACES[part].result]) return false;
    // The result of the made-up words is judged together with that of the words.
    return part !== 'NONWORD' || machine.subtasks.real_words !== undefined;
  });
}

/** Null when the part is not one of `offRouteParts`. */
export function enterPartOffRoute(
  machine: PlacementRunState,
  part: PlacementSubtask,
  at: string,
): PlacementRunState | null {
  if (!offRouteParts(machine).includes(part)) return null;
  const { state } = PLACES[part];
  return { ...machine, state, path: [...machine.path.slice(0, -1), state], state_started_at: at };
}

function isUntouched({ work }: PlacementRunState): boolean {
  return (
    work.marks.length === 0 &&
    work.letter_name_prompts === 0 &&
    work.story_elapsed_seconds === null &&
    work.responses.length === 0
  );
}
