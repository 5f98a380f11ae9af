/*
 * Draws every icon by its name, a chip for each track and a swatch for each listed colour. The
 * icons come from the icon module's own list, so a new one shows up by itself, while tracks and
 * colours are listed here by hand and must be added to.
 */
import { Chip } from '../Chip.tsx';
import { ICON_NAMES, Icon } from '../Icon.tsx';
import { Card } from '../layout/Card.tsx';
import styles from './ComponentsPage.module.css';

/**
 * Joining with a space and splitting again gives one flat list of names, without a quote around
 * each. The names lack the leading dashes: 'sun-soft' becomes var(--sun-soft) in the swatch.
 */
const COLOURS = [
  'paper card sunk line line-strong line-field ink ink-2 ink-3',
  'accent accent-soft sun sun-soft good good-soft careful careful-soft alert alert-soft',
  'error-mark noun verb book-red book-yellow book-green book-blue book-purple',
]
  .join(' ')
  .split(' ');

/**
 * Plain strings, so the compiler doesn't check them against the track type used elsewhere.
 */
const TRACKS = ['B1', 'B2', 'INT', 'ADV', 'MENTOR', 'UGO', 'ODUM', 'ENYI'];

export function Colours() {
  return (
    <>
      <Card title="Icons">
        <div class={styles.icons}>
          {ICON_NAMES.map(name => (
            <span key={name}>
              <Icon name={name} size={24} />
              {name}
            </span>
          ))}
        </div>
      </Card>
      <Card title="Colours">
        <div class="row">
          {TRACKS.map(track => (
            <Chip key={track} data-track={track}>
              {track}
            </Chip>
          ))}
        </div>
        <div class={styles.swatches}>
          {COLOURS.map(name => (
            <div key={name}>
              <div class={styles.swatch} style={{ background: `var(--${name})` }} />
              {name}
            </div>
          ))}
        </div>
      </Card>
    </>
  );
}
