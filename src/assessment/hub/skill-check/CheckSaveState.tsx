import { SaveState } from '../../../ui/SaveState.tsx';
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
