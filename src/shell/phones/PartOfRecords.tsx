import { session } from '../session/session.ts';

/** On a phone beside the laptop, above figures that are of its own records. */
export function PartOfRecords() {
  if (!session.followsLaptop) return null;
  return (
    <p class="muted" data-testid="part-of-records">
      This phone has only part of the records. The laptop has them all.
    </p>
  );
}
