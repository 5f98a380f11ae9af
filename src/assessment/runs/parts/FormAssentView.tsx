import type { PlacementForm as PlacementFormId } from '../../../base/club-constants.ts';
import type { PlacementBundle } from '../../engine/placement/placement-bundle.ts';

export interface FormAssentViewProps {
  bundle: PlacementBundle;
  childName: string;
  /** The suggested form. */
  autoForm: PlacementFormId;
  /** The run's present form, read once. */
  form: PlacementFormId;
  /** The child's last form. */
  lastForm: PlacementFormId | null;
  onChangeForm: (form: PlacementFormId, reason: string) => void;
  onAnswer: (granted: boolean) => void;
}

export function FormAssentView(_props: FormAssentViewProps) {
  return null;
}
