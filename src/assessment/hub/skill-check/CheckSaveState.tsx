import { SaveState } from '../../../ui/status/SaveState.tsx';
import { BarAlert } from '../../runs/parts/BarAlert.tsx';
import { skillCheckSaves } from './skill-check-saves.ts';
import type { SkillCheckVisit } from './skill-check-visit.ts';

const SHOWN = { error: 'failed', saving: 'saving', saved: 'saved' } as const;

export function CheckSaveState({ run }: { run: SkillCheckVisit }) {
  const { state } = skillCheckSaves;
  const isNew = state === 'saved' && !run.isStored.value;
  return (
    <SaveState state={isNew ? 'idle' : SHOWN[state]} data-testid="save-state" data-state={state} />
  );
}

/** For the bar: while a child reads, the head of the page is out of sight. */
export function CheckSaveFailure() {
  if (!skillCheckSaves.hasFailed) return null;
  return <BarAlert>Could not save. Do not close the app: the next tap tries again.</BarAlert>;
}
