/*
 * Takes in the story part of a paper sheet: wrong words are tapped in the text, then the time, the
 * bracket and the way of reading are filled in. Marks go through the grid of the running machine,
 * while the boxes are kept in local state until the part is finished. Taps on the text serve two
 * purposes, and the choice above the grid switches between them. Finishing hands all boxes to
 * `onFinish` together, and a returned text says what still has to be mended.
 */
import { useState } from 'preact/hooks';
import { NumberField } from '../../../ui/NumberField.tsx';
import { ScoreGrid } from '../grid/ScoreGrid.tsx';
import { watchedItems } from '../grid/watched-items.ts';
import { formOfRun, usePartGrid } from '../parts/part-view.ts';
import { type Reading, ReadingChoice } from '../parts/ReadingChoice.tsx';
import { TapChoice } from '../parts/TapChoice.tsx';
import { MarkingHelp } from './MarkingHelp.tsx';
import { PaperBoxes } from './PaperBoxes.tsx';
import type { PaperPartProps } from './PaperPart.tsx';
import { PaperStoryNumbers } from './PaperStoryNumbers.tsx';
import { SheetColumns } from './SheetColumns.tsx';

export function PaperStory(props: PaperPartProps) {
  const { initial, onFinish, machine, rightWrongStory = false } = props;
  // Saved boxes of another part are ignored, and the story then starts with empty ones.
  const typed = initial?.part === 'STORY' ? initial : null;
  // `||` and not `??`: `finish` hands on an empty time as 0, and after going back that 0 must show
  // as an empty box again. The bracket below uses `??`, so a 0 there is kept.
  const [seconds, setSeconds] = useState<number | null>(typed?.elapsed_seconds || null);
  const [bracket, setBracket] = useState<number | null>(typed?.bracket ?? null);
  const [reading, setReading] = useState<Reading | null>(
    typed && (typed.fluent ? 'fluent' : 'other'),
  );
  // While true, the grid gets no `onPick` and a tap marks an error. When false, a tap sets the
  // bracket and leaves the marks alone.
  const [isMarking, setMarking] = useState(true);
  const run = { ...props, beat: false };
  const grid = usePartGrid(run, 'STORY');
  const form = formOfRun(run);
  const limit = form.story_orf.time_limit_sec;

  // The reading has to be picked first, since there is no default. An empty time isn't stopped
  // here but passed on as 0, so judging it is left to `onFinish`.
  const finish = () => {
    if (!reading) return 'Pick how they read: fluent or not fluent.';
    const fluent = reading === 'fluent';
    return onFinish({ part: 'STORY', elapsed_seconds: seconds ?? 0, bracket, fluent });
  };
  return (
    <SheetColumns
      items={
        <>
          <MarkingHelp rightWrongOnly={rightWrongStory} />
          <TapChoice
            fixFirst
            isFixing={isMarking}
            onValue={setMarking}
            fix="Mark errors"
            fixHint="Taps mark errors."
            pickHint="Tap the word the ] is after."
          />
          <ScoreGrid
            {...grid}
            layout="text"
            watch={watchedItems(form, 'STORY')}
            rightWrongOnly={rightWrongStory}
            bracket={bracket}
            onPick={isMarking ? undefined : setBracket}
            onLastItem={setBracket}
          />
        </>
      }
      boxes={
        <PaperBoxes onDone={finish}>
          <NumberField
            label={`T (seconds, 1–${limit})`}
            min={1}
            max={limit}
            value={seconds}
            onValue={setSeconds}
          />
          <PaperStoryNumbers form={form} machine={machine} seconds={seconds} bracket={bracket} />
          <ReadingChoice
            fluent="Fluent (reads in phrases)"
            other="Not fluent"
            value={reading}
            onValue={setReading}
          />
        </PaperBoxes>
      }
    />
  );
}
