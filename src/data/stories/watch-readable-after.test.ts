/*
 * Runs the watcher over 25 stories to pin the size of its steps, and that a second run starts from
 * what a stopped one worked out.
 */
import { expect, test } from 'vitest';
import { memoryStore } from '../../testing/memory-store.ts';
import { aStoryPack } from '../../testing/stories/stories.ts';
import { watchReadableAfter } from './watch-readable-after.ts';

const ENTRIES = Array.from(
  { length: 25 },
  (_, n) => ({ pack: aStoryPack({ story_id: `story-${n}` }), origin: 'BUNDLED' }) as const,
);

test('answers come ten at a time, and a stopped run is gone on with', async () => {
  const { store } = await memoryStore();
  const watch = (stopAt: number) =>
    new Promise<string[]>(resolve => {
      const seen: string[] = [];
      const stop = watchReadableAfter(
        ENTRIES,
        ({ answers, progress }) => {
          seen.push(`${answers.size} ${progress ? `of ${progress.total}` : 'done'}`);
          // The watcher awaits before its first update, so stop is already assigned when it is
          // called here.
          if (answers.size < stopAt) return;
          stop();
          resolve(seen);
        },
        store,
      );
    });
  const stopped = await watch(10);
  // Starts at 10, not 0: the first ten answers outlived the stopped run.
  expect(await watch(25)).toEqual(['10 of 25', '20 of 25', '25 done']);
  expect(stopped).toEqual(['0 of 25', '10 of 25']);
});
