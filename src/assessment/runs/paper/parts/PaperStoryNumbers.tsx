/*
 * Works out the live figures of the story from the marks in the run and the time and bracket as
 * typed so far. The typed values are laid over a copy of the run's work, so nothing is stored by
 * showing them. Rate and number of questions wait until both time and bracket are usable.
 */
import type { ReadonlySignal } from '@preact/signals';
import type { PlacementForm } from '../../../../rules/assessment/placement/placement-bundle.ts';
import type { PlacementRunState } from '../../../../rules/assessment/placement/placement-state.ts';
import { liveStoryStats } from '../../../../rules/assessment/run-view/live-stats.ts';
import { Figures } from './Figures.tsx';

interface PaperStoryNumbersProps {
  form: PlacementForm;
  machine: ReadonlySignal<PlacementRunState>;
  /** As typed. */
  seconds: number | null;
  /** Index of the last word read. */
  bracket: number | null;
}

/** What the marks and boxes give so far, to compare with the paper. */
export function PaperStoryNumbers(props: PaperStoryNumbersProps) {
  const { form, machine, seconds, bracket } = props;
  const { tokens, time_limit_sec } = form.story_orf;
  // With a limit of 60, a typed 75 counts as no time yet, and the rate shows a dash.
  const hasTime = seconds !== null && seconds > 0 && seconds <= time_limit_sec;
  // Reading `machine.value` here subscribes, so each new mark updates the figures.
  const stats = liveStoryStats(form, {
    ...machine.value.work,
    story_bracket: bracket,
    // The errors before ] don't wait for the time.
    story_elapsed_seconds: hasTime ? seconds : 1,
  });
  // Compared with null because index 0, the first word, is a valid bracket.
  const isComplete = hasTime && bracket !== null;
  return (
    <Figures
      data-testid="paper-story-live"
      figures={[
        [
          'Last word read',
          <span key="bracket" data-testid="paper-bracket">
            {bracket === null ? '— (tap Place ])' : `${tokens[bracket]} (word ${bracket + 1})`}
          </span>,
        ],
        [
          bracket === null ? 'Errors' : 'Errors before ]',
          <span key="errors" data-testid="paper-count">
            {stats.errors}
          </span>,
        ],
        ['Correct words / min', isComplete ? stats.cwpm : '—'],
        ['Questions to ask', isComplete ? stats.questions : null],
      ]}
    />
  );
}
