/*
 * Renders the classes of one track in a row: the mark of the track, unless it is left out, then a
 * logo and a name for each class with a dot between neighbours. `classNamesOf` joins the same
 * names with the same dot into plain text, for callers that need to notice a change.
 */
import type { BandRow } from '../../../rules/club/classes/band-rows.ts';
import type { Track } from '../../../rules/model/tracks.ts';
import { BandMark } from '../../../ui/teams/BandMark.tsx';
import { bandShapeName } from '../../../ui/teams/band-names.ts';
import { ScreenClassLogo } from '../../../ui/teams/ScreenClassLogo.tsx';
import styles from './BandHead.module.css';

interface BandHeadProps {
  band: Track;
  classes: Readonly<BandRow['classes']>;
  onBand?: boolean;
  noMark?: boolean;
  /**
   * In `em`, so that by default the logos grow and shrink with the text around them.
   */
  logoSize?: string;
}

/** The classes of a track as children know them: by shape, logo and name. */
export function BandHead({
  band,
  classes,
  onBand = false,
  noMark = false,
  logoSize = '1.25em',
}: BandHeadProps) {
  return (
    <span
      class={styles.head}
      data-testid="band-head"
      data-band={bandShapeName(band)}
      data-classes={classes.length}
    >
      {!noMark && <BandMark band={band} onBand={onBand} />}
      {classes.map(({ name, logo }, index) => (
        <span key={index} class={styles.one}>
          {index > 0 && (
            <span aria-hidden="true" data-separator>
              ·
            </span>
          )}
          <ScreenClassLogo logo={logo} size={logoSize} />
          <span data-testid="band-class-name">{name}</span>
        </span>
      ))}
    </span>
  );
}

/** Tells `FitText` when a head has changed. */
export function classNamesOf(classes: Readonly<BandRow['classes']>): string {
  // Names `Red` and `Blue` give `Red · Blue`. Logos are not part of it.
  return classes.map(({ name }) => name).join(' · ');
}
