/*
 * Takes in a part that was read against the clock: wrong items are tapped in the grid, then the
 * time, the last item and an early stop are filled in. Wrong marks go to the machine through
 * `onToggle`; the boxes stay here until `onFinish` gets them all at once. The last item can be set
 * by a tap in the grid or by typing its number, and both write the same signal. Grid and numbers
 * read a joined view of the machine's marks and that signal.
 */
import { type ReadonlySignal, useComputed, useSignal } from '@preact/signals';
import { useState } from 'preact/hooks';
import { type TimedPartKind, timedPartView } from '../../../rules/assessment/big/timed-parts.ts';
import type {
  WaveEvent,
  WaveRunContent,
  WaveRunState,
} from '../../../rules/assessment/big/wave-run.ts';
import {
  type TimedSectionInput,
  timedItemWord,
} from '../../../rules/assessment/paper/wave-section-events.ts';
import { CheckboxField } from '../../../ui/CheckboxField.tsx';
import { NumberField } from '../../../ui/NumberField.tsx';
import { TimedGrid } from '../big/TimedGrid.tsx';
import { TapChoice } from '../parts/TapChoice.tsx';
import { PaperBoxes } from './PaperBoxes.tsx';
import { SheetColumns } from './SheetColumns.tsx';
import { TimedSectionNumbers } from './TimedSectionNumbers.tsx';

interface TimedSectionEntryProps {
  content: WaveRunContent;
  /** A signal, so that a tap draws one item again and not the grid. */
  machine: ReadonlySignal<WaveRunState>;
  part: TimedPartKind;
  /** The boxes to start from after going back. */
  initial: TimedSectionInput | null;
  onToggle: (event: WaveEvent) => void;
  /**
   * Gets the time and the last item as null where the boxes are empty. A returned text tells what
   * has to be mended, null that the part is done.
   */
  onFinish: (input: TimedSectionInput) => string | null;
}

/** A part that was read against the clock: its wrong items, the time and the last item. */
export function TimedSectionEntry(props: TimedSectionEntryProps) {
  const { content, machine, part, initial, onToggle, onFinish } = props;
  const { items, rows, time_limit_sec: limit } = timedPartView(content.form, part);
  const [seconds, setSeconds] = useState(initial?.elapsed_sec ?? null);
  // Ticking this disables the box of the last item but doesn't clear it, so a number already typed
  // is still handed to `onFinish` and comes back when the tick is removed.
  const [early_stop, setEarlyStop] = useState(initial?.early_stop ?? false);
  const [isMarking, setMarking] = useState(true);
  // Counted from 1, as in the box. It is a signal so that the computed work below follows it,
  // whether it was typed or tapped.
  const last = useSignal(initial?.last_item ?? null);
  // The grid counts from 0, so a typed 12 becomes index 11, and an empty box stays null. The index
  // is written after the spread, so it replaces the one in the machine's own work, which isn't
  // told of the last item while typing.
  const work = useComputed(() => ({
    ...machine.value.timed,
    last_index: last.value === null ? null : last.value - 1,
  }));
  const item = timedItemWord(part);

  return (
    <SheetColumns
      items={
        <>
          <p class="muted">
            Tap each {item} with <b>/</b> on the paper. Tap again to undo. Then copy the time and
            the last {item} read.
          </p>
          <TapChoice
            fixFirst
            isFixing={isMarking}
            onValue={setMarking}
            fix="Mark wrong"
            fixHint=""
            pick={`Mark last ${item}`}
            pickHint=""
          />
          <div data-testid="wave-paper-grid">
            <TimedGrid
              part={part}
              items={items}
              rows={rows}
              work={work}
              timer="STOPPED"
              isPicking={!isMarking}
              sheetLabel={part === 'ORF' ? 'Passage from the paper' : 'Grid from the paper'}
              onEvents={events => {
                // A toggle is a mark and belongs to the machine. Any other event is read as the
                // pick of a last item: index 11 becomes 12 in the box. It stays in this component,
                // so choosing the last item sends nothing to the machine.
                for (const event of events) {
                  if (event.type === 'TOGGLE') onToggle(event);
                  else last.value = event.index + 1;
                }
              }}
            />
          </div>
        </>
      }
      boxes={
        <PaperBoxes
          onDone={() =>
            onFinish({ phase: part, elapsed_sec: seconds, last_item: last.peek(), early_stop })
          }
        >
          <NumberField
            label={`Time (seconds, 1–${limit})`}
            min={1}
            max={limit}
            value={seconds}
            onValue={setSeconds}
          />
          <NumberField
            label={`Last ${item} read (1–${items.length})`}
            hint={`Finished before time ran out? The last ${item} can stay empty.`}
            min={1}
            max={items.length}
            disabled={early_stop}
            value={last.value}
            onValue={position => {
              // Emptying the box sets null, which also takes the last item off the grid's work.
              last.value = position;
            }}
          />
          <CheckboxField
            label={`Stopped early (first ${part === 'ORF' ? 'line' : 'row'} all wrong)`}
            checked={early_stop}
            onValue={setEarlyStop}
          />
          <TimedSectionNumbers
            work={work}
            count={items.length}
            limit={limit}
            seconds={seconds}
            isStoppedEarly={early_stop}
          />
        </PaperBoxes>
      }
    />
  );
}
