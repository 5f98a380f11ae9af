import { Fragment } from 'preact';
import { licenceNotes } from '../../rules/stories/pack/licences.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';

/** A story's licence as a link to its deed, and what it asks of the club. */
export function LicenceLine({ pack, ...rest }: { pack: StoryPack; 'data-testid': string }) {
  return (
    <p {...rest}>
      <a href={pack.license_url} target="_blank" rel="noopener noreferrer" class="tap-link">
        {pack.license}
      </a>
      {licenceNotes(pack.license).map(note => (
        <Fragment key={note}>
          {' '}
          <span class="muted">{note}</span>
        </Fragment>
      ))}
    </p>
  );
}
