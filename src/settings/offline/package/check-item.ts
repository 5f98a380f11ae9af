export type CheckStatus = 'OK' | 'MISSING' | 'UNKNOWN' | 'NOT_BUILT' | 'NOTE';

/** One row of the offline package check. */
export interface CheckItem {
  readonly id: 'FONTS' | 'AUDIO' | 'DIAGNOSTIC' | 'HOME' | 'CURRICULUM' | 'THEMES';
  readonly label: string;
  readonly status: CheckStatus;
  readonly have: number;
  readonly need: number;
  readonly summary: string;
  readonly detail: string;
}

/** The item with the usual summary of its status. */
export function summarised(item: Omit<CheckItem, 'summary'>): CheckItem {
  const { status, have, need } = item;
  const counted = `${status === 'OK' ? 'OK' : 'Missing'} ${have}/${need}`;
  return { ...item, summary: status === 'UNKNOWN' ? 'Not checked' : counted };
}

export function okIf(isComplete: boolean): CheckStatus {
  return isComplete ? 'OK' : 'MISSING';
}
