export interface StudentMaskProps {
  /** The part being read; whatever is neither letters nor words is shown as running text. */
  subtask: string;
  lines: readonly (readonly string[])[];
  onExit: () => void;
}

export function StudentMask(_props: StudentMaskProps) {
  return null;
}
