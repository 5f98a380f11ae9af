/*
 * Collects the last section of a big sheet: the habit tags and a note. The ticks start from what
 * was entered before, or else from tags suggested by the run. They live in signals here, and only
 * the done button hands them to `onFinish` as one `WRAP_UP` input.
 */
import { suggestedL1Flags } from '../../../../rules/assessment/big/l1-habits.ts';
import type { WaveRunContent, WaveRunState } from '../../../../rules/assessment/big/wave-state.ts';
import type { WaveSectionInput } from '../../../../rules/assessment/paper/wave-section-events.ts';
import { L1_FLAGS, type L1Flag } from '../../../../rules/model/club-constants.ts';
import { useKeptSignal } from '../../../../shell/session/use-kept.ts';
import { CheckboxField } from '../../../../ui/fields/CheckboxField.tsx';
import { TextField } from '../../../../ui/fields/TextField.tsx';
import { boxOf } from '../box-of.ts';
import { PaperBoxes } from '../parts/PaperBoxes.tsx';

/**
 * Picks the wrap-up member out of the section inputs, so its fields follow that union when it
 * changes.
 */
type WrapUpInput = Extract<WaveSectionInput, { phase: 'WRAP_UP' }>;

interface AfterTheChildProps {
  content: WaveRunContent;
  run: WaveRunState;
  /** Ticks and note to start from after going back. */
  initial: WrapUpInput | null;
  /**
   * Its string or null goes straight back to `PaperBoxes` as the outcome of the done button.
   */
  onFinish: (input: WrapUpInput) => string | null;
}

/** As the sheet prints them. */
const HABITS: Readonly<Record<L1Flag, string>> = {
  'L1-TH': 'th said as d / t',
  'L1-EP': 'extra vowel added',
  'L1-VOW': 'vowel changed',
  'L1-LET': 'letter names after 1 reminder',
};

/** What the adult wrote once the child had left. */
export function AfterTheChild({ content, run, initial, onFinish }: AfterTheChildProps) {
  // An earlier entry wins even when its list is empty, because `??` falls through only on null or
  // undefined. An adult who removed all suggested tags doesn't get them back after returning.
  const flags = useKeptSignal('habits', initial?.flags ?? suggestedL1Flags(content, run));
  const note = useKeptSignal('note', initial?.note ?? '');
  const tick = (flag: L1Flag, isTicked: boolean) => {
    // Filters the full list instead of adding or removing, so the tags keep the order of
    // `L1_FLAGS` and can't appear twice: ticking `L1-TH` when it is already there still gives it
    // once. The result is a new array, which the signal needs to notice the change.
    flags.value = L1_FLAGS.filter(one => (one === flag ? isTicked : flags.value.includes(one)));
  };
  return (
    <PaperBoxes
      done="Done — check the result"
      onDone={() => onFinish({ phase: 'WRAP_UP', flags: flags.value, note: note.value })}
    >
      <fieldset>
        <legend>
          <b>Tags ticked on the paper</b>
        </legend>
        {L1_FLAGS.map(flag => (
          <CheckboxField
            key={flag}
            checked={flags.value.includes(flag)}
            onValue={isTicked => tick(flag, isTicked)}
            label={
              <span>
                <b>{flag}</b> {HABITS[flag]}
              </span>
            }
          />
        ))}
      </fieldset>
      <TextField label="Note" rows={2} {...boxOf(note)} />
    </PaperBoxes>
  );
}
