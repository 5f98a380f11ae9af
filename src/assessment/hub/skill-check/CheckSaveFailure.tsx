import { BarAlert } from '../../runs/parts/BarAlert.tsx';
import { skillCheckSaves } from './skill-check-saves.ts';

/** For the bar: while a child reads, the head of the page is out of sight. */
export function CheckSaveFailure() {
  if (!skillCheckSaves.hasFailed) return null;
  return (
    <BarAlert>
      Could not save. {skillCheckSaves.advice} Do not close the app: the next tap tries again.
    </BarAlert>
  );
}
