/*
 * Edits the class step, the home pack and the note of one plan in a single kept signal. The first
 * two start with the plan's own values, the note starts empty. Nothing is stored or checked here:
 * onSave gets what was typed, and the caller decides whether the note will do and when the form
 * closes.
 */
import type { CardChanges } from '../../../data/assessment/next-step-decisions.ts';
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import { HOME_PACK_IDS } from '../../../rules/assessment/skill/skill-enums.ts';
import { HOME_PACKS } from '../../../rules/course/cards/home-packs.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { FormActions } from '../../../ui/fields/FormActions.tsx';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';

interface PlanOverrideProps {
  plan: NextStepPlan;
  /**
   * Disables both buttons, while the fields can still be typed in.
   */
  busy: boolean;
  onSave: (note: string, changes: CardChanges) => void;
  onClose: () => void;
}

/** An adult's own version of a suggested plan. */
export function PlanOverride({ plan, busy, onSave, onClose }: PlanOverrideProps) {
  // The plan's id is in the key, so text typed for one plan doesn't turn up under another.
  const typed = useKeptSignal<CardChanges & { note: string }>(`plan ${plan.id}`, {
    classroom_next_step: plan.classroom_next_step,
    home_pack_id: plan.home_pack.id,
    note: '',
  });
  // onSave takes the note apart from the changes, so it is split off here.
  const { note, ...changes } = typed.value;
  // Puts a new object in place, because a signal doesn't notice a change inside its value. Typing
  // a note passes only the note, and the other two fields are copied over.
  const type = (change: Partial<typeof typed.value>) => {
    typed.value = { ...typed.value, ...change };
  };
  return (
    <div class="form" data-testid="plan-override">
      <TextField
        label="Class step"
        rows={3}
        value={changes.classroom_next_step}
        onValue={classroom_next_step => type({ classroom_next_step })}
      />
      <SelectField
        label="Practice at home"
        value={changes.home_pack_id}
        onValue={home_pack_id => type({ home_pack_id })}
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
        onValue={next => type({ note: next })}
      />
      <FormActions>
        <Button disabled={busy} onClick={onClose}>
          Cancel
        </Button>
        <Button variant="primary" disabled={busy} onClick={() => onSave(note, changes)}>
          Save and approve
        </Button>
      </FormActions>
    </div>
  );
}
