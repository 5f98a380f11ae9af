/*
 * Frames the end of a send: the caller gives the words and the buttons, and this adds the page
 * step, the title and the status message.
 */
import type { ComponentChildren } from 'preact';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { PageStep } from '../PageStep.tsx';

interface SentCardProps {
  /** How the other device takes in what was sent. */
  text: string;
  /** The buttons. */
  children: ComponentChildren;
  'data-testid': string;
}

/**
 * What is left in rest, the test id, goes on the Card, so it marks the whole card and not just the
 * message.
 */
export function SentCard({ text, children, ...rest }: SentCardProps) {
  return (
    <PageStep>
      <Card title="Sent" {...rest}>
        <Alert tone="good" role="status">
          {text}
        </Alert>
        <FormActions>{children}</FormActions>
      </Card>
    </PageStep>
  );
}
