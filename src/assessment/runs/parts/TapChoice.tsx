import { ToggleChip } from '../../../ui/ToggleChip.tsx';

interface TapChoiceProps {
  isFixing: boolean;
  onValue: (isFixing: boolean) => void;
  pick?: string;
  pickHint?: string;
  fixHint?: string;
}

/** After a timed part: whether a tap names the last item read or goes on marking. */
export function TapChoice({
  isFixing,
  onValue,
  pick = 'Place ]',
  pickHint = 'Tap the last word read.',
  fixHint = 'Taps mark errors again.',
}: TapChoiceProps) {
  return (
    <div role="group" class="row" aria-label="What a tap does">
      <ToggleChip pressed={!isFixing} onValue={() => onValue(false)}>
        {pick}
      </ToggleChip>
      <ToggleChip pressed={isFixing} onValue={() => onValue(true)}>
        Fix marks
      </ToggleChip>
      <span class="muted">{isFixing ? fixHint : pickHint}</span>
    </div>
  );
}
