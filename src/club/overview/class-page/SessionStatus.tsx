/*
 * Shows a column's status as a pill, with the words from `statusText` and "Today · " in front when
 * a coming session falls on `today`.
 */
import type { GridColumn } from '../../../rules/club/overview/session-split.ts';
import { StatusPill, type Tone } from '../../../ui/status/StatusPill.tsx';
import { statusText } from '../class-looks.ts';

/**
 * The Record type demands an entry for each status, so a new status does not compile until it has
 * one. `undefined` passes no tone to the pill.
 */
const TONES: Readonly<Record<GridColumn['status'], Tone | undefined>> = {
  NOT_CREATED: undefined,
  NOT_PLANNED: 'careful',
  PLANNED: 'info',
  ENDED: 'good',
};

interface SessionStatusProps {
  column: GridColumn;
  today: string;
  'data-testid'?: string;
}

export function SessionStatus({ column, today, ...rest }: SessionStatusProps) {
  const { kind, date, status } = column;
  return (
    <StatusPill {...rest} tone={TONES[status]} data-status={status}>
      {kind === 'COMING' && date === today && 'Today · '}
      {statusText(column)}
    </StatusPill>
  );
}
