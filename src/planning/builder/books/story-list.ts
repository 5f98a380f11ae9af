import { signal } from '@preact/signals';
import type { BookLookup } from '../../../rules/planning/builder/class-row.ts';
import type { StoryEntry } from '../../../rules/stories/story-entry.ts';

/** The stories on this device, read when the first row asks for one. */
export class StoryList {
  readonly #entries = signal<readonly StoryEntry[] | null>(null);
  #isStarted = false;

  /** Null while they are being read. */
  get entries(): readonly StoryEntry[] | null {
    if (!this.#isStarted) void this.load();
    return this.#entries.value;
  }

  /** A failed read keeps the earlier list. */
  async load(): Promise<void> {
    this.#isStarted = true;
    this.#entries.value = await import('../../../data/stories/device-stories.ts')
      .then(library => library.listStories())
      .catch(() => this.#entries.peek() ?? []);
  }

  /** Undefined while the list is being read; null for a story that this device doesn't have. */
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
    return pack === undefined ? 'Loading the book…' : (pack?.title ?? 'Book not on this laptop');
  }
}
