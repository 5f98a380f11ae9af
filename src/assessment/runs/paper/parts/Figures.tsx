import type { ComponentChildren } from 'preact';
import styles from './Figures.module.css';

interface FiguresProps {
  /** What is null is left out. */
  figures: readonly (readonly [name: string, value: ComponentChildren])[];
  'data-testid'?: string;
}

/** What marks and boxes give so far, to compare with the paper: close together, a line each. */
export function Figures({ figures, ...rest }: FiguresProps) {
  return (
    <dl {...rest} class={styles.figures}>
      {figures.map(
        ([name, value]) =>
          value !== null && (
            <div key={name}>
              <dt>{name}</dt>
              <dd>{value}</dd>
            </div>
          ),
      )}
    </dl>
  );
}
