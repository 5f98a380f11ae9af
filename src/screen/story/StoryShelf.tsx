/*
 * Lays out the approved stories as a shelf of covers with their class titles. The caller sets what
 * a press does: `onPick` gets the story's id, or else the book links to the story screen with that
 * id in its query.
 */
import { titleForClass } from '../../rules/course/story/class-title.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { classNames } from '../../ui/class-names.ts';
import { StoryCover } from '../../ui/stories/StoryCover.tsx';
import look from '../frame/look.module.css';
import styles from './story.module.css';

export interface StoryShelfProps {
  stories: readonly StoryEntry[];
  /** The stories to offer, in the order of the shelf. */
  approved: readonly StoryPack[];
  /** Without it each book is a link to the story screen. */
  onPick?: (storyId: string) => void;
}

export function StoryShelf({ stories, approved, onPick }: StoryShelfProps) {
  // Looks at `approved` alone, so a store full of unapproved stories gives this sentence too.
  if (approved.length === 0)
    return <p class={look.muted}>No stories are approved for class yet.</p>;
  // Keyed by the pack object itself. Each approved pack must be the very object held by an entry
  // of `stories`, as a copy with the same id would find no cover.
  const entries = new Map(stories.map(entry => [entry.pack, entry]));
  return (
    <ul class={classNames(look.list, styles.shelf)}>
      {approved.map(pack => {
        const { story_id, title } = pack;
        // Shared by the button and the link, so both look alike and answer to the same test id.
        const book = { class: classNames(look.board, styles.book), 'data-testid': 'story-choice' };
        const face = (
          <>
            <StoryCover head={entries.get(pack)!} />
            <span>{titleForClass(title)}</span>
          </>
        );
        return (
          <li key={story_id}>
            {onPick ? (
              <button type="button" {...book} onClick={() => onPick(story_id)}>
                {face}
              </button>
            ) : (
              <Link {...book} href={href('/screen/story', { id: story_id })}>
                {face}
              </Link>
            )}
          </li>
        );
      })}
    </ul>
  );
}
