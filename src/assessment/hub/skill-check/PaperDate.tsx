import { useSignal } from '@preact/signals';
import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import { hasSkillCheckBegun } from '../../../rules/assessment/skill/skill-check.ts';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** Before the first mark: whether the marks are copied from paper, and the day on it. */
export function PaperDate({ run }: { run: SkillCheckVisit }) {
  const check = run.outline.value;
  const date = useSignal<string | null>(check.run?.is_paper ? check.assessed_on : null);
  const problem = useSignal<string | null>(null);
  if (check.status !== 'IN_PROGRESS' || hasSkillCheckBegun(check)) return null;
  const choose = (day: string | null) => {
    date.value = day;
    problem.value = run.choosePaperDate(day);
  };
  return (
    <>
      <CheckboxField
        label="Done on paper?"
        checked={date.value !== null}
        onValue={isPaper => choose(isPaper ? run.lastPaperDay() : null)}
      />
      {date.value !== null && (
        <TextField
          label="Date on the paper"
          type="date"
          igbo={false}
          max={run.lastPaperDay()}
          value={date.value}
          onValue={choose}
          hint={problem.value ? undefined : cycleDateLabel(date.value)}
          error={problem.value}
        />
      )}
    </>
  );
}
