import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import { doubledClasses } from './doubled-classes.ts';
import { mergeBundle } from './merge-bundle.ts';

const first = aClass({ team_id: 'first', name: 'Lions' });
const again = aClass({ team_id: 'again', name: 'lions' });

test.each([
  ['stands twice from now on', [first], [again], 1],
  ['stood twice before', [first, again], [first, again], 0],
  ['was deleted on one of them', [first], [{ ...again, deleted_at: at('10:00') }], 0],
])('a class that two devices have made is named where it %s', (_, here, there, count) => {
  for (const [mine, theirs] of [
    [here, there],
    [there, here],
  ]) {
    const local = aState({ teams: mine! });
    const result = mergeBundle(local, aBundle({ teams: theirs! }));
    expect(doubledClasses({ local, result })).toHaveLength(count);
    expect(doubledClasses({ local, result, isFollowing: true })).toEqual([]);
  }
});
