import { Button } from '../../../ui/buttons/Button.tsx';
import { BarAlert } from './BarAlert.tsx';
import { type RunWithReading, readAgain, useInterrupted } from './read-again.ts';

/** For the bar of a part during which the device slept, was off or showed something else while the child read. */
export function ReadAgainNote({ run }: { run: RunWithReading }) {
  const isAsked = useInterrupted(run);
  if (readAgain.value === run.id) {
    return (
      <BarAlert tone="careful" data-testid="part-begins-again">
        The timer was interrupted. The child reads this part again.
      </BarAlert>
    );
  }
  if (!isAsked) return null;
  return (
    <BarAlert tone="careful" data-testid="was-interrupted">
      Was the child interrupted?
      <Button size="small" onClick={run.readAgain}>
        Read again
      </Button>
    </BarAlert>
  );
}
