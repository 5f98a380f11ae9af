import type { ComponentChildren } from 'preact';
import { isTouchDevice } from '../../shell/device.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { PageStep } from '../PageStep.tsx';
import type { SentBy } from './use-sending.ts';

interface SentCardProps {
  how: SentBy;
  /** What became of a saved file, how the other device takes in the codes, and how a file. */
  texts: { readonly saved?: string; readonly qr: string; readonly file: string };
  /** What else there is to say. */
  note?: ComponentChildren;
  onCopied: () => void;
  /** Where the saved file is not in the downloads, or the shared one has not come. */
  onMissing: () => void;
  /** The buttons. */
  children: ComponentChildren;
  'data-testid': string;
}

const TITLES = {
  qr: 'Sent',
  shared: 'Sent',
  saved: 'Saved, not sent yet',
  copied: 'Copied',
};

export function SentCard({
  how,
  texts,
  note,
  onCopied,
  onMissing,
  children,
  ...rest
}: SentCardProps) {
  const isSaved = how === 'saved';
  return (
    <PageStep>
      <Card title={isSaved && texts.saved ? texts.saved : TITLES[how]} {...rest}>
        {isSaved ? (
          <Alert
            tone="careful"
            role="status"
            title="Next: copy the file to a USB stick or another device."
            actions={
              <>
                <Button data-testid="sent-copied" onClick={onCopied}>
                  It is copied
                </Button>
                <Button data-testid="sent-missing" onClick={onMissing}>
                  The file is not there
                </Button>
              </>
            }
          >
            <p>So far it is only in this device’s downloads. If it is not there, save it again.</p>
            {isTouchDevice() && (
              <p>
                To send it, open the Files app, then Downloads. Hold your finger on the file and
                press Share.
              </p>
            )}
            <p>{texts.file}</p>
          </Alert>
        ) : (
          <Alert
            tone="good"
            role="status"
            actions={
              how === 'shared' && (
                <Button data-testid="sent-missing" onClick={onMissing}>
                  It did not arrive
                </Button>
              )
            }
          >
            {how === 'qr' ? texts.qr : texts.file}
          </Alert>
        )}
        {note}
        <FormActions>{children}</FormActions>
      </Card>
    </PageStep>
  );
}
