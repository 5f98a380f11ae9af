/*
 * Draws the small chip that marks a child as mentor.
 */
import { Chip } from '../../ui/Chip.tsx';

export function MentorMark() {
  return (
    <Chip data-track="MENTOR" title="Mentor: leads Book Circle" data-testid="mentor-mark">
      Mentor
    </Chip>
  );
}
