/*
 * Draws the paragraph part of a paper sheet: the text as a grid to mark, then the reading choice
 * and the stopped-early box. Marks belong to the run in `machine`, while the boxes are kept
 * signals that start from `initial` when it is of this part. Submitting the boxes calls `finish`,
 * which either returns a message to show or hands the typed boxes to `onFinish`.
 */
import { useKeptSignal } from '../../../../shell/session/use-kept.ts';
import { ScoreGrid } from '../../grid/ScoreGrid.tsx';
import { watchedItems } from '../../grid/watched-items.ts';
import { formOfRun, useMarkCount, usePartGrid } from '../../parts/part-view.ts';
import { type Reading, ReadingChoice } from '../../parts/ReadingChoice.tsx';
import { tickOf } from '../box-of.ts';
import { MarkingHelp } from './MarkingHelp.tsx';
import { PaperBoxes } from './PaperBoxes.tsx';
import type { PaperPartProps } from './paper-part-props.ts';
import { SheetColumns } from './SheetColumns.tsx';
import { StoppedEarly } from './StoppedEarly.tsx';

export function PaperParagraph(props: PaperPartProps) {
  const { initial, onFinish } = props;
  const typed = initial?.part === 'PARAGRAPH' ? initial : null;
  // With neither flag set the choice stays empty, so a sheet that stopped early without a reading
  // doesn't come back with one picked.
  const reading = useKeptSignal<Reading | null>(
    'reading',
    typed?.fluent ? 'fluent' : typed?.halting ? 'other' : null,
  );
  const stoppedEarly = useKeptSignal('stopped early', typed?.stopped_early ?? false);
  const run = { ...props, beat: false };
  const grid = usePartGrid(run, 'PARAGRAPH');
  const errors = useMarkCount(grid, 'error_count');

  const finish = () => {
    const stopped_early = stoppedEarly.value;
    // Only a sheet that stopped early may leave the reading open. Both flags below are then false,
    // which tells "not picked" from halting.
    if (!stopped_early && !reading.value) return 'Pick how they read: fluent or halting.';
    const [fluent, halting] = [reading.value === 'fluent', reading.value === 'other'];
    return onFinish({ part: 'PARAGRAPH', fluent, halting, stopped_early });
  };
  return (
    <SheetColumns
      items={
        <>
          <MarkingHelp />
          <ScoreGrid {...grid} layout="text" watch={watchedItems(formOfRun(run), 'PARAGRAPH')} />
        </>
      }
      boxes={
        <PaperBoxes onDone={finish} copied={run.machine}>
          <p data-testid="paper-count">
            Errors: <b>{errors}</b>
          </p>
          <ReadingChoice
            fluent="Fluent sentence reading"
            other="Halting (word by word)"
            reading={reading}
          />
          <StoppedEarly {...run} what="first sentence" {...tickOf(stoppedEarly)} />
        </PaperBoxes>
      }
    />
  );
}
