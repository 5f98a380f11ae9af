import { isOneOf } from '../../base/fields.ts';
import { SEATS, type Seat } from './club-constants.ts';

export type SeatNameStyle = 'dot' | 'brackets';

export function isSeat(value: unknown): value is Seat {
  return isOneOf(SEATS, value);
}

/** Users know the seats as A1, A2, A3. */
export function seatLabel(seat: Seat): 'A1' | 'A2' | 'A3' {
  return ({ T1: 'A1', T2: 'A2', T3: 'A3' } as const)[seat];
}

export function seatLabelOrNull(seat: Seat | null | undefined): 'A1' | 'A2' | 'A3' | null {
  return seat ? seatLabel(seat) : null;
}

/** `A2 · Ada` or `A2 (Ada)`; the label alone without a name. */
export function seatWithName(
  seat: Seat,
  name: string | null | undefined,
  style: SeatNameStyle = 'dot',
): string {
  if (!name) return seatLabel(seat);
  return style === 'dot' ? `${seatLabel(seat)} · ${name}` : `${seatLabel(seat)} (${name})`;
}
