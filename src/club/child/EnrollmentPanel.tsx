import type { EnrollmentStatus } from '../../rules/model/club-constants.ts';
import { enrollmentOf, withEnrollment } from '../../rules/model/enrollment.ts';
import type { Student } from '../../rules/model/student.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';

interface Props {
  child: Student;
  onSave: (change: (stored: Student) => Student, notice: string) => Promise<void>;
}

const AWAY =
  'This child keeps all their records but is left out of check-in, To assess and the counts.';

const PANELS: Record<EnrollmentStatus, { title: string; text: string; next: EnrollmentStatus[] }> =
  {
    ACTIVE: {
      title: 'Stopped coming?',
      text: 'Pause a child who is away for a while (farm work, the rains). Mark a child who has left as alumni. Both keep all their records but are left out of check-in, To assess and the counts.',
      next: ['PAUSED', 'ALUMNI'],
    },
    PAUSED: {
      title: 'Paused',
      text: `${AWAY} When they come back, make them active: at the next check-in they count as a returnee.`,
      next: ['ALUMNI', 'ACTIVE'],
    },
    ALUMNI: {
      title: 'Alumni',
      text: `${AWAY} When they come back, make them active: at the next check-in they count as a returnee.`,
      next: ['ACTIVE'],
    },
  };

const STEPS: Record<EnrollmentStatus, { label: string; notice: string }> = {
  PAUSED: { label: 'Pause', notice: 'Paused.' },
  ALUMNI: { label: 'Mark as alumni', notice: 'Marked as alumni.' },
  ACTIVE: {
    label: 'Make active',
    notice: 'Active again. At the next check-in they count as a returnee.',
  },
};

/** For a child who is away or has left: nothing is deleted. */
export function EnrollmentPanel({ child, onSave }: Props) {
  const { run, isBusy, failure } = useAction();
  const status = enrollmentOf(child);
  const { title, text, next } = PANELS[status];

  const move = (to: EnrollmentStatus) =>
    run('save', async () => {
      await onSave(stored => withEnrollment(stored, to), STEPS[to].notice);
    });

  return (
    <Card title={title} data-status={status}>
      <p class="muted">{text}</p>
      {failure && <Alert tone="alert">{failure}</Alert>}
      <div class="row">
        {next.map(to => (
          <Button
            key={to}
            variant={to === 'ACTIVE' ? 'primary' : 'plain'}
            disabled={isBusy}
            onClick={() => void move(to)}
          >
            {STEPS[to].label}
          </Button>
        ))}
      </div>
    </Card>
  );
}
