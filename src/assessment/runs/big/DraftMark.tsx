import { StatusPill } from '../../../ui/status/StatusPill.tsx';

/** Stands beside texts that an expert still has to read. */
export function DraftMark({ children }: { children: string }) {
  return (
    <StatusPill tone="careful" data-testid="needs-review">
      {children}
    </StatusPill>
  );
}
