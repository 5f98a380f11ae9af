/*
 * Loads after which lesson a story becomes readable and puts the answer into words for the current
 * season. The line is drawn at once with no answer, and again when the answer arrives.
 */
import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { loadReadableAfter } from '../../data/stories/device-readable.ts';
import { type ReadableAfter, readableLine } from '../../rules/stories/readable-after.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { session } from '../../shell/session/session.ts';
import { seasonNow } from '../this-week.ts';

/** After which lesson children can read the story by themselves. */
export function ReadableLine({ story }: { story: StoryEntry }) {
  // Each story gets a fresh signal, so a slow answer for the former story lands in a signal that
  // is no longer drawn.
  const answer = useMemo(() => signal<ReadableAfter | undefined>(undefined), [story]);
  useEffect(() => {
    loadReadableAfter(story).then(
      map => {
        answer.value = map;
      },
      (error: unknown) => console.error('Could not work out when a story is readable', error),
    );
  }, [answer]);
  // After a failed load the answer stays undefined, and the line keeps the wording for that case.
  const line = readableLine(answer.value, seasonNow(session.cohort));
  return <span data-testid="player-readable">{line}</span>;
}
