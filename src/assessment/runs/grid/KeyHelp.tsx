import {
  type GridKeyMode,
  type GridTimer,
  gridKeyHelp,
} from '../../../rules/assessment/run-view/grid-keys.ts';
import styles from './ScoreGrid.module.css';

interface KeyHelpProps {
  mode: GridKeyMode;
  timer: GridTimer;
}

/** What the keys do in a grid. It has room for its longest text, so the items below never move. */
export function KeyHelp({ mode, timer }: KeyHelpProps) {
  return (
    <p class={styles.keys} data-longest={gridKeyHelp(mode, 'STOPPED')} data-testid="grid-keys">
      <span>{gridKeyHelp(mode, timer)}</span>
    </p>
  );
}
