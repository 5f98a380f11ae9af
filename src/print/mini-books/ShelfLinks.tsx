/*
 * Draws two rows of links, one for the packs and one for the levels, and holds no state of its
 * own. Each link changes one half of the pair and carries the other over, so choosing a level
 * keeps the pack. No lesson is passed on, so following a link leaves the single named book behind.
 */
import { fullLevelName } from '../../rules/model/levels.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { BOOK_TRACKS, packShortName, type Shelf, written } from './books.ts';
import styles from './ShelfLinks.module.css';

/** Leads to the other packs and the other level on the page at `path`. */
export function ShelfLinks({ path, shelf: { pack, level } }: { path: string; shelf: Shelf }) {
  // The current choice is marked for the eye and, through `aria-current`, for screen readers; the
  // others spread an empty object, which adds no props.
  const look = (isCurrent: boolean) =>
    isCurrent ? ({ variant: 'primary', 'aria-current': true } as const) : {};
  return (
    <div class={styles.groups}>
      <nav aria-label="Season of stories">
        {written.map(id => (
          <LinkButton
            key={id}
            {...look(id === pack)}
            href={href(path, { pack: id, level })}
            data-testid="mini-season"
          >
            {packShortName(id)}
          </LinkButton>
        ))}
      </nav>
      <nav aria-label="Level">
        {BOOK_TRACKS.map(track => (
          <LinkButton
            key={track}
            {...look(track === level)}
            href={href(path, { pack, level: track })}
            data-testid="mini-level"
          >
            {fullLevelName(track)}
          </LinkButton>
        ))}
      </nav>
    </div>
  );
}
