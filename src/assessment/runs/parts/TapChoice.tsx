import { ToggleChip } from '../../../ui/ToggleChip.tsx';

interface TapChoiceProps {
  isFixing: boolean;
  onValue: (isFixing: boolean) => void;
  pick?: string;
  pickHint?: string;
  fix?: string;
  fixHint?: string;
  /** Marking comes first, as when a sheet is typed in. */
  fixFirst?: boolean;
}

/** Whether a tap names the last item read or marks. */
export function TapChoice({
  isFixing,
  onValue,
  pick = 'Place ]',
  pickHint = 'Tap the last word read.',
  fix = 'Fix marks',
  fixHint = 'Taps mark errors again.',
  fixFirst = false,
}: TapChoiceProps) {
  const pickChip = (
    <ToggleChip key="pick" pressed={!isFixing} onValue={() => onValue(false)}>
      {pick}
    </ToggleChip>
  );
  const fixChip = (
    <ToggleChip key="fix" pressed={isFixing} onValue={() => onValue(true)}>
      {fix}
    </ToggleChip>
  );
  return (
    <div role="group" class="row" aria-label="What a tap does">
      {fixFirst ? [fixChip, pickChip] : [pickChip, fixChip]}
      <span class="muted">{isFixing ? fixHint : pickHint}</span>
    </div>
  );
}
