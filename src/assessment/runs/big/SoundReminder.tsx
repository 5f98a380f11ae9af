/*
 * Offers the adult a reminder as long as the run has counted fewer than the scoring rules allow.
 * The count lives in the machine, so it survives a redraw of this button.
 */
import type { ReadonlySignal } from '@preact/signals';
import type { WaveEvent } from '../../../rules/assessment/big/wave-run.ts';
import type { WaveRunContent, WaveRunState } from '../../../rules/assessment/big/wave-state.ts';
import { focusCurrentItem } from '../../../rules/assessment/run-view/grid-focus.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { useOfRun } from '../parts/part-view.ts';

interface SoundReminderProps {
  content: WaveRunContent;
  machine: ReadonlySignal<WaveRunState>;
  dispatch: (event: WaveEvent) => void;
}

/** A child who says letter names is told once to say the sounds. */
export function SoundReminder({ content, machine, dispatch }: SoundReminderProps) {
  const limit = content.gate.scoring_rules.letter_name_prompt_max_count;
  // With a limit of 1, a count of 0 leaves the button usable and a count of 1 disables it.
  const isLeft = useOfRun(machine, run => run.letter_name_prompts < limit);
  return (
    <div class="row" data-below-items>
      <Button
        disabled={!isLeft}
        onClick={() => {
          // The click took the focus away from the grid. It goes back after the dispatch, so that
          // the next key marks an item again.
          dispatch({ type: 'LETTER_NAME_PROMPT' });
          focusCurrentItem();
        }}
      >
        {isLeft ? 'Remind: say the sound' : 'Reminder used'}
      </Button>
      <span class="muted">Once only. After that, letter names are wrong.</span>
    </div>
  );
}
