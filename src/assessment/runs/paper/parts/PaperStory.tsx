/*
 * Draws the story part: a grid whose taps either mark errors or place the ] after the last word
 * read, and boxes for the time and the reading. Marks go to the run, but time, bracket, reading
 * and tap mode are kept signals. The figures between the boxes are worked out from both, and
 * `finish` hands the boxes on once a reading is picked.
 */
import { useKeptSignal } from '../../../../shell/session/use-kept.ts';
import { NumberField } from '../../../../ui/fields/NumberField.tsx';
import { ScoreGrid } from '../../grid/ScoreGrid.tsx';
import { watchedItems } from '../../grid/watched-items.ts';
import { formOfRun, usePartGrid } from '../../parts/part-view.ts';
import { type Reading, ReadingChoice } from '../../parts/ReadingChoice.tsx';
import { TapChoice } from '../../parts/TapChoice.tsx';
import { boxOf } from '../box-of.ts';
import { MarkingHelp } from './MarkingHelp.tsx';
import { PaperBoxes } from './PaperBoxes.tsx';
import { PaperStoryNumbers } from './PaperStoryNumbers.tsx';
import type { PaperPartProps } from './paper-part-props.ts';
import { SheetColumns } from './SheetColumns.tsx';

export function PaperStory(props: PaperPartProps) {
  const { initial, onFinish, machine, rightWrongStory = false } = props;
  const typed = initial?.part === 'STORY' ? initial : null;
  // `||` and not `??`: `finish` sends an empty box as 0, and that 0 has to come back as an empty
  // box.
  const seconds = useKeptSignal('seconds', typed?.elapsed_seconds || null);
  const bracket = useKeptSignal('last item', typed?.bracket ?? null);
  // `finish` lets no story through without a reading, so after going back a false `fluent` means
  // that "Not fluent" was picked.
  const reading = useKeptSignal<Reading | null>(
    'reading',
    typed && (typed.fluent ? 'fluent' : 'other'),
  );
  // While this is true the grid gets no `onPick` and taps mark errors; when false, a tap places
  // the ].
  const isMarking = useKeptSignal('marking', true);
  // Takes an index that counts from 0, both from a tap and from the grid's own `onLastItem`.
  const placeBracket = (index: number) => {
    bracket.value = index;
  };
  const run = { ...props, beat: false };
  const grid = usePartGrid(run, 'STORY');
  const form = formOfRun(run);
  const limit = form.story_orf.time_limit_sec;

  // Only the reading is asked for here. A missing time goes on as 0 and a missing bracket as null,
  // and `onFinish` may answer with a message.
  const finish = () => {
    if (!reading.value) return 'Pick how they read: fluent or not fluent.';
    const fluent = reading.value === 'fluent';
    return onFinish({
      part: 'STORY',
      elapsed_seconds: seconds.value ?? 0,
      bracket: bracket.value,
      fluent,
    });
  };
  // The ] is set in the grid, outside the form, where no input event reaches the boxes. Passing
  // `bracket` as `copied` clears an old message when it moves.
  return (
    <SheetColumns
      items={
        <>
          <MarkingHelp rightWrongOnly={rightWrongStory} />
          <TapChoice
            fixFirst
            isFixing={isMarking}
            fix="Mark errors"
            hint={isMarking.value ? 'Taps mark errors.' : 'Tap the word the ] is after.'}
          />
          <ScoreGrid
            {...grid}
            layout="text"
            watch={watchedItems(form, 'STORY')}
            rightWrongOnly={rightWrongStory}
            bracket={bracket.value}
            onPick={isMarking.value ? undefined : placeBracket}
            onLastItem={placeBracket}
          />
        </>
      }
      boxes={
        <PaperBoxes onDone={finish} copied={bracket}>
          <NumberField
            label={`T (seconds, 1–${limit})`}
            hint={`Stopped when the time was up? T is ${limit}.`}
            min={1}
            max={limit}
            {...boxOf(seconds)}
          />
          <PaperStoryNumbers
            form={form}
            machine={machine}
            seconds={seconds.value}
            bracket={bracket.value}
          />
          <ReadingChoice fluent="Fluent (reads in phrases)" other="Not fluent" reading={reading} />
        </PaperBoxes>
      }
    />
  );
}
