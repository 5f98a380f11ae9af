/*
 * The props of a panel: the run and its progress.
 */
import type { BigRun, BigRunInProgress } from './big-run.ts';

export interface PanelProps {
  run: BigRun;
  progress: BigRunInProgress;
}
