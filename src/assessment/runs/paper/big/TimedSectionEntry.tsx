/*
 * Copies one timed part of the sheet: wrong items are tapped in a grid, the time and last item go
 * into boxes. Wrong marks are sent to the run at once through `onToggle`, while the time, the last
 * item and the early stop stay in local signals until done. `work` joins both sides, so that the
 * grid and the live numbers show the same state. `onFinish` then gets the box values only, as the
 * marks are already in the run.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import { type TimedPartKind, timedPartView } from '../../../../rules/assessment/big/timed-parts.ts';
import type { WaveEvent } from '../../../../rules/assessment/big/wave-run.ts';
import type { WaveRunContent, WaveRunState } from '../../../../rules/assessment/big/wave-state.ts';
import {
  type TimedSectionInput,
  timedItemWord,
} from '../../../../rules/assessment/paper/wave-section-events.ts';
import { useKeptSignal } from '../../../../shell/session/use-kept.ts';
import { CheckboxField } from '../../../../ui/fields/CheckboxField.tsx';
import { NumberField } from '../../../../ui/fields/NumberField.tsx';
import { TimedGrid } from '../../big/TimedGrid.tsx';
import { TapChoice } from '../../parts/TapChoice.tsx';
import { boxOf, tickOf } from '../box-of.ts';
import { PaperBoxes } from '../parts/PaperBoxes.tsx';
import { SheetColumns } from '../parts/SheetColumns.tsx';
import { TimedSectionNumbers } from './TimedSectionNumbers.tsx';

interface TimedSectionEntryProps {
  /**
   * Source of the items, the rows and the time limit, all looked up by `part`.
   */
  content: WaveRunContent;
  /** A signal, so that a tap draws one item again and not the grid. */
  machine: ReadonlySignal<WaveRunState>;
  part: TimedPartKind;
  /** The boxes to start from after going back. */
  initial: TimedSectionInput | null;
  /**
   * Receives only the `TOGGLE` events of the grid. Picking the last item doesn't pass through
   * here.
   */
  onToggle: (event: WaveEvent) => void;
  /**
   * Gives a message or null, which `PaperBoxes` receives from its done button.
   */
  onFinish: (input: TimedSectionInput) => string | null;
}

/** A part that was read against the clock: its wrong items, the time and the last item. */
export function TimedSectionEntry(props: TimedSectionEntryProps) {
  const { content, machine, part, initial, onToggle, onFinish } = props;
  // The limit bounds the time box and is also the number to type when the paper shows no time.
  const { items, rows, time_limit_sec: limit } = timedPartView(content.form, part);
  // Null stands for an empty box, which is different from a typed number.
  const seconds = useKeptSignal('seconds', initial?.elapsed_sec ?? null);
  const stoppedEarly = useKeptSignal('stopped early', initial?.early_stop ?? false);
  // Decides what a tap on the grid means: true marks an item wrong, false picks the last item
  // read. The grid gets the opposite as `isPicking`.
  const isMarking = useKeptSignal('marking', true);
  // Counted from 1, as the box shows it, while the grid counts from 0.
  const last = useKeptSignal('last item', initial?.last_item ?? null);
  // Takes the wrong marks from the run but puts the typed last item over its `last_index`. A box
  // with 23 becomes index 22. An empty box must stay null: taking 1 from it would give -1, an item
  // that doesn't exist.
  const work = useComputed(() => ({
    ...machine.value.timed,
    last_index: last.value === null ? null : last.value - 1,
  }));
  // The noun for one item of this part. It goes into the help, the buttons and the box labels, so
  // they change together.
  const item = timedItemWord(part);

  return (
    <SheetColumns
      items={
        <>
          <p class="muted">
            Tap each {item} with <b>/</b> on the paper. Tap again to undo. Then copy the time and
            the last {item} read.
          </p>
          <TapChoice fixFirst isFixing={isMarking} fix="Mark wrong" pick={`Mark last ${item}`} />
          <div data-testid="wave-paper-grid">
            <TimedGrid
              part={part}
              items={items}
              rows={rows}
              work={work}
              timer="STOPPED"
              isPicking={!isMarking.value}
              sheetLabel={part === 'ORF' ? 'Passage from the paper' : 'Grid from the paper'}
              onEvents={events => {
                // One tap may bring several events. A toggle goes to the run; the rest carry the
                // index of the picked item, so index 22 fills the box with 23. The box and the
                // grid stay in step because both read `last`.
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
          copied={work}
          onDone={() =>
            onFinish({
              phase: part,
              elapsed_sec: seconds.value,
              last_item: last.value,
              early_stop: stoppedEarly.value,
            })
          }
        >
          <NumberField
            label={`Time (seconds, 1–${limit})`}
            hint={`Nothing written? The time was up: type ${limit}.`}
            min={1}
            max={limit}
            {...boxOf(seconds)}
          />
          <NumberField
            label={`Last ${item} read (1–${items.length})`}
            hint={`Finished before time ran out? The last ${item} can stay empty.`}
            min={1}
            max={items.length}
            disabled={stoppedEarly.value}
            {...boxOf(last)}
          />
          <CheckboxField
            label={`Stopped early (first ${part === 'ORF' ? 'line' : 'row'} all wrong)`}
            {...tickOf(stoppedEarly)}
          />
          <TimedSectionNumbers
            work={work}
            count={items.length}
            limit={limit}
            seconds={seconds.value}
            isStoppedEarly={stoppedEarly.value}
          />
        </PaperBoxes>
      }
    />
  );
}
