import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { PageStep } from '../PageStep.tsx';
import { QrSequence } from './QrSequence.tsx';
import type { Sending, SendStep } from './use-sending.ts';

interface CodesStepProps {
  step: SendStep & { name: 'qr' };
  sending: Sending;
  /** What the codes carry, for screen readers. */
  label: string;
  hint: string;
  confirm: string;
}

/** Shows a pack as QR codes. Its records count as sent only when the adult confirms that all were read. */
export function CodesStep({ step, sending, label, hint, confirm }: CodesStepProps) {
  return (
    <PageStep>
      <Card aria-label="QR codes">
        <QrSequence chunks={step.chunks} label={label} hint={hint} />
        {sending.failure && <Alert tone="alert">{sending.failure}</Alert>}
        <FormActions>
          <Button disabled={sending.isBusy} onClick={sending.startOver}>
            Back
          </Button>
          <Button
            variant="primary"
            data-testid="qr-done"
            busy={sending.isBusy}
            onClick={() => sending.confirmCodes(step.pack)}
          >
            {confirm}
          </Button>
        </FormActions>
      </Card>
    </PageStep>
  );
}
