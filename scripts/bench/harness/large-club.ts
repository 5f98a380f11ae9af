import { localDate } from '../../../src/base/dates.ts';
import type { Store } from '../../../src/store/store.ts';
import { fillClub } from '../../../src/testing/club/full-club.ts';

/** 500 children in 12 classes after a year: 50 sessions and 1,900 placements. */
export function fillLargeClub(store: Store): Promise<void> {
  const size = { children: 500, classes: 12, sessions: 50, placements: 4 };
  return fillClub(store, { ...size, today: localDate() });
}
