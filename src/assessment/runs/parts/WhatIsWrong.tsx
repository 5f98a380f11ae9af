import {
  COUNTS_AS_RIGHT,
  COUNTS_AS_WRONG,
} from '../../../rules/assessment/marks/wrong-or-right.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';

/** Stands below the items, which must not move when it opens. */
export function WhatIsWrong() {
  return (
    <Fold title="What counts as wrong?">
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
