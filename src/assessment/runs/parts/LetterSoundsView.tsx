/*
 * Scores the letter sounds of the run's form and ends the part in one of two ways: the done button
 * sends `LETTERS_DONE`, the banner's action sends `STEP_DOWN`. While the early stop is due and the
 * adult has not chosen to keep going, the done button may ask a question instead of finishing. The
 * grid supplies the marks and the count of right letters, and the reminder below it tracks its own
 * allowance in the run.
 */
import { useSignal } from '@preact/signals';
import { nowIso } from '../../../base/dates.ts';
import { focusCurrentItem } from '../../../rules/assessment/run-view/grid-focus.ts';
import { letterSoundHint } from '../../../rules/assessment/run-view/sound-hints.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { EarlyStopBanner } from '../EarlyStopBanner.tsx';
import { ScoreGrid } from '../grid/ScoreGrid.tsx';
import { BarAlert } from './BarAlert.tsx';
import { PartBar } from './PartBar.tsx';
import {
  formOfRun,
  type PartViewProps,
  useEarlyStopDue,
  useMarkCount,
  useOfRun,
  useOpenedAt,
  usePartGrid,
} from './part-view.ts';
import { SoundWords } from './SoundWords.tsx';
import { WhatIsWrong } from './WhatIsWrong.tsx';

export function LetterSoundsView(props: PartViewProps) {
  const { dispatch } = props;
  const grid = usePartGrid(props, 'LETTER');
  const right = useMarkCount(grid, 'correct_count');
  const letters = formOfRun(props).letter_sounds;
  const isStopDue = useEarlyStopDue(props);
  // Shared with the banner as `isDismissed`. Once it is true, the stop counts as answered and the
  // done button finishes the part even though the stop is still due.
  const keepsGoing = useSignal(false);
  const isUnanswered = isStopDue && !keepsGoing.value;
  // Set by a press on done and not cleared here. The notice also needs `isUnanswered`, so it
  // disappears when the adult keeps going.
  const isAsked = useSignal(false);
  // With the stop due and 3 letters right, a press shows the notice and sends nothing; further
  // presses do the same until the banner is answered. With 0 right there are no unasked letters to
  // count, so the part ends at once.
  const finish = () => {
    // Letters that nobody asked would count as right, and give the child a level.
    if (isUnanswered && right.value > 0) isAsked.value = true;
    else dispatch({ type: 'LETTERS_DONE', at: nowIso() });
  };
  return (
    <>
      <EarlyStopBanner
        show={isStopDue}
        isDismissed={keepsGoing}
        what="The first 5 letters"
        actionLabel="End"
        next="level L0"
        isLevel
        onAction={() => dispatch({ type: 'STEP_DOWN', at: nowIso() })}
      />
      <p class="muted">
        The child says the sound of each letter. Tap a letter they get wrong. Long-press for tags.
      </p>
      <ScoreGrid
        {...grid}
        startedAt={useOpenedAt()}
        layout="tiles"
        size="letter"
        expected={letters.map(letterSoundHint)}
      />
      <LetterNameReminder {...props} />
      <SoundWords sounds={letters.map(letter => letter.grapheme)} />
      <WhatIsWrong />
      <PartBar
        above={
          isUnanswered &&
          isAsked.value && (
            <BarAlert tone="careful" data-testid="all-read">
              Has the child tried all {grid.tokens.length} letters? Press “Keep going”. If not,
              press “End”.
            </BarAlert>
          )
        }
        actions={
          <Button variant="primary" onClick={finish}>
            {grid.label} done
          </Button>
        }
      >
        <span data-testid="right-count">
          Right: {right} / {grid.tokens.length}
        </span>
      </PartBar>
    </>
  );
}

/** A child who says a letter's name is reminded of its sound, as often as the rules allow. */
function LetterNameReminder({ bundle, machine, dispatch }: PartViewProps) {
  const limit = bundle.scoring_rules.letter_name_prompt_max_count;
  // Strictly less than the limit: with a limit of 1, a count of 0 leaves the button on and a count
  // of 1 turns it off. The count lives in the run's work, not in this component, so mounting the
  // view again does not renew the allowance.
  const isLeft = useOfRun(machine, run => run.work.letter_name_prompts < limit);
  return (
    <div class="row" data-below-items>
      <Button
        disabled={!isLeft}
        onClick={() => {
          dispatch({ type: 'LETTER_NAME' });
          // The press took the focus to this button; this hands it back to the grid's current item
          // so that marking can go on.
          focusCurrentItem();
        }}
      >
        {isLeft ? 'Remind: say the sound' : 'Reminder used'}
      </Button>
      <span class="muted">
        {isLeft
          ? 'If the child says the letter name, remind them once to say the sound.'
          : 'If they say a letter name again, long-press the letter and choose E-nm.'}
      </span>
    </div>
  );
}
