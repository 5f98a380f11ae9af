/*
 * Opens the browser's print dialog from a button that is itself left off paper.
 */
import { Button } from '../../ui/buttons/Button.tsx';

export function PrintOnePage({ testid }: { testid: string }) {
  return (
    <div class="row no-print">
      <Button variant="primary" icon="print" data-testid={testid} onClick={() => window.print()}>
        Print (one A4 page)
      </Button>
    </div>
  );
}
