import { StatusPill } from './StatusPill.tsx';

/** Marks a page that is for the adult's eyes alone. */
export function PrivatePill() {
  return (
    <StatusPill tone="info" data-testid="private-badge">
      Private · Never projected
    </StatusPill>
  );
}
