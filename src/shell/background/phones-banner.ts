import type { PhonePack } from '../../rules/devices/packs/phone-packs.ts';
import { observable } from '../observable.ts';
import { session } from '../session/session.ts';

interface PhonesBannerState {
  packs: readonly PhonePack[];
  count: number;
  /** The connection helper runs, through which phones send. */
  hasHelper: boolean;
  /** Packs that automatic merging left for a person. */
  held: readonly string[];
  /** True right after an automatic merge. */
  merged: boolean;
  /** What those merges have left out or found twice, in sentences. */
  outrun: readonly string[];
  /** The page that was opened is drawn once they are merged. */
  isHoldingPage: boolean;
}

/** What phones have sent to this laptop, for the banner, the dashboard and the import page. */
export const phonesBanner = observable<PhonesBannerState>({
  packs: [],
  count: 0,
  hasHelper: false,
  held: [],
  merged: false,
  outrun: [],
  isHoldingPage: false,
});

export function setPhonePacks(packs: readonly PhonePack[]): void {
  phonesBanner.packs = packs;
  phonesBanner.count = packs.length;
}

/** Whether some pack waits only for a page on which packs merge by themselves. */
export function mergesByItself(): boolean {
  const { packs, held } = phonesBanner;
  return session.can('bundle.merge_results') && packs.some(({ id }) => !held.includes(id));
}
