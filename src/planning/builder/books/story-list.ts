import { batch, signal } from '@preact/signals';
import { messageOf } from '../../../base/message-of.ts';
import type { BookLookup } from '../../../rules/planning/builder/class-row.ts';
import type { StoryEntry } from '../../../rules/stories/story-entry.ts';

/** The stories on this device, read when the first row asks for one. */
export class StoryList {
  readonly #entries = signal<readonly StoryEntry[] | null>(null);
  /** Why the last read failed. */
  readonly failure = signal<string | null>(null);
  #isStarted = false;

  /** Null until they are read. */
  get entries(): readonly StoryEntry[] | null {
    if (!this.#isStarted) void this.load();
    return this.#entries.value;
  }

  /** A failed read keeps the earlier list. */
  async load(): Promise<void> {
    this.#isStarted = true;
    try {
      const { listStories } = await import('../../../data/stories/device-stories.ts');
      const entries = await listStories();
      batch(() => {
        this.#entries.value = entries;
        this.failure.value = null;
      });
    } catch (error) {
      this.failure.value = messageOf(error);
    }
  }

  /** Undefined until the list is read; null for a story that this device doesn't have. */
  entryOf(storyId: string): StoryEntry | null | undefined {
    const { entries } = this;
    return entries ? (entries.find(({ pack }) => pack.story_id === storyId) ?? null) : undefined;
  }

  readonly packOf: BookLookup = storyId => {
    const entry = this.entryOf(storyId);
    return entry ? entry.pack : entry;
  };

  titleOf(storyId: string): string {
    const pack = this.packOf(storyId);
    if (pack !== undefined) return pack?.title ?? 'Book not on this device';
    return this.failure.value === null ? 'Loading the book…' : 'Could not read the book';
  }
}
