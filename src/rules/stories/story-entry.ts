import type { StoryPack } from './pack/story-pack.ts';
import type { StoryPictures } from './pack/story-pictures.ts';

/** A story on this device: built in, or added by an adult. */
export interface StoryEntry {
  readonly pack: StoryPack;
  readonly origin: 'BUNDLED' | 'IMPORTED';
}

/** A story with an address for each picture. Whoever opened it releases it. */
export interface OpenedStory extends StoryEntry {
  readonly images: StoryPictures;
}

export function storyImageUrl({ images }: OpenedStory, name: string | null): string | null {
  return name !== null && Object.hasOwn(images, name) ? images[name]! : null;
}
