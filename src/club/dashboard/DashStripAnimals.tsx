/*
 * Draws a decorative row of four mascots, each above two paws that take their colour from the
 * mascot's own entry through the `--paw` variable. The whole row is hidden from screen readers.
 */
import { Mascot } from '../../media/mascots/Mascot.tsx';
import { MASCOT_DEFS } from '../../rules/media/mascots/mascot-table.ts';
import styles from './DashStripAnimals.module.css';

/**
 * Each id is both a key into `MASCOT_DEFS` and the list key, so none may appear twice.
 */
const ANIMALS = ['MASCOT_UGO', 'MASCOT_DEZ', 'MASCOT_ODUM', 'MASCOT_ENYI'] as const;

/** The four mascots peek over the strip's upper edge and hold on to it. */
export function DashStripAnimals() {
  return (
    <div class={styles.animals} aria-hidden="true" data-testid="dash-strip-animals">
      {ANIMALS.map(id => (
        <div key={id} class={styles.animal} style={{ '--paw': MASCOT_DEFS[id].colour }}>
          <div class={styles.box}>
            <Mascot id={id} size="100%" />
          </div>
          <span class={styles.paw} />
          <span class={styles.paw} />
        </div>
      ))}
    </div>
  );
}
