import type { PhonePack } from '../../rules/devices/packs/phone-packs.ts';
import { observable } from '../observable.ts';

interface PhonesBannerState {
  packs: readonly PhonePack[];
  count: number;
  /** Packs that automatic merging left for a person. */
  held: readonly string[];
  /** True right after an automatic merge. */
  merged: boolean;
}

/** What phones have sent to this laptop, for the banner, the dashboard and the import page. */
export const phonesBanner = observable<PhonesBannerState>({
  packs: [],
  count: 0,
  held: [],
  merged: false,
});

export function setPhonePacks(packs: readonly PhonePack[]): void {
  phonesBanner.packs = packs;
  phonesBanner.count = packs.length;
}
