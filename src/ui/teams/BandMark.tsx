/*
 * Draws a track's shape as an inline SVG, with its colours taken from CSS variables named after
 * the track. The data attributes carry the shape's name instead of the track's code. With a label
 * the mark is read out as an image; without one it is hidden from screen readers.
 */
import type { JSX } from 'preact';
import type { Track } from '../../rules/model/tracks.ts';
import styles from './BandMark.module.css';
import { bandShapeName } from './band-names.ts';

interface BandMarkProps {
  band: Track;
  label?: string;
  /** The mark stands on a band of the track's own colour. */
  onBand?: boolean;
  testid?: string;
}

/** The shape that stands for a track wherever children can see it. */
export function BandMark({ band, label, onBand = false, testid = 'band-mark' }: BandMarkProps) {
  const shape = bandShapeName(band);
  return (
    <svg
      class={styles.mark}
      viewBox="0 0 22 22"
      data-testid={testid}
      data-band={shape}
      data-shape={shape}
      {...(onBand ? onBandLook(band) : ownLook(band))}
      {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    >
      {SHAPES[band]}
    </svg>
  );
}

const SHAPES: Readonly<Record<Track, JSX.Element>> = {
  B1: <circle cx="11" cy="11" r="8.8" />,
  B2: <rect x="2.6" y="2.6" width="16.8" height="16.8" rx="2" />,
  INT: <path d="M11 2 20.4 19.6H1.6Z" />,
  ADV: <path d="M11 1.4 20.6 11 11 20.6 1.4 11Z" />,
};

const OUTLINE_WIDTHS: Readonly<Record<Track, number>> = { B1: 1.4, B2: 1.4, INT: 1.6, ADV: 1.2 };

/**
 * INT gets its own edge colour where the others use ink. B1 needs no line join, as a circle has no
 * corners.
 */
function ownLook(band: Track) {
  return {
    fill: `var(--${band.toLowerCase()})`,
    stroke: band === 'INT' ? 'var(--int-edge)' : 'var(--ink)',
    'stroke-width': OUTLINE_WIDTHS[band],
    'stroke-linejoin': band === 'B1' ? undefined : ('round' as const),
  };
}

/**
 * Sets a fill and no outline: INT gives `var(--int-band-fg)`.
 */
function onBandLook(band: Track) {
  return { fill: `var(--${band.toLowerCase()}-band-fg)` };
}
