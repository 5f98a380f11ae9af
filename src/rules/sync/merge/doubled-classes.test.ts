/*
 * Runs real merges of two devices' class lists and counts the notices about doubled classes that
 * follow. The names differ in their capital letter alone, so a notice also depends on a match that
 * ignores case.
 */
import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import type { Team } from '../../model/team.ts';
import { doubledClasses } from './doubled-classes.ts';
import { mergeBundle } from './merge-bundle.ts';

const first = aClass({ team_id: 'first', name: 'Lions' });
const again = aClass({ team_id: 'again', name: 'lions' });

test.each([
  ['stands twice from now on', [first], [again], 1],
  ['stood twice before', [first, again], [first, again], 0],
  ['was deleted on one of them', [first], [{ ...again, deleted_at: at('10:00') }], 0],
])('a class that two devices have made is named where it %s', (_, here, there, count) => {
  // Each device merges the other's list, so the count has to be the same from both sides.
  for (const [mine, theirs] of [
    [here, there],
    [there, here],
  ]) {
    expect(noticesAfter(mine!, theirs!)).toHaveLength(count);
    expect(noticesAfter(mine!, theirs!, true)).toEqual([]);
  }
});

test('the adult of the other device, where both stood already, is not asked to join them, too', () => {
  // `again` is new here, but `first` is on both sides, so no class is left that stands here alone
  // and the name has nothing to clash with.
  expect(noticesAfter([first], [first, again])).toEqual([]);
});

function noticesAfter(here: readonly Team[], there: readonly Team[], isFollowing = false) {
  const [local, bundle] = [aState({ teams: here }), aBundle({ teams: there })];
  return doubledClasses({ local, bundle, result: mergeBundle(local, bundle), isFollowing });
}
