import type { Signal } from '@preact/signals';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';

interface TapChoiceProps {
  isFixing: Signal<boolean>;
  pick?: string;
  fix?: string;
  /** What a tap does now. */
  hint?: string;
  /** Marking comes first, as when a sheet is typed in. */
  fixFirst?: boolean;
}

/** Whether a tap names the last item read or marks. */
export function TapChoice(props: TapChoiceProps) {
  const { isFixing, pick = 'Place ]', fix = 'Fix marks', hint, fixFirst = false } = props;
  const choose = (isFix: boolean) => () => {
    isFixing.value = isFix;
  };
  const pickChip = (
    <ToggleChip key="pick" pressed={!isFixing.value} onValue={choose(false)}>
      {pick}
    </ToggleChip>
  );
  const fixChip = (
    <ToggleChip key="fix" pressed={isFixing.value} onValue={choose(true)}>
      {fix}
    </ToggleChip>
  );
  return (
    <div role="group" class="row" aria-label="What a tap does">
      {fixFirst ? [fixChip, pickChip] : [pickChip, fixChip]}
      {hint && <span class="muted">{hint}</span>}
    </div>
  );
}
