import { useSignal } from '@preact/signals';
import { NumberField } from '../../../../ui/fields/NumberField.tsx';
import type { SkillCheckVisit } from '../skill-check-visit.ts';

interface PaperSecondsProps {
  limit: number;
  seconds: number;
  dispatch: SkillCheckVisit['dispatch'];
}

/** A child who came to the end of the card before the time did reads more in a minute. */
export function PaperSeconds({ limit, seconds, dispatch }: PaperSecondsProps) {
  const typed = useSignal<number | null>(seconds);
  return (
    <NumberField
      label={`Time on the paper (seconds, 1–${limit})`}
      min={1}
      max={limit}
      value={typed.value}
      onValue={next => {
        typed.value = next;
        dispatch({ type: 'SET_SECONDS', seconds: next ?? 0 });
      }}
    />
  );
}
