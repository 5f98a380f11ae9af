import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { loadStoryCover } from '../../data/stories/device-stories.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { classNames } from '../class-names.ts';
import styles from './StoryCover.module.css';

/** A listed story's cover; a blank box of the same size until it is there, or when it has none. */
export function StoryCover({ head, small }: { head: StoryEntry; small?: boolean }) {
  const url = useCoverUrl(head);
  const look = classNames(styles.cover, small && styles.small);
  if (url === null) return <span class={look} aria-hidden="true" />;
  return <img class={look} src={url} alt="" loading="lazy" data-testid="story-cover" />;
}

function useCoverUrl(head: StoryEntry): string | null {
  // By content: a list that is read again brings new entries for the same covers.
  const { story_id, content_sha256 } = head.pack;
  const url = useMemo(() => signal<string | null>(null), [story_id, content_sha256, head.origin]);
  useEffect(() => {
    let isShown = true;
    let release = () => {};
    loadStoryCover(head).then(
      cover => {
        if (!isShown) return cover.release();
        release = cover.release;
        url.value = cover.url;
      },
      (error: unknown) => console.error('Could not read a cover', error),
    );
    return () => {
      isShown = false;
      release();
    };
  }, [url]);
  return url.value;
}
