import {
  COUNTS_AS_RIGHT,
  COUNTS_AS_WRONG,
} from '../../../rules/assessment/marks/wrong-or-right.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';
import styles from './SoundWords.module.css';

interface WhatIsWrongProps {
  /** The child reads against the clock: a tap that slips must not open it. */
  isFixed?: boolean;
}

/** Stands below the items, which must not move when it opens. */
export function WhatIsWrong({ isFixed = false }: WhatIsWrongProps) {
  return (
    <Fold title="What counts as wrong?" class={styles.fold} inert={isFixed}>
      <p>
        <b>Wrong</b>
      </p>
      <ul>
        {COUNTS_AS_WRONG.map(line => (
          <li key={line}>{line}</li>
        ))}
      </ul>
      <p>
        <b>Right</b>
      </p>
      <ul>
        {COUNTS_AS_RIGHT.map(line => (
          <li key={line}>{line}</li>
        ))}
      </ul>
    </Fold>
  );
}
