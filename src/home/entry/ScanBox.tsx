import { useSignal } from '@preact/signals';
import type { QrScan } from '../../shell/scanner/QrScan.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';

interface ScanBoxProps {
  prefer?: string;
  /** Null takes the text; a message lets the scan go on. */
  onText: (text: string) => string | null;
}

/** The scanner's code is loaded only for the few families who scan. */
export function ScanBox({ prefer, onText }: ScanBoxProps) {
  const scanner = useSignal<typeof QrScan | null>(null);
  const { run, isBusy, failure } = useAction();
  const Scanner = scanner.value;

  const start = () =>
    run('start the camera', async () => {
      scanner.value = (await import('../../shell/scanner/QrScan.tsx')).QrScan;
    });
  const stop = () => {
    scanner.value = null;
  };

  function takeText(text: string): string | null {
    const refusal = onText(text);
    // Should the save fail, the family can start again.
    if (refusal === null) stop();
    return refusal;
  }

  return (
    <Card title="1. Scan the class QR code">
      {failure && <Alert tone="alert">{failure}</Alert>}
      {Scanner && (
        <Scanner prefer={prefer} onText={takeText} instead="Open the teacher’s link instead." />
      )}
      {Scanner ? (
        <Button wide onClick={stop}>
          Stop the camera
        </Button>
      ) : (
        <Button
          variant="primary"
          icon="camera"
          wide
          busy={isBusy}
          data-testid="home-scan"
          onClick={start}
        >
          Scan the QR code
        </Button>
      )}
    </Card>
  );
}
