import { enrollmentOf } from '../../rules/model/enrollment.ts';
import type { Student } from '../../rules/model/student.ts';
import { StatusPill } from '../../ui/status/StatusPill.tsx';

/** Marks a child who is away for a while or has left. */
export function EnrollmentPill({ child, ...rest }: { child: Student; 'data-testid': string }) {
  const status = enrollmentOf(child);
  if (status === 'ACTIVE') return null;
  return (
    <StatusPill {...rest} tone="careful">
      {status === 'ALUMNI' ? 'Alumni' : 'Paused'}
    </StatusPill>
  );
}
