/*
 * Scores the paragraph and takes the adult's judgement of how it was read. The grid counts the
 * errors, the choice in the bar says fluent or halting, and the done button sends both judgements
 * with the time. Stepping down from the banner ends the part without asking for that choice.
 */
import { nowIso } from '../../../base/dates.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { EarlyStopBanner } from '../EarlyStopBanner.tsx';
import { ScoreGrid } from '../grid/ScoreGrid.tsx';
import { watchedItems } from '../grid/watched-items.ts';
import { PartBar } from './PartBar.tsx';
import {
  formOfRun,
  type PartViewProps,
  useEarlyStopDue,
  useMarkCount,
  useOpenedAt,
  usePartGrid,
} from './part-view.ts';
import { type Reading, ReadingChoice } from './ReadingChoice.tsx';
import { WhatIsWrong } from './WhatIsWrong.tsx';

export function ParagraphView(props: PartViewProps) {
  const { dispatch } = props;
  // Null means that no choice has been made yet, and it keeps the done button disabled.
  const reading = useKeptSignal<Reading | null>('paragraph reading', null);
  const grid = usePartGrid(props, 'PARAGRAPH');
  const errors = useMarkCount(grid, 'error_count');
  const finish = () => {
    // The two flags are exact opposites, so one choice fills both. Null would come out as halting
    // here, which is why the button must stay disabled until a choice is made.
    const fluent = reading.value === 'fluent';
    dispatch({ type: 'PARAGRAPH_DONE', fluent, halting: !fluent, at: nowIso() });
  };
  return (
    <>
      <EarlyStopBanner
        show={useEarlyStopDue(props)}
        what="The first sentence"
        actionLabel="Step down"
        next="Words"
        onAction={() => dispatch({ type: 'STEP_DOWN', at: nowIso() })}
      />
      <p class="muted">
        The child reads the paragraph card aloud. Tap a word they get wrong. Long-press for accent
        and error tags.
      </p>
      <ScoreGrid
        {...grid}
        startedAt={useOpenedAt()}
        layout="text"
        watch={watchedItems(formOfRun(props), 'PARAGRAPH')}
      />
      <WhatIsWrong />
      <PartBar
        above={
          <ReadingChoice
            fluent="Fluent sentence reading"
            other="Halting (word by word)"
            reading={reading}
          />
        }
        actions={
          <Button variant="primary" disabled={reading.value === null} onClick={finish}>
            Paragraph done
          </Button>
        }
      >
        <span data-testid="error-count">Errors: {errors}</span>
      </PartBar>
    </>
  );
}
