import { Chip } from '../Chip.tsx';

/** Marks a child who helps others to read. */
export function MentorMark({ label = 'Mentor' }: { label?: string }) {
  return (
    <Chip data-track="MENTOR" title="Mentor: leads Book Circle" data-testid="mentor-mark">
      {label}
    </Chip>
  );
}
