import { type ReadonlySignal, useComputed } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import {
  type LineRange,
  type MarkAction,
  type PlacementSubtask,
  subtaskLines,
  subtaskTokens,
} from '../../../rules/assessment/marks/marks.ts';
import { countMarks } from '../../../rules/assessment/marks/scoring.ts';
import type {
  PlacementBundle,
  PlacementForm,
} from '../../../rules/assessment/placement/placement-bundle.ts';
import { SUBTASK_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import {
  earlyStopDue,
  formOf,
  type PlacementEvent,
} from '../../../rules/assessment/placement/placement-run.ts';
import type { PlacementRunState } from '../../../rules/assessment/placement/placement-state.ts';
import { gridEventHandlers } from '../../../ui/grid-event-handlers.ts';
import type { ScoreGridProps } from '../grid/grid-props.ts';
import { useLater } from '../use-later.ts';

/** What every part of a placement is shown with. */
export interface PartViewProps {
  bundle: PlacementBundle;
  /** The open run. A signal, so that a tap draws only what it changed. */
  machine: ReadonlySignal<PlacementRunState>;
  dispatch: (event: PlacementEvent) => void;
  /** The club's choice to show the 3-second bar. */
  beat: boolean;
}

/** A value of the run: its component is drawn again only when that value changes. */
export function useOfRun<Run, T>(machine: ReadonlySignal<Run>, read: (run: Run) => T): T {
  return useComputed(() => read(machine.value)).value;
}

export function useEarlyStopDue({ bundle, machine }: PartViewProps): boolean {
  return useOfRun(machine, run => earlyStopDue(bundle, run));
}

/** The form being read; it stays the same for as long as a part is open. */
export function formOfRun({ bundle, machine }: PartViewProps): PlacementForm {
  return formOf(bundle, machine.peek().form_id);
}

type GridOfPart = Pick<
  ScoreGridProps,
  'label' | 'tokens' | 'lines' | 'marks' | 'dict' | 'beat' | 'beatSeconds' | 'onItem' | 'onSkipLine'
>;

/** What the marking grids of all parts have in common. */
export function usePartGrid(props: PartViewProps, part: PlacementSubtask): GridOfPart {
  const { bundle, machine, dispatch, beat } = props;
  const form = formOfRun(props);
  return {
    label: SUBTASK_LABELS[part],
    tokens: subtaskTokens(form, part),
    lines: subtaskLines(form, part),
    marks: useComputed(() => machine.value.work.marks),
    dict: bundle.igbo_tag_dictionary,
    beat,
    beatSeconds: bundle.scoring_rules.hesitation_timeout_sec,
    ...gridEventHandlers<MarkAction, LineRange>(dispatch),
  };
}

/** Without a timer the child reads from the moment the part opens. */
export const useOpenedAt = (): string => useMemo(() => nowIso(), []);

/** A count over all items of a grid, kept up to date by itself. */
export function useMarkCount(
  { marks, tokens }: GridOfPart,
  count: 'error_count' | 'correct_count',
): ReadonlySignal<number> {
  const settled = useLater(marks);
  return useComputed(() => countMarks(settled.value, tokens.length)[count]);
}
