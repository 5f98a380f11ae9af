import { BarAlert } from './BarAlert.tsx';
import { readAgain } from './read-again.ts';

/** For the bar of a part whose marks are gone because the child was interrupted. */
export function ReadAgainNote({ run }: { run: { readonly id: string } }) {
  if (readAgain.value !== run.id) return null;
  return (
    <BarAlert tone="careful" data-testid="part-begins-again">
      The timer was interrupted. The child reads this part again.
    </BarAlert>
  );
}
