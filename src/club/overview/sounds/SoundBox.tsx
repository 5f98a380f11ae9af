/*
 * Draws the small box that stands for a class's progress with one sound, and the legend that
 * explains it. The legend renders the same `SoundBox` with sample values, so a change of look
 * shows in both. The box is hidden from screen readers, so whoever uses it has to put the meaning
 * into words next to it or on the control around it.
 */
import type { SoundBand } from '../../../rules/club/overview/class-sounds.ts';
import { classNames } from '../../../ui/class-names.ts';
import styles from './SoundBox.module.css';
import { NOT_COUNTED_TEXT } from './sound-texts.ts';

interface SoundBoxProps {
  /** Null for a sound that is not taught yet. */
  band: SoundBand | null;
  needsWork?: number;
  /** So many need work that the class is to be taught it again. */
  again?: boolean;
}

/**
 * Band 0 is a real band, hence the test against null and not for a falsy value. `again` only
 * restyles the number, so it has no effect while `needsWork` is 0.
 */
export function SoundBox({ band, needsWork = 0, again = false }: SoundBoxProps) {
  return (
    <span class={styles.box} data-band={band ?? 'NOT_TAUGHT'} aria-hidden="true">
      {band !== null && needsWork > 0 && (
        <span class={classNames(styles.count, again && styles.again)}>{needsWork}</span>
      )}
      {band === 4 && '✓'}
    </span>
  );
}

/**
 * Samples only; no limits are set here. The words double as list keys, so they must differ from
 * one another.
 */
const LEGEND: readonly [SoundBoxProps, string][] = [
  [{ band: 'EMPTY' }, 'not checked'],
  [{ band: 0 }, 'under ¼ secure'],
  [{ band: 1 }, '¼'],
  [{ band: 2 }, '½'],
  [{ band: 3 }, '¾'],
  [{ band: 4 }, 'all'],
  [{ band: 2, needsWork: 1 }, 'a few need work'],
  [{ band: 1, needsWork: 4, again: true }, 'teach the class again'],
  [{ band: null }, 'not taught yet'],
];

export function SoundsLegend() {
  return (
    <ul class={`legend ${styles.legend}`} data-testid="class-sounds-legend">
      {LEGEND.map(([box, words]) => (
        <li key={words}>
          <SoundBox {...box} /> {words}
        </li>
      ))}
      <li>{NOT_COUNTED_TEXT}</li>
    </ul>
  );
}
