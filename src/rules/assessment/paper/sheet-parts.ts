import type { PlacementSubtask } from '../marks/marks.ts';
import { SUBTASK_LABELS } from '../placement/placement-cards.ts';
import { subtaskOfState } from '../placement/placement-run.ts';
import type { PlacementRunState } from '../placement/placement-state.ts';

/** The parts of a placement record sheet. */
export type PaperPartKey = PlacementSubtask | 'QUESTIONS';

/** How the sheet numbers its tasks. */
export const PAPER_PART_NUMBERS: Readonly<Record<PaperPartKey, number>> = {
  PARAGRAPH: 1,
  STORY: 2,
  QUESTIONS: 3,
  REAL_WORD: 4,
  NONWORD: 5,
  LETTER: 6,
};

export const PAPER_PART_LABELS: Readonly<Record<PaperPartKey, string>> = {
  ...SUBTASK_LABELS,
  QUESTIONS: 'Questions',
};

/** `2 Story`, as the sheet heads it. */
export function paperPartTitle(part: PaperPartKey): string {
  return `${PAPER_PART_NUMBERS[part]} ${PAPER_PART_LABELS[part]}`;
}

/** The part that a run waits for; none before it begins and after its end. */
export function paperPartOf({ state }: Pick<PlacementRunState, 'state'>): PaperPartKey | undefined {
  return state === 'S2B' ? 'QUESTIONS' : subtaskOfState(state);
}

/** The parts reached so far, in order; the last one is open while the run goes on. */
export function partsReached({ path }: Pick<PlacementRunState, 'path'>): PaperPartKey[] {
  return path.flatMap(state => paperPartOf({ state }) ?? []);
}
