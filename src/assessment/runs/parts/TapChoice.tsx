import { ToggleChip } from '../../../ui/ToggleChip.tsx';

interface TapChoiceProps {
  isFixing: boolean;
  onValue: (isFixing: boolean) => void;
}

/** After the story: whether a tap names the last word read or goes on marking. */
export function TapChoice({ isFixing, onValue }: TapChoiceProps) {
  return (
    <div role="group" class="row" aria-label="What a tap does">
      <ToggleChip pressed={!isFixing} onValue={() => onValue(false)}>
        Place ]
      </ToggleChip>
      <ToggleChip pressed={isFixing} onValue={() => onValue(true)}>
        Fix marks
      </ToggleChip>
      <span class="muted">{isFixing ? 'Taps mark errors again.' : 'Tap the last word read.'}</span>
    </div>
  );
}
