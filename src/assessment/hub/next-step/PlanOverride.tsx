import { useState } from 'preact/hooks';
import { type CardChanges, NOTE_NEEDED } from '../../../data/assessment/next-step-decisions.ts';
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import { HOME_PACK_IDS } from '../../../rules/assessment/skill/skill-enums.ts';
import { HOME_PACKS } from '../../../rules/course/cards/home-packs.ts';
import { Button } from '../../../ui/Button.tsx';
import { FormActions } from '../../../ui/FormActions.tsx';
import { SelectField } from '../../../ui/SelectField.tsx';
import { TextField } from '../../../ui/TextField.tsx';

interface PlanOverrideProps {
  plan: NextStepPlan;
  busy: boolean;
  onSave: (note: string, changes: CardChanges) => void;
  onProblem: (problem: string) => void;
  onClose: () => void;
}

/** An adult's own version of a suggested plan. */
export function PlanOverride({ plan, busy, onSave, onProblem, onClose }: PlanOverrideProps) {
  const [classroom_next_step, setClassStep] = useState(plan.classroom_next_step);
  const [home_pack_id, setPackId] = useState<string>(plan.home_pack.id);
  const [note, setNote] = useState('');
  const save = () => {
    if (note.trim() === '') onProblem(NOTE_NEEDED);
    else onSave(note, { classroom_next_step, home_pack_id });
  };
  return (
    <div class="form" data-testid="plan-override">
      <TextField label="Class step" rows={3} value={classroom_next_step} onValue={setClassStep} />
      <SelectField
        label="Practice at home"
        value={home_pack_id}
        onValue={setPackId}
        options={HOME_PACK_IDS.map(id => ({
          value: id,
          label: `${HOME_PACKS[id].title} (${HOME_PACKS[id].minutes} min)`,
        }))}
      />
      <TextField
        label="Note (why you changed it)"
        rows={2}
        maxLength={280}
        value={note}
        onValue={setNote}
      />
      <FormActions>
        <Button disabled={busy} onClick={onClose}>
          Cancel
        </Button>
        <Button variant="primary" disabled={busy} onClick={save}>
          Save and approve
        </Button>
      </FormActions>
    </div>
  );
}
