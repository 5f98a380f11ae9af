import type { Stamps } from '../../../base/stamps.ts';

export interface BankWriteContext {
  /** A fresh id, for an operation that makes a record. */
  readonly id: string;
  readonly cohort_id: string;
  readonly now: string;
  readonly device_id: string;
}

export function stampsOf({ now, device_id }: BankWriteContext): Stamps {
  return { updated_at: now, updated_by_device: device_id };
}
