import type { ComponentChildren } from 'preact';
import { classNames } from '../class-names.ts';
import styles from './TermList.module.css';

export interface TermListProps {
  /** Pairs of a term and what it says; a pair whose second part is null is left out. */
  terms: readonly (readonly [term: ComponentChildren, details: ComponentChildren])[];
  class?: string;
  'data-testid'?: string;
}

export function TermList({ terms, class: extra, ...rest }: TermListProps) {
  return (
    <dl {...rest} class={classNames(styles.terms, extra)}>
      {terms.map(
        ([term, details], index) =>
          details !== null && (
            <div key={index} class={styles.pair}>
              <dt>{term}</dt>
              <dd>{details}</dd>
            </div>
          ),
      )}
    </dl>
  );
}
