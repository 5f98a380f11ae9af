import {
  type GridKeyMode,
  type GridTimer,
  gridKeyHelp,
} from '../../../rules/assessment/run-view/grid-keys.ts';
import styles from './ScoreGrid.module.css';

interface KeyHelpProps {
  mode: GridKeyMode;
  timer: GridTimer;
  /** How long the grid's pace bar takes to fill; left out without one. */
  paceSeconds?: number | undefined;
}

/** What the keys do in a grid. It has room for its longest text, so the items below never move. */
export function KeyHelp({ mode, timer, paceSeconds }: KeyHelpProps) {
  const pace = paceSeconds
    ? ` · Orange line: full ${paceSeconds} seconds after your last mark`
    : '';
  return (
    <p
      class={styles.keys}
      data-longest={gridKeyHelp(mode, 'STOPPED') + pace}
      data-testid="grid-keys"
    >
      <span>{gridKeyHelp(mode, timer) + pace}</span>
    </p>
  );
}
