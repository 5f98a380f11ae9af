/*
 * Works out in slices when stories become readable, and reports after each slice. The entries are
 * split into known answers and a pending list; each turn reports, waits for an idle moment and
 * moves one slice from pending to known. An update without progress ends the run.
 */
import { waitForIdle } from '../../base/wait-for-idle.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { getStore, type Store } from '../../store/store.ts';
import {
  computeReadableAfter,
  knownReadableAfter,
  type ReadableAnswers,
} from './readable-cache.ts';

const SLICE = 10;
const LONGEST_IDLE_WAIT_MS = 500;

export interface ReadableUpdate {
  readonly answers: ReadableAnswers;
  /** Null when nothing is left to work out. */
  readonly progress: { readonly done: number; readonly total: number } | null;
}

/** Reports the cached answers, then works out the others between taps. Gives the function that stops it. */
export function watchReadableAfter(
  entries: readonly StoryEntry[],
  onUpdate: (update: ReadableUpdate) => void,
  store: Store = getStore(),
): () => void {
  let isStopped = false;
  async function run(): Promise<void> {
    const { known, pending } = await knownReadableAfter(store, entries);
    while (!isStopped) {
      const progress = pending.length > 0 ? { done: known.size, total: entries.length } : null;
      // A copy, because known goes on growing after this update is handed out.
      onUpdate({ answers: new Map(known), progress });
      if (!progress) return;
      await waitForIdle(LONGEST_IDLE_WAIT_MS);
      if (isStopped) return;
      // Taking the slice out of pending is what ends the loop: 25 entries go as 10, 10 and 5.
      const answers = await computeReadableAfter(store, pending.splice(0, SLICE));
      for (const [storyId, answer] of answers) known.set(storyId, answer);
    }
  }
  run().catch(error => console.error('Could not work out when the stories are readable', error));
  return () => {
    isStopped = true;
  };
}
