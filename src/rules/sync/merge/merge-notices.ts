/*
 * Gathers the sentences that separate checks draw from one merge preview, in a fixed order and
 * without removing repeats. Each check gets the whole preview, so it can compare the local state,
 * the bundle and the result by itself.
 */
import { decidedTwice } from './decided-twice.ts';
import { doubledClasses } from './doubled-classes.ts';
import { leftTwice } from './left-twice.ts';
import { lostCheckIns } from './lost-check-ins.ts';
import type { MergePreview } from './merge-bundle.ts';
import { movedByMistake } from './moved-by-mistake.ts';
import { movedTwice } from './moved-twice.ts';
import { outrunPlans } from './outrun-plans.ts';
import { pausedThoughHere } from './paused-though-here.ts';
import { placedBeforeClass } from './placed-before-class.ts';
import { placedTwice } from './placed-twice.ts';
import { presentByMistake } from './present-by-mistake.ts';
import { recodedThere } from './recoded-there.ts';

/** What a merge leaves out or finds twice, in sentences: nothing is to be decided, but somebody has to know. */
export function mergeNotices(preview: MergePreview): string[] {
  // The order here is the order in which the sentences are returned. The preview’s result may also
  // be a refusal, and nothing filters that out here, so each check has to cope with it.
  return [
    ...outrunPlans(preview),
    ...lostCheckIns(preview),
    ...placedTwice(preview),
    ...placedBeforeClass(preview),
    ...decidedTwice(preview),
    ...presentByMistake(preview),
    ...movedByMistake(preview),
    ...movedTwice(preview),
    ...pausedThoughHere(preview),
    ...leftTwice(preview),
    ...doubledClasses(preview),
    ...recodedThere(preview),
  ];
}
